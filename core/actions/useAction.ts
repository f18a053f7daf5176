import { useQueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { ApiError, holdSession } from '#/core/api/client'
import { actionFailure, adviceWhenUnknown, mayHaveBeenDone } from '#/core/api/failure'
import { REQUEST_TIMEOUT_MS } from '#/core/api/send'
import { decodeMasterId, getToken } from '#/core/api/token'
import { showAlert } from '#/core/overlays/alert'
import { countMove } from '#/core/overlays/TouchRest'
import { useTranslation } from '#/core/texts/i18n'
import { notifyError, notifySuccess } from '#/core/ui/toast'
import type { Action } from './actionOptions'
import { isJustDone, isSecondTap, rememberOutcome, rememberPress } from './doubleTap'
import { noteOpen, noteTold, recallOperations } from './nextStart'
import { begin, end, isRunning, keyOf, runningInput, useIsRunning } from './running'
import {
  AskFirst,
  canTryAgain,
  couldDoTwice,
  ifReadable,
  unconfirmedOperations,
  type Press,
  type UnconfirmedRequest,
} from './unconfirmed'
import { useFormInSight, type FormAtPress } from './useFormInSight'
import { useOutcome } from './useOutcome'
import { useQuestion } from './useQuestion'

/** One press, and what its steps need to know of it. `send` writes `unconfirmed`. */
interface ActionPress<Input, Answer> extends Press {
  input: Input
  /** The options as they were at the press. */
  options: Action<Input, Answer>
  /** The operation as people read it: "Transfer 500 USDT". */
  title: string
  /** The same text means the same operation. */
  operation: string
  /** Tells later whether the form is still there, and unchanged. */
  form: FormAtPress
}

/** What the last warning was about. The form still warns only while its `problem` stands, too. */
interface Warning {
  operation: string
  about: string | undefined
  typed: string | undefined
  request: UnconfirmedRequest | undefined
  /** False once something was typed. */
  isUntouched: () => boolean
}

/** After the warning about a lost answer the button stays closed at least this long: people have to see it first. */
const QUIET_MS = 1000
const wait = (milliseconds: number) => new Promise((wake) => setTimeout(wake, milliseconds))

/**
 * The way to change something on the exchange. The smallest form that moves money:
 *
 *   const action = useAction({
 *     name: 'swap',
 *     send: (sum: Big) => apiPost('/uc/swap', { amount: plain(sum) }),
 *     refresh: moneyMoved,
 *     title: (sum) => `${t('swap.title')} ${plain(sum)} BTC`,
 *     failureText: t('swap.failed'),
 *     typed: [amount],
 *   })
 *   <Form of={action} button={t('swap.title')} onSubmit={() => action.run(sum)}>
 *
 * `run` leads a press through its steps: a second tap is ignored; where only the user can tell whether it would be done
 * twice, they are asked; one request is sent; then the outcome is told. After a lost answer the lists are read again,
 * and the form warns that it may have gone through. What a press after that does is told in `unconfirmed.ts`. Nothing
 * is ever sent again by itself.
 */
export function useAction<Input, Answer>(options: Action<Input, Answer>) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const busy = useIsRunning(options.name)
  const typed = options.typed?.join('\n')
  const holdForm = useFormInSight(options.about, typed)
  const { problem, success, isWarning, hasTypedOn, show, showAgain, clear } = useOutcome(
    options.about,
    typed,
    options.successMs ?? 4000,
  )
  const ask = useQuestion({ about: options.about })
  const [warning, setWarning] = useState<Warning>()
  // A question may be open between the press and `run`, and the options change meanwhile.
  const latest = useRef(options)
  useLayoutEffect(() => {
    latest.current = options
  })

  async function run(input: Input, wantsAnother = false): Promise<void> {
    const { name, failureText, pressedInSeries } = latest.current
    const key = keyOf(name)
    // `failureText` tells apart actions that share a name, such as stopping and archiving one bot.
    const content = JSON.stringify([failureText, input])
    const isDone = isJustDone(key, content, pressedInSeries)
    if (isRunning(key) || isSecondTap(key) || (isDone && !hasTypedOn)) return

    const press = describePress(latest.current, input, wantsAnother)
    if (onlyUserCanTell(press)) return askFirst(press)

    rememberPress(key, content)
    begin(key, input)
    if (!isHarmless(press)) noteOpen(press.operation)
    clear()
    // A retry keeps the warning, in case it comes to nothing.
    if (wantsAnother || warning?.operation !== press.operation) setWarning(undefined)
    await sendAndLookUp(press)
      // Not `catch`: what `succeed` throws is no failure of the request.
      .then(
        (answer) => succeed(press, answer),
        (failure: unknown) => fail(press, failure),
      )
      .finally(() => {
        end(key)
        noteTold(press.operation)
        rememberOutcome(key, false)
      })
  }

  function describePress(
    current: Action<Input, Answer>,
    input: Input,
    wantsAnother: boolean,
  ): ActionPress<Input, Answer> {
    recallOperations()
    const title = current.title?.(input) ?? ''
    // The same payment from a sub-account is another one.
    const account = decodeMasterId(getToken())
    const operation = JSON.stringify([account, current.name, current.about, current.failureText, title])
    const isWarnedOf = problem !== '' && warning?.operation === operation && warning.isUntouched()
    return {
      input,
      options: current,
      title,
      operation,
      form: holdForm(),
      session: getToken(),
      isRepeat: isWarnedOf || unconfirmedOperations.has(operation),
      wantsAnother,
      isSafeToRepeat:
        typeof current.safeToRepeat === 'function'
          ? current.safeToRepeat(input)
          : current.safeToRepeat === true,
      unconfirmed: isWarnedOf ? warning.request : undefined,
    }
  }

  /** "This may have gone through. Continue?" */
  function askFirst(press: ActionPress<Input, Answer>): void {
    // `run` may have cleared the warning; `problem` is still that of the press. It has to stand there after "Cancel".
    if (problem) showAgain()
    ask({
      title: press.title,
      message: adviceWhenUnknown(t),
      confirm: t('common.continue'),
      onConfirm: () => void run(press.input, true),
    })
  }

  const readAgain = (press: ActionPress<Input, Answer>) =>
    ifReadable(Promise.resolve(press.options.refresh?.(cache, press.input)))

  async function succeed(press: ActionPress<Input, Answer>, answer: Answer): Promise<void> {
    if (isOtherSession(press)) return tellAfterSignOut(press)
    unconfirmedOperations.delete(press.operation)
    setWarning((now) => (now?.operation === press.operation ? undefined : now))
    const isHere = press.form.isHere()
    if (press.options.successAfterRefresh) {
      await readAgain(press)
      // The action may have removed its own row. The success is told all the same while the screen is there.
      const isStillHere = press.form.isHere() || press.form.isGoneFromScreen()
      if (isOtherSession(press)) return tellAfterSignOut(press)
      return finish(press, answer, isHere && isStillHere)
    }
    finish(press, answer, isHere)
    // `onSuccess` may have begun another session.
    if (isOtherSession(press)) return
    const read = readAgain(press)
    const { successText, busyUntilRefreshed, busyUntilRead } = press.options
    // Reading may show that the session is over. What the form has just said then goes with it.
    void read.then(() => {
      if (isHere && isOtherSession(press) && getToken() === null)
        tell(press, 'success', successText?.(answer, press.input, false) ?? '', false)
    })
    if (busyUntilRefreshed) await read
    if (busyUntilRead) await ifReadable(busyUntilRead(), REQUEST_TIMEOUT_MS)
  }

  /** Tells the success, and does what follows from it. */
  function finish(press: ActionPress<Input, Answer>, answer: Answer, isHere: boolean): void {
    const { input } = press
    const { name, successText, onSuccess, clearForm, moveOn } = press.options
    if (isHere) rememberOutcome(keyOf(name), true)
    tell(press, 'success', successText?.(answer, input, isHere) ?? '', isHere)
    // Before `onSuccess`, which may begin another session.
    noteTold(press.operation)
    onSuccess?.(answer, input)
    if (press.form.holdsSame()) clearForm?.(answer, input)
    if (!isHere || !moveOn) return
    countMove()
    moveOn(answer, input)
  }

  async function fail(press: ActionPress<Input, Answer>, failure: unknown): Promise<void> {
    if (isOtherSession(press)) return tellAfterSignOut(press, failure)
    // If the form has changed, `AskFirst` goes on below as a lost answer.
    if (failure instanceof AskFirst && press.form.isHere()) return askFirst(press)
    const isLost = mayHaveBeenDone(failure) && !isHarmless(press)
    const read = readAgain(press)
    rememberFailure(press, failure, isLost)
    tellFailure(press, failure, isLost)
    if (!isLost) return
    await Promise.all([read, wait(QUIET_MS)])
    if (isOtherSession(press)) tellAfterSignOut(press, failure)
  }

  /**
   * The session has ended, and the form with it. Whoever doesn't hear of a payment would make it again after signing in.
   * Once somebody has signed in nothing is told: another account's outcome is nobody's business.
   */
  function tellAfterSignOut(press: ActionPress<Input, Answer>, failure?: unknown): void {
    const isSessionOver = failure instanceof ApiError && failure.isAuthError
    if (getToken() !== null || (press.isSafeToRepeat && !isSessionOver)) return
    // What refuses a repeat says nothing of the first request.
    if (failure !== undefined && !mayHaveBeenDone(failure) && !press.isRepeat)
      notifyError(withTitle(press, (failure as Error).message || press.options.failureText))
    // The advice stands first: a title with an address may fill the toast's two lines.
    else notifyError([t('common.checkRecords'), press.title].filter(Boolean).join(' · '))
  }

  /** For the next press: whether the operation is unconfirmed now. */
  function rememberFailure(press: ActionPress<Input, Answer>, failure: unknown, isLost: boolean) {
    // After a refusal, too, an earlier request may be unconfirmed: `send` has left it in `press.unconfirmed`.
    if (isLost || press.unconfirmed) {
      unconfirmedOperations.set(press.operation, { since: Date.now(), request: press.unconfirmed })
      setWarning({
        operation: press.operation,
        about: press.options.about,
        // Not this render's `typed`: the press itself may have cut the amount, and a question may have come since.
        typed: (press.form.holdsSame() ? latest.current : press.options).typed?.join('\n'),
        // The user has still to be asked: the next press must not pass for a retry.
        request: failure instanceof AskFirst ? undefined : press.unconfirmed,
        isUntouched: press.form.holdsSame,
      })
    } else if (!press.wantsAnother && canTryAgain(press.operation)) {
      // The retry was refused, and the first was not done either.
      unconfirmedOperations.delete(press.operation)
      setWarning(undefined)
    }
  }

  function tellFailure(press: ActionPress<Input, Answer>, failure: unknown, isLost: boolean): void {
    const { input, title, form } = press
    const { failureText, onFailure, asToast } = press.options
    const isHere = form.isHere()
    const ownWords = form.isInFront() ? onFailure?.(failure, input, isHere) : undefined
    const reason = isLost ? actionFailure(failure, failureText, t) : (failure as Error).message || failureText
    const failureTitle = form.isInFront() ? press.options.failureTitle?.(input) : undefined
    if (failureTitle) {
      if (ownWords !== '') showAlert((isLost && title) || failureTitle, ownWords ?? reason)
      return
    }
    // A toast has two lines, also for large letters: after a lost answer it only says where to look.
    const isShort = isLost && (asToast || !isHere)
    const text = ownWords ?? (isShort ? t('common.checkRecords') : reason)
    if (text === '') return
    // After a refusal, too, an earlier request may be unconfirmed.
    tell(press, isLost || press.unconfirmed ? 'warning' : 'refusal', text, isHere)
    // For those who come back to the form.
    if (isLost && !isHere && !asToast && form.stands()) show('warning', withTitle(press, reason))
  }

  /**
   * Tells an outcome: in the form if `isHere`, unless `asToast` or a `successTitle` puts it elsewhere. Otherwise as a
   * toast that names the operation.
   */
  function tell(
    press: ActionPress<Input, Answer>,
    kind: 'refusal' | 'warning' | 'success',
    text: string,
    isHere: boolean,
  ): void {
    const { asToast, successTextStandsAlone } = press.options
    const successTitle = kind === 'success' && isHere ? press.options.successTitle?.(press.input) : undefined
    const inForm = isHere && !asToast && !successTitle
    // A success is noted even when it has no text here: `hasTypedOn` counts from it.
    if (inForm || (isHere && kind === 'success')) show(kind, inForm ? text : '')
    if (inForm || text === '') return
    const { successMs, failureMs } = toastTimes(asToast)
    if (kind !== 'success') notifyError(isHere ? text : withTitle(press, text), failureMs)
    else if (successTitle) showAlert(successTitle, text)
    else notifySuccess(isHere || successTextStandsAlone ? text : withTitle(press, text), successMs)
  }

  /** Just after a success a second tap finds the form empty. That is no mistake to tell of. */
  const isEcho = () => isJustDone(keyOf(options.name)) && !hasTypedOn
  /** An outcome that nobody can have read yet stays: a second tap must not take it away. */
  const isSeen = () => !isEcho() && !isSecondTap(keyOf(options.name))
  return {
    busy,
    /** What is being sent: for one of several buttons, or a form that was opened again meanwhile. */
    sending: () => runningInput(keyOf(options.name)) as Input | undefined,
    /** Why the last press came to nothing, or that it is unconfirmed. */
    problem,
    /** The form holds what may have gone through. Never refuse it for want of money: the money may have left already. */
    mayHaveGoneThrough: warning !== undefined && warning.typed === typed && warning.about === options.about,
    success,
    /** Something was typed after the outcome was told. A `FloatingOutcome` then makes room for the new figures. */
    hasTypedOn,
    run: (input: Input) => void run(input),
    /** Shows what is wrong with the form: right in it, or with `asToast` as a toast. Nothing is sent. */
    refuse: (text: string) => {
      if (isEcho()) return
      if (options.asToast) return notifyError(text, toastTimes(options.asToast).failureMs)
      // This text replaces the warning, so the next press is no retry by rule 2.
      setWarning((now) => now && { ...now, request: undefined })
      show('refusal', text)
    },
    /** Takes away what was told of the last press, as when the user types on or opens the form anew. */
    clear: () => {
      if (isSeen()) clear()
    },
    /** For a button beside the form's own, such as "Send code": the warning about a lost answer stays. */
    clearUnlessWarning: () => {
      if (isSeen() && !isWarning) clear()
    },
  }
}

