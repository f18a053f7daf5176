import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import { useId, useState } from 'react'
import { ApiError, holdSession } from '#/core/api/client'
import { actionFailure, adviceWhenUnknown, outcomeUnknown } from '#/core/api/failure'
import { getToken } from '#/core/api/token'
import { notifyError, notifySuccess } from '#/core/overlays/toast'
import { countMove } from '#/core/overlays/TouchRest'
import { useTranslation } from '#/core/texts/i18n'
import { isJustDone, isSameGesture, rememberPress, SEEN_MS } from './doubleTap'
import { allProblems } from './problems'
import { begin, end, isRunning, keyOf, runningInput, useIsRunning } from './running'
import { ifReadable, type Press } from './unconfirmed'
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
   * belongs in `onDone`, since another user may be signed in when the answer comes. `press` is for `withRequestId` and
   * `placeOnce`.
   */
  send: (input: Input, press: Press) => Promise<Answer>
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
   * For what sets a state, such as switching something on: reads that state from the exchange, and fails when it can't.
   * Returns the answer (or true) if it is as wanted. Asked after a lost answer, and before the retry is sent.
   */
  lookUp?: (input: Input) => Promise<Answer | false | undefined>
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

/** That the outcome of the last press is not known. It stays until the next press, or until the form is left. */
interface Warning {
  text: string
  /** False when a toast or a dialog has told it. */
  isInForm: boolean
  about: string | undefined
  typed: string | undefined
  of: Press['warnsOf']
}

/** After an answer that never came, a second tap of the same gesture must not send again. */
const QUIET_MS = 1000
const wait = (milliseconds: number) => new Promise((wake) => setTimeout(wake, milliseconds))

/**
 * The one way to change something on the exchange. One press sends once, also when its screen is left and opened again.
 * A lost answer reads the lists again and warns that it may have gone through (`unconfirmed.ts` has the rules); nothing is
 * ever sent again by itself.
 */
export function useAction<Input, Answer>(action: Action<Input, Answer>) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const busy = useIsRunning(action.name)
  const typed = action.typed?.join('\n')
  const holdForm = useFormInSight(action.about, typed)
  const { problem, success, hasTypedOn, show, clear } = useOutcome(action.about, typed, action.toldMs ?? 4000)
  const formId = useId()
  const [lastWarning, setWarning] = useState<Warning>()
  const warning = lastWarning?.about === action.about ? lastWarning : undefined
  const isRetry = warning !== undefined && warning.typed === typed

  async function run(input: Input): Promise<void> {
    const { name, send, refresh, readsFirst, closedUntilRead, lookUp, failed, asToast = false } = action
    const { title, told, onDone, moveOn, onFailed } = action
    const key = keyOf(name)
    // Several actions may share a name, such as stopping and removing one thing: their words tell them apart.
    const content = JSON.stringify([failed, input])
    const isDone = isJustDone(key, content, action.repeats ? SEEN_MS : undefined)
    if (isRunning(key) || isSameGesture(key) || (isDone && !hasTypedOn)) return
    const tap = rememberPress(key, content)
    const form = holdForm()
    const press: Press = { form: formId, session: getToken(), warnsOf: warning?.of }
    const isOtherSession = () => getToken() !== press.session

    /** In the form when that is `here`, else as a toast that names what it is about. */
    function tell(kind: 'problem' | 'success', text: string, here: boolean): void {
      const inForm = here && !asToast
      if (inForm || (here && kind === 'success')) show(kind, inForm ? text : '')
      if (inForm || text === '') return
      if (kind === 'success') return notifySuccess(text)
      const heading = here ? undefined : title?.(input)
      notifyError(heading ? `${heading}: ${text}` : text)
    }
    const readAgain = () => ifReadable(Promise.resolve(refresh?.(cache, input)))
    function conclude(answer: Answer, here: boolean): void {
      if (here) tap.succeeded()
      tell('success', told?.(answer, input, here) ?? '', here)
      onDone?.(answer, input, form.stands())
      if (!here || !moveOn) return
      countMove()
      moveOn(answer, input)
    }

    async function sendAndLookUp(): Promise<Answer> {
      if (!lookUp) return send(input, press)
      const needSameSession = holdSession()
      const isFound = (found: Answer | false | undefined): found is Answer =>
        found !== undefined && found !== false
      // By the fields, not by the input: the retry comes with a new code from the authenticator.
      if (isRetry) {
        const found = await lookUp(input).catch((failure: Error) =>
          Promise.reject(new ApiError(failure.message, -1)),
        )
        if (isFound(found)) return found
        needSameSession()
      }
      return send(input, press).catch(async (failure: unknown) => {
        const found = outcomeUnknown(failure) ? await ifReadable(lookUp(input)) : undefined
        if (isFound(found)) return found
        throw failure
      })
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
      const here = form.isUnchanged()
      const ownWords = form.isInFront() ? onFailed?.(failure, input, here) : undefined
      // A toast has two lines, also for large letters: there the advice counts, not the network's own words.
      const isShort = isLost && (asToast || !here)
      const text = ownWords ?? (isShort ? t('common.checkRecords') : actionFailure(failure, failed, t))
      const isInForm = text !== '' && !asToast
      if (text !== '' && !(isLost && here && isInForm)) tell('problem', text, here)
      // A retry that is refused says nothing about the first try.
      if ((isLost || press.warnsOf) && form.stands()) {
        const words = isLost ? ownWords || actionFailure(failure, failed, t) : adviceWhenUnknown(t)
        const heading = here && !asToast ? undefined : title?.(input)
        setWarning({
          text: heading ? `${heading}: ${words}` : words,
          isInForm: isLost ? isInForm : (warning?.isInForm ?? isInForm),
          ...{ about: action.about, typed, of: press.warnsOf },
        })
      }
      await settled
    }

    begin(key, input)
    clear()
    setWarning(undefined)
    try {
      await sendAndLookUp().then(succeed, fail)
    } finally {
      end(key)
      tap.forget()
    }
  }

  /** A second tap finds the form that the first one has emptied. Its success stays, nothing is wrong. */
  const isEcho = () => isJustDone(keyOf(action.name)) && !hasTypedOn
  return {
    busy,
    /** What is being sent while it is busy: a form that was closed and opened again shows that, not what was before. */
    sending: () => runningInput(keyOf(action.name)) as Input | undefined,
    /** Why the last press came to nothing, or that its outcome is not known. */
    problem: allProblems(problem, warning?.isInForm && warning.text),
    /** For a form whose failures come as a toast or a dialog: the one that has to stay in sight. */
    warning: warning?.text ?? '',
    /** The form holds what may have gone through: its money may be gone, so no balance is a reason to refuse it. */
    isRetry,
    success,
    run: (input: Input) => void run(input),
    /** Shows what is wrong with the form itself, in the place where a refusal would stand. Nothing is sent. */
    refuse: (text: string) => {
      if (isEcho()) return
      if (action.asToast) notifyError(text)
      else show('problem', text)
    },
    /** Takes a refusal or a success away, as when the user types on. A warning stays. */
    clear: () => {
      if (!isEcho()) clear()
    },
    /** Takes the warning away, too: for a form that is closed or opened anew while its hook lives on. */
    leave: () => {
      if (!isEcho()) clear()
      setWarning(undefined)
    },
  }
}
