import { useRef, useState } from 'react'
import { placeOnce } from '#/core/actions/placeOnce'
import { useAction } from '#/core/actions/useAction'
import { useTask } from '#/core/actions/useTask'
import { mayHaveBeenDone } from '#/core/api/failure'
import { isLike, type Draft, type Message } from './messages'

interface ComposerOptions<File> {
  /** One for each conversation: `p2p-chat 12`. */
  name: string
  /** The conversation as the screen shows it. */
  messages: readonly Message[]
  send: (draft: Draft<File>) => Promise<unknown>
  /** Reads the newest messages, for the screen too. Fails when they can't be read. */
  read: () => Promise<readonly Message[]>
  /** What is said when the exchange gave no reason. */
  failureText: string
  /** A file may be sent without text. */
  fileAlone?: boolean
  /** The field is empty while `send` runs, since the caller shows the message already. On failure the text returns. */
  emptiesAtOnce?: boolean
  /** As in `useAction`. */
  title?: () => string
  failureTitle?: () => string
}

interface Field {
  typed: string
  /** The text that was sent, for as long as the field still begins with it. */
  sent?: string | undefined
}
const beginsWith = (typed: string, sent: string) => typed.trimStart().startsWith(sent)
const typeOn = ({ sent }: Field, typed: string): Field =>
  sent !== undefined && beginsWith(typed, sent) ? { typed, sent } : { typed }
const withoutSent = ({ typed, sent }: Field): string =>
  sent === undefined ? typed : typed.trimStart().slice(sent.length).trimStart()

/** A message whose answer was lost, and the messages that were there just before it. */
interface Lost<File> {
  draft: Draft<File>
  before: readonly Message[]
}
const hasArrived = ({ draft, before }: Lost<unknown>, messages: readonly Message[]) =>
  messages.some((message) => isLike(draft, message) && !before.some(({ id }) => id === message.id))

export type ComposerState<File = unknown> = ReturnType<typeof useComposer<File>>

/**
 * What the user writes into a conversation. It stays in the field until it was sent, and what is typed meanwhile stays,
 * too. After a lost answer, it leaves the field as soon as the conversation shows it: it can't be sent twice.
 */
export function useComposer<File = never>(options: ComposerOptions<File>) {
  const {
    name,
    messages,
    send,
    title,
    failureText,
    fileAlone = false,
    emptiesAtOnce = false,
    failureTitle,
  } = options
  const [field, setField] = useState<Field>({ typed: '' })
  const [chosen, setChosen] = useState<File>()
  // A double tap would open the phone's picker twice.
  const { busy: attaching, run: runAttach } = useTask()
  const [lost, setLost] = useState<Lost<File>>()
  /** The conversation, if read since the last message was sent: then none of the user's own messages is missing. */
  const conversation = useRef<readonly Message[]>(undefined)
  const read = async () => (conversation.current = await options.read())
  const fresh = () => conversation.current && [...conversation.current, ...messages]

  const hasCome = lost !== undefined && hasArrived(lost, messages)
  const typed = hasCome ? withoutSent(field) : field.typed
  const file = hasCome && lost.draft.file === chosen ? undefined : chosen

  const action = useAction({
    name,
    // A message is sent again only when the conversation lacks it, or can't be read.
    safeToRepeat: true,
    send(draft: Draft<File>, press): Promise<unknown> {
      setChosen(() => draft.file)
      setField({ typed, sent: draft.text })
      setLost(undefined)
      // The lost message is in the conversation by now: the same words are another one.
      if (hasCome) press.unconfirmed = undefined
      return placeOnce(press, {
        kind: name,
        sent: [draft.text, draft.file],
        read,
        fresh,
        shown: messages,
        isSame: (message) => isLike(draft, message),
        async place() {
          const before = fresh()
          if (emptiesAtOnce) setField((now) => ({ typed: withoutSent(now) }))
          try {
            return await send(draft).finally(() => (conversation.current = undefined))
          } catch (failure) {
            setLost(before && mayHaveBeenDone(failure) ? { draft, before } : undefined)
            if (emptiesAtOnce)
              setField((now) => ({
                typed: [draft.text, now.typed].filter(Boolean).join(' '),
                sent: draft.text,
              }))
            throw failure
          }
        },
      })
    },
    title,
    failureText,
    refresh: read,
    onSuccess: (_answer, draft) => {
      setLost(undefined)
      setField((now) => ({ typed: withoutSent(now) }))
      setChosen((now) => (now === draft.file ? undefined : now))
    },
    failureTitle,
  })

  async function attach(pick: () => Promise<File | undefined>, reason: (failure: unknown) => string) {
    action.clear()
    try {
      const picked = await pick()
      if (picked !== undefined) setChosen(() => picked)
    } catch (failure) {
      action.refuse(reason(failure))
    }
  }

  const draft = { text: typed.trim(), file }
  const canSend = !attaching && (draft.text !== '' || (fileAlone && file !== undefined))
  return {
    typed,
    type: (text: string) => {
      if (hasCome) {
        setLost(undefined)
        setChosen(() => file)
      }
      setField((now) => (hasCome ? { typed: text } : typeOn(now, text)))
      action.clear()
    },
    file,
    /** Lets the user choose a file, and may upload it at once. The file chosen before stays when `pick` brings none. */
    attach: (pick: () => Promise<File | undefined>, reason: (failure: unknown) => string) => {
      if (!action.busy) void runAttach(() => attach(pick, reason))
    },
    attaching,
    drop: () => setChosen(undefined),
    busy: action.busy,
    problem: hasCome ? '' : action.problem,
    canSend,
    submit: () => {
      // The same words may follow at once, but only after the last message has arrived.
      if (canSend) action.run({ ...draft, after: messages.at(-1)?.id })
    },
  }
}
