import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import { ApiError } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { readCovered } from '#/core/api/queryClient'
import { getToken } from '#/core/api/token'
import { notifyError, notifySuccess } from '#/core/overlays/toast'
import { countMove } from '#/core/overlays/TouchRest'
import { useTranslation } from '#/core/texts/i18n'
import { isJustDone, isSameGesture, rememberPress, SEEN_MS } from './doubleTap'
import { begin, end, isRunning, keyOf, runningInput, useIsRunning } from './running'
import { useFormInSight } from './useFormInSight'
import { useOutcome } from './useOutcome'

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
   * After a lost answer, once the lists have been read again: what came of it (or true), if they show that it was done. Then
   * it counts as a success, and nobody is alarmed.
   */
  lookUp?: (cache: QueryClient, input: Input) => Answer | false | undefined
  /** What is said when the exchange gave no reason. */
  failed: string
  /** The form stays as it is, and is pressed again and again on purpose: one-tap orders. */
  repeats?: boolean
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
  const busy = useIsRunning(action.name)
  const typed = action.typed?.join('\n')
  const holdForm = useFormInSight(action.about, typed)
  const { problem, success, hasTypedOn, show, clear } = useOutcome(action.about, typed, action.toldMs ?? 4000)

  async function run(input: Input): Promise<void> {
    const { name, send, refresh, readsFirst, closedUntilRead, lookUp, failed, asToast = false } = action
    const { title, told, onDone, moveOn, onFailed } = action
    const key = keyOf(name)
    // Several actions may share a name, such as stopping and removing one thing: their words tell them apart.
    const content = JSON.stringify([failed, input])
    const isDone = isJustDone(key, content, action.repeats ? SEEN_MS : undefined)
    if (isRunning(key) || isSameGesture(key) || (isDone && !hasTypedOn)) return
    const press = rememberPress(key, content)
    const form = holdForm()
    const token = getToken()
    const isOtherSession = () => getToken() !== token

    /** In the form when that is `here`, else as a toast that names what it is about. */
    function tell(kind: 'problem' | 'success', text: string, here: boolean): void {
      const inForm = here && !asToast
      if (inForm || (here && kind === 'success')) show(kind, inForm ? text : '')
      if (inForm || text === '') return
      if (kind === 'success') return notifySuccess(text)
      const heading = here ? undefined : title?.(input)
      notifyError(heading ? `${heading}: ${text}` : text)
    }
    async function readAgain(): Promise<void> {
      await Promise.race([Promise.resolve(refresh?.(cache, input)).catch(() => {}), wait(LONGEST_READ_MS)])
    }
    function conclude(answer: Answer, here: boolean): void {
      if (here) press.succeeded()
      tell('success', told?.(answer, input, here) ?? '', here)
      onDone?.(answer, input, form.stands())
      if (!here || !moveOn) return
      countMove()
      moveOn(answer, input)
    }

    async function succeed(answer: Answer): Promise<void> {
      // Another account's outcome is nobody's business here.
      if (isOtherSession()) return
      const here = form.isUnchanged()
      if (readsFirst) {
        await readAgain()
        // A row may have gone with what it did: it is told all the same, as long as its screen is there.
        if (!isOtherSession()) conclude(answer, here && (form.isUnchanged() || form.isGoneFromScreen()))
        return
      }
      conclude(answer, here)
      // It may have begun another session.
      if (isOtherSession()) return
      const read = readAgain()
      if (closedUntilRead) await read
    }

    async function fail(failure: unknown): Promise<void> {
      if (isOtherSession()) {
        // The session ended under it, and the form with that: the user has to know that nothing was done.
        if (getToken() === null && failure instanceof ApiError && failure.isAuthError)
          notifyError([title?.(input), failure.message].filter(Boolean).join(': '))
        return
      }
      const isLost = outcomeUnknown(failure)
      const settled = isLost && Promise.all([readAgain(), wait(QUIET_MS)])
      if (isLost && lookUp) {
        await settled
        if (isOtherSession()) return
        await Promise.race([readCovered(cache), wait(LONGEST_READ_MS)])
        if (isOtherSession()) return
        const found = lookUp(cache, input)
        if (found !== undefined && found !== false) return conclude(found, form.isUnchanged())
      }
      const here = form.isUnchanged()
      const ownWords = form.isInFront() ? onFailed?.(failure, input, here) : undefined
      // A toast has two lines, also for large letters: there the advice counts, not the network's own words.
      const isShort = isLost && (asToast || !here)
      const text = ownWords ?? (isShort ? t('common.checkRecords') : actionFailure(failure, failed, t))
      if (text !== '') tell('problem', text, here)
      await settled
    }

    begin(key, input)
    clear()
    try {
      await send(input).then(succeed, fail)
    } finally {
      end(key)
      press.forget()
    }
  }

  /** A second tap finds the form that the first one has emptied. Its success stays, nothing is wrong. */
  const isEcho = () => isJustDone(keyOf(action.name)) && !hasTypedOn
  return {
    busy,
    /** What is being sent while it is busy: a form that was closed and opened again shows that, not what was before. */
    sending: () => runningInput(keyOf(action.name)) as Input | undefined,
    /** Why the last press came to nothing, or that its outcome is not known. */
    problem,
    success,
    run: (input: Input) => void run(input),
    /** Shows what is wrong with the form itself, in the place where a refusal would stand. Nothing is sent. */
    refuse: (text: string) => {
      if (isEcho()) return
      if (action.asToast) notifyError(text)
      else show('problem', text)
    },
    /** Takes the last outcome away, as when another coin is chosen. */
    clear: () => {
      if (!isEcho()) clear()
    },
  }
}
