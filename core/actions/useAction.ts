import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import { NavigationContext } from 'expo-router/react-navigation'
import { useContext, useEffect, useRef, useState } from 'react'
import { create } from 'zustand'
import { ApiError } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { getToken } from '#/core/api/token'
import { ScreenInFront, useIsOpen } from '#/core/overlays/Overlay'
import { notifyError, notifySuccess } from '#/core/overlays/toast'
import { useTranslation } from '#/core/texts/i18n'
import { useFadeOut } from '#/core/ui/useFadeOut'

export interface Action<Input, Answer> {
  /**
   * One of this name at a time, however often its screen is opened. What acts on one of many carries its number:
   * `cancel-order 12`.
   */
  name: string
  /** What the form is about now: a pair, a coin, a position. An outcome for something else comes as a toast. */
  about?: string
  /**
   * What stands in the form now: amount, recipient. An outcome that comes when something else stands there is a toast
   * that names it, and a success goes as soon as the user types on.
   */
  typed?: readonly string[]
  /**
   * Gets exactly what was checked and confirmed, and only sends it: what changes on the phone, session and cache included,
   * belongs in `onDone`, since another user may be signed in when the answer comes.
   */
  send: (input: Input) => Promise<Answer>
  /** Asks again for every list that shows the result, after it was done or may have been. */
  refresh?: (cache: QueryClient, input: Input) => unknown
  /**
   * The button stays closed until the lists have been read again: for a row that still shows how things were. Otherwise
   * only an unknown outcome waits for them.
   */
  closedUntilRead?: boolean
  /** Success, too, is told only then: for news that send people to look there. */
  readsFirst?: boolean
  /**
   * After a lost answer, once the lists have been read again: what came of it, if they show that it was done. Then it counts
   * as a success, and nobody is alarmed.
   */
  lookUp?: (cache: QueryClient, input: Input) => Answer | undefined
  /** What is said when the exchange gave no reason. */
  failed: string
  /** How long the success stays on screen; `Infinity`: until the next press. */
  toldMs?: number
  /** For a row, a menu, a button without room for words: every outcome comes as a toast, also where it was begun. */
  asToast?: boolean
  /** Names the action where its form can't be seen any more: "Transfer 500 USDT". */
  title?: (input: Input) => string
  /**
   * The sentence that tells of the success; nothing is said without it. `isHere` is false when it has to name what was
   * done, since the form is gone, covered, or holds something else by now.
   */
  told?: (answer: Answer, input: Input, isHere: boolean) => string | undefined
  /**
   * Always after a success, also below another screen or after the form was left, but never for another session: close the
   * form, empty the fields that still hold what was sent, keep a secret that is shown once. `stands` is false when this
   * form was closed or left meanwhile: what is open by then is another one.
   */
  onDone?: (answer: Answer, input: Input, stands: boolean) => void
  /** Then, only while the form is what people see and still about the same: go to another screen, open a dialog. */
  moveOn?: (answer: Answer, input: Input) => void
  /**
   * Only while the form is what people see and still about the same. Returns the words to show instead of the exchange's
   * own; '' says nothing, since the form itself shows what to do. `isHere` is false when something else stands in its
   * fields by now.
   */
  onFailed?: (failure: unknown, input: Input, isHere: boolean) => string | undefined
}

interface Outcome {
  kind: 'problem' | 'success'
  /** Empty for a success that came as a toast, or without words. */
  text: string
  about: string | undefined
}

/** What is on its way, and what it was sent with. Kept per session, so that the next user has nothing to wait for. */
const useRunning = create<{ inputs: ReadonlyMap<string, unknown> }>(() => ({ inputs: new Map() }))
const keyOf = (name: string) => `${getToken()} ${name}`
const start = (key: string, input: unknown) =>
  useRunning.setState(({ inputs }) => ({ inputs: new Map(inputs).set(key, input) }))
const end = (key: string) =>
  useRunning.setState(({ inputs }) => ({ inputs: new Map([...inputs].filter(([other]) => other !== key)) }))

/** Whether an action of this name is on its way, wherever it was begun. */
export const useIsRunning = (name: string): boolean => useRunning(({ inputs }) => inputs.has(keyOf(name)))

/** Two taps of one gesture: an exchange that is quick has answered the first before the second comes. */
const GESTURE_MS = 300
/** A user who taps again because nothing seemed to happen may do so just after the answer. */
const ECHO_MS = 1000
let lastPress = { key: '', input: '', at: 0, doneAt: -Infinity }
const isSameGesture = (key: string) => lastPress.key === key && performance.now() - lastPress.at < GESTURE_MS
const isJustDone = (key: string) => lastPress.key === key && performance.now() - lastPress.doneAt < ECHO_MS

/** After an answer that never came, a second tap of the same gesture must not send again. */
const QUIET_MS = 1000
/** A line that is dead also for reading must not keep the button closed for long. */
const LONGEST_READ_MS = 5000
const wait = (milliseconds: number) => new Promise((wake) => setTimeout(wake, milliseconds))

/**
 * The one way to change something on the exchange. One press sends once, also when its screen is left and opened again.
 * A lost answer reads the lists again and says that it may have gone through; nothing is ever sent again by itself.
 */