const withTitle = ({ title }: { title: string }, text: string): string => (title ? `${title}: ${text}` : text)
const toastTimes = (asToast: Action<never, never>['asToast']) =>
  typeof asToast === 'object' ? asToast : { successMs: undefined, failureMs: undefined }
const isOtherSession = ({ session }: Press): boolean => getToken() !== session

/** What does no harm twice, and shows in no list, is never unconfirmed: a lost answer is simply told like a refusal. */
const isHarmless = <Input, Answer>({ isSafeToRepeat, options }: ActionPress<Input, Answer>): boolean =>
  isSafeToRepeat && !options.refresh

/** Nothing can be looked up or tried again. Where that shows only later, `send` throws `AskFirst`. */
const onlyUserCanTell = <Input, Answer>(press: ActionPress<Input, Answer>): boolean =>
  couldDoTwice(press) && !press.options.lookUp && !canTryAgain(press.operation)

/** Sends one request. With `lookUp`, what may have been done already is looked up before, and after a lost answer. */
async function sendAndLookUp<Input, Answer>(press: ActionPress<Input, Answer>): Promise<Answer> {
  const { input, options } = press
  const { send, lookUp } = options
  if (!lookUp) return send(input, press)
  const needSameSession = holdSession()
  // Wrapped, so that undefined means that the state could not be read.
  const look = (longest?: number) =>
    ifReadable(
      lookUp(input).then((found) => ({ found })),
      longest,
    )
  const isFound = (found: Answer | false | undefined): found is Answer =>
    found !== undefined && found !== false

  if (couldDoTwice(press)) {
    const seen = await look(REQUEST_TIMEOUT_MS)
    if (!seen) throw new AskFirst()
    if (isFound(seen.found)) return seen.found
    needSameSession()
  }
  return send(input, press).catch(async (failure: unknown) => {
    // A repeat may be refused just because the first was done.
    if (!press.isRepeat && !mayHaveBeenDone(failure)) throw failure
    const found = (await look(press.isRepeat ? REQUEST_TIMEOUT_MS : undefined))?.found
    if (isFound(found)) return found
    throw failure
  })
}
