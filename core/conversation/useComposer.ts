import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useTask } from '#/core/actions/useTask'
import { outcomeUnknown } from '#/core/api/failure'
import { hasArrived, type Draft, type Message } from './messages'

interface ComposerOptions<File> {
  /** One for each conversation: `p2p-chat 12`. */
  name: string
  /** The conversation as last read. A message whose answer was lost is looked for in it. */
  messages: readonly Message[]
  send: (draft: Draft<File>) => Promise<unknown>
  /** Reads the conversation again. */
  refresh: (cache: QueryClient) => unknown
  /** What is said when the exchange gave no reason. */
  failed: string
  /** A file may go without a word. */
  fileAlone?: boolean
  /** The field is empty at once, since the caller shows the message already. It comes back when sending fails. */
  emptiesAtOnce?: boolean
  /** As in `useAction`. */
  onFailed?: (failure: unknown) => string | undefined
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

/** What was sent, and the messages that were there before it. */
interface Attempt<File> {
  draft: Draft<File>
  known: ReadonlySet<string>
}
const isSameDraft = (one: Draft<unknown>, other: Draft<unknown>) =>
  one.text === other.text && one.file === other.file
/** Messages just read are on screen by then. */
const SHOWN_MS = 100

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
    refresh,
    failed,
    fileAlone = false,
    emptiesAtOnce = false,
    onFailed,
  } = options
  const [field, setField] = useState<Field>({ typed: '' })
  const [chosen, setChosen] = useState<File>()
  // A double tap would open the phone's picker twice.
  const { busy: attaching, run: runAttach } = useTask()
  const [lost, setLost] = useState<Attempt<File>>()
  const cache = useQueryClient()
  const latest = useRef(messages)
  useLayoutEffect(() => {
    latest.current = messages
  })
  const last = useRef<Attempt<File>>(undefined)
  const lastIsThere = () =>
    last.current !== undefined && hasArrived(last.current.draft, last.current.known, latest.current)

  const hasCome = lost !== undefined && hasArrived(lost.draft, lost.known, messages)
  const typed = hasCome ? withoutSent(field) : field.typed
  const file = hasCome && lost.draft.file === chosen ? undefined : chosen

  const action = useAction({
    name,
    send: async (draft: Draft<File>): Promise<unknown> => {
      setLost(undefined)
      setChosen(() => draft.file)
      setField(emptiesAtOnce ? { typed: '' } : { typed, sent: draft.text })
      if (lost && isSameDraft(lost.draft, draft)) {
        // The conversation could not be read either, after its answer was lost.
        await Promise.resolve(refresh(cache)).catch(() => {})
        await new Promise((wake) => setTimeout(wake, SHOWN_MS))
        if (lastIsThere()) return undefined
      }
      const attempt = { draft, known: new Set(latest.current.map(({ id }) => id)) }
      last.current = attempt
      try {
        return await send(draft)
      } catch (failure) {
        if (emptiesAtOnce)
          setField((now) => ({ typed: [draft.text, now.typed].filter(Boolean).join(' '), sent: draft.text }))
        if (outcomeUnknown(failure)) setLost(attempt)
        throw failure
      }
    },
    failed,
    refresh,
    lookUp: lastIsThere,
    onDone: (_answer, draft) => {
      setField((now) => ({ typed: withoutSent(now) }))
      setChosen((now) => (now === draft.file ? undefined : now))
    },
    ...(onFailed && { onFailed }),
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
    /** Lets the user choose a file, and may upload it at once. Nothing changes when `pick` brings none. */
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