export function useAction<Input, Answer>(action: Action<Input, Answer>) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const screen = useContext(NavigationContext)
  const busy = useIsRunning(action.name)
  const open = useIsOpen()
  const inFront = useContext(ScreenInFront)
  const [outcome, setOutcome] = useState<Outcome>()

  const typed = action.typed?.join('\n')
  /** Undefined when it was closed or left. It may stand below another screen. */
  const form = useRef<{ about: string | undefined; typed: string | undefined; inFront: boolean }>(undefined)
  useEffect(() => {
    if (!open && inFront) return undefined
    form.current = { about: action.about, typed, inFront }
    return () => void (form.current = undefined)
  }, [action.about, typed, open, inFront])

  // A success empties the form; only what is typed after that takes it away.
  const [seen, setSeen] = useState({ outcome, typed })
  if (seen.outcome !== outcome) setSeen({ outcome, typed })
  const hasTypedOn = seen.outcome === outcome && seen.typed !== typed

  useFadeOut(outcome?.kind === 'success' && outcome, action.toldMs ?? 4000, () => setOutcome(undefined))

  async function run(input: Input): Promise<void> {
    const { name, about, send, refresh, readsFirst, closedUntilRead, lookUp, failed, asToast } = action
    const { title, told, onDone, moveOn, onFailed } = action
    const key = keyOf(name)
    // Several actions may share a name, such as stopping and removing one thing: their words tell them apart.
    const press = { key, input: JSON.stringify([failed, input]), at: performance.now(), doneAt: -Infinity }
    if (useRunning.getState().inputs.has(key) || isSameGesture(key)) return
    if (isJustDone(key) && lastPress.input === press.input && !hasTypedOn) return
    lastPress = press
    const token = getToken()
    let sent = form.current?.typed
    // The press itself may have cut the amount to what there is.
    queueMicrotask(() => (sent = form.current?.typed))
    const isOnScreen = () => screen?.isFocused() ?? true
    const stands = () => form.current !== undefined && form.current.about === about
    const isInFront = () => stands() && form.current?.inFront === true && isOnScreen()
    const isHere = () => isInFront() && form.current?.typed === sent
    const tell = (kind: Outcome['kind'], text: string, here: boolean) => {
      const inForm = here && !asToast
      if (inForm || (here && kind === 'success')) setOutcome({ kind, text: inForm ? text : '', about })
      if (inForm || text === '') return
      const heading = here ? undefined : title?.(input)
      const words = heading && kind === 'problem' ? `${heading}: ${text}` : text
      if (kind === 'problem') notifyError(words)
      else notifySuccess(words)
    }
    const readAgain = async () => {
      await Promise.race([Promise.resolve(refresh?.(cache, input)).catch(() => {}), wait(LONGEST_READ_MS)])
    }

    const conclude = (answer: Answer, here: boolean) => {
      if (here) press.doneAt = performance.now()
      tell('success', told?.(answer, input, here) ?? '', here)
      onDone?.(answer, input, stands())
      if (here) moveOn?.(answer, input)
    }
    const succeed = async (answer: Answer) => {
      // Another account's outcome is nobody's business here.
      if (getToken() !== token) return
      let here = isHere()
      if (readsFirst) {
        await readAgain()
        if (getToken() !== token) return
        // A row may have gone with what it did: it is told all the same, as long as its screen is there.
        here &&= form.current === undefined ? isOnScreen() : isHere()
      }
      conclude(answer, here)
      if (readsFirst || getToken() !== token) return
      const read = readAgain()
      if (closedUntilRead) await read
    }
    const fail = async (failure: unknown) => {
      if (getToken() !== token) {
        // The session ended under it, and the form with that: the user has to know that nothing was done.
        if (getToken() === null && failure instanceof ApiError && failure.isAuthError)
          notifyError([title?.(input), failure.message].filter(Boolean).join(': '))
        return
      }
      const unknown = outcomeUnknown(failure)
      const settled = unknown && Promise.all([readAgain(), wait(QUIET_MS)])
      if (unknown && lookUp) {
        await settled
        if (getToken() !== token) return
        const found = lookUp(cache, input)
        if (found !== undefined) return conclude(found, isHere())
      }
      const here = isHere()
      const words = isInFront() ? onFailed?.(failure, input, here) : undefined
      // A toast has two lines, also for large letters: there the advice counts, not the network's own words.
      const short = unknown && !(here && !asToast)
      const text = words ?? (short ? t('common.checkRecords') : actionFailure(failure, failed, t))
      if (text !== '') tell('problem', text, here)
      await settled
    }

    start(key, input)
    setOutcome(undefined)
    try {
      await send(input).then(succeed, fail)
    } finally {
      end(key)
      // It may hold a password.
      void wait(ECHO_MS).then(() => (press.input = ''))
    }
  }

  /** A second tap finds the form that the first one has emptied. Its success stays, nothing is wrong. */
  const isEcho = () => isJustDone(keyOf(action.name)) && !hasTypedOn

  const shown =
    outcome?.about === action.about && !(outcome?.kind === 'success' && hasTypedOn) ? outcome : undefined
  return {
    busy,
    /** What is being sent while it is busy: a form that was closed and opened again shows that, not what was before. */
    sending: () => useRunning.getState().inputs.get(keyOf(action.name)) as Input | undefined,
    /** Why the last press came to nothing, or that its outcome is not known. */
    problem: shown?.kind === 'problem' ? shown.text : '',
    success: shown?.kind === 'success' ? shown.text : '',
    run: (input: Input) => void run(input),
    /** Shows what is wrong with the form itself, in the place where a refusal would stand. Nothing is sent. */
    refuse: (text: string) => {
      if (isEcho()) return
      if (action.asToast) notifyError(text)
      else setOutcome({ kind: 'problem', text, about: action.about })
    },
    /** Takes the last outcome away, as when another coin is chosen. */
    clear: () => {
      if (!isEcho()) setOutcome(undefined)
    },
  }
}
