import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import { useLayoutEffect, useRef, useState } from 'react'
import { ApiError, holdSession } from '#/core/api/client'
import { actionFailure, adviceWhenUnknown, outcomeUnknown } from '#/core/api/failure'
import { REQUEST_TIMEOUT_MS } from '#/core/api/send'
import { getToken } from '#/core/api/token'
import { showAlert } from '#/core/overlays/alert'
import { notifyError, notifySuccess } from '#/core/overlays/toast'
import { countMove } from '#/core/overlays/TouchRest'
import { useTranslation } from '#/core/texts/i18n'
import { isJustDone, isSameGesture, rememberPress, SEEN_MS } from './doubleTap'
import { begin, end, isRunning, keyOf, runningInput, useIsRunning } from './running'
import { doubts, ifReadable, WouldBeginAnew, type Press, type Unconfirmed } from './unconfirmed'
import { useFormInSight } from './useFormInSight'
import { useOutcome } from './useOutcome'
import { agreedDeal, useQuestion } from './useQuestion'

interface AnyAction<Input, Answer> {
  /**
   * One of this name at a time, however often its screen is opened. What acts on one of many carries its number:
   * `cancel-order 12`.
   */
  name: string
  /** What the form is about now: a pair, a coin, a position. An outcome for something else comes as a toast. */
  about?: string
  /**
   * Gets exactly what was checked and confirmed, and only sends it: what changes on the phone, session and cache included,
   * belongs in `onDone`, since another user may be signed in when the answer comes. `press` is for `withRequestId` and
   * `placeOnce`.
   */
  send: (input: Input, press: Press) => Promise<Answer>
  /** Asks again for every list that shows the result, whatever came of it. */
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
   * Returns the answer (or true) if it is as wanted. Asked after a lost answer, and before the same is sent again; where that
   * is harmless, only after it was refused.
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
  /** A success is told in a dialog, which this heads. */
  doneTitle?: (input: Input) => string | undefined
  /** Failures are told in a dialog. This heads a refusal; what may have gone through is headed by `title`. */
  refusedTitle?: (input: Input) => string | undefined
  /**
   * The sentence that tells of the success; nothing is said without it. `isHere` is false when the form is gone, covered,
   * or holds something else by now: the `title` then stands before it.
   */
  told?: (answer: Answer, input: Input, isHere: boolean) => string | undefined
  /** `told` says by itself what it is about, and needs no `title` before it. */
  isToldInFull?: boolean
  /**
   * Always after a success, also below another screen or after the form was left, but never for another session: keep a
   * secret that is shown once, change what a list shows.
   */
  onDone?: (answer: Answer, input: Input) => void
  /** Then, only while the form is what people see and still about the same: go to another screen, open a dialog. */
  moveOn?: (answer: Answer, input: Input) => void
  /**
   * Only while the form is what people see and still about the same. Returns the words to show instead of the exchange's
   * own; '' says nothing, since the form itself shows what to do. `isHere` is false when something else stands in its
   * fields by now.
   */
  onFailed?: (failure: unknown, input: Input, isHere: boolean) => string | undefined
}

// Where both are missing, the compiler names the last member: it asks for a title, not for `harmless`.
type Named<Input> =
  /**
   * Done twice it does no harm, as when a switch is set, an order cancelled or a code mailed: nobody is asked. Without
   * `refresh` there is nothing to look for either, and a lost answer is told like a refusal.
   */
  | { title?: (input: Input) => string; harmless: true }
  | {
      /**
       * Names the deed: "Transfer 500 USDT". Heads what is told where its form can't be seen, and the question before the
       * same is done again, so it holds all that makes it another deed.
       */
      title: (input: Input) => string
      harmless?: (input: Input) => boolean
    }

type Filled<Input, Answer> =
  | {
      /**
       * What stands in the form now: amount, recipient. An outcome that comes when something else stands there is a toast,
       * and a success goes as soon as the user types on.
       */
      typed?: readonly string[]
      clearForm?: never
    }
  | {
      typed: readonly string[]
      /** Empties the fields after a success, or closes the sheet, unless the user has opened it anew or typed on. */
      clearForm: (answer: Answer, input: Input) => void
    }

export type Action<Input, Answer> = AnyAction<Input, Answer> & Named<Input> & Filled<Input, Answer>

/** The last press of this form, when nobody knows what came of it. */
interface Lost {
  deed: string
  about: string | undefined
  typed: string | undefined
  of: Unconfirmed | undefined
  /** Whether not a letter was typed since, and the form was not opened anew. */
  stands: () => boolean
}

/** After an answer that never came, a second tap of the same gesture must not send again. */
const QUIET_MS = 1000
const wait = (milliseconds: number) => new Promise((wake) => setTimeout(wake, milliseconds))

/**
 * The one way to change something on the exchange. One press sends once, also when its screen is left and opened again.
 * A lost answer reads the lists again and says that it may have gone through; the same is not done again before it was
 * looked up, or the user was asked (`unconfirmed.ts` has the rules). Nothing is ever sent again by itself.
 */
export function useAction<Input, Answer>(action: Action<Input, Answer>) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const busy = useIsRunning(action.name)
  const typed = action.typed?.join('\n')
  const holdForm = useFormInSight(action.about, typed)
  const { problem, success, hasTypedOn, show, clear } = useOutcome(action.about, typed, action.toldMs ?? 4000)
  const ask = useQuestion({ about: action.about })
  const [lost, setLost] = useState<Lost>()
  // A question may stand between the press and `run`, and what it was asked about has changed since.
  const latest = useRef(action)
  useLayoutEffect(() => {
    latest.current = action
  })

  async function run(input: Input, isSure = false): Promise<void> {
    const { name, about, send, refresh, readsFirst, closedUntilRead, lookUp, failed } = latest.current
    const { asToast, doneTitle, refusedTitle, title, harmless, told, isToldInFull } = latest.current
    const { onDone, clearForm, moveOn, onFailed } = latest.current
    const key = keyOf(name)
    // Several actions may share a name, such as stopping and removing one thing: their words tell them apart.
    const content = JSON.stringify([failed, input])
    const isDone = isJustDone(key, content, action.repeats ? SEEN_MS : undefined)
    if (isRunning(key) || isSameGesture(key) || (isDone && !hasTypedOn)) return
    const heading = title?.(input) ?? ''
    const deed = JSON.stringify([name, about, failed, heading])
    const isHarmless = typeof harmless === 'function' ? harmless(input) : harmless === true
    const isRepeat = doubts.has(deed)
    const press: Press = {
      session: getToken(),
      isRepeat,
      isSure,
      isHarmless,
      // Only while the form says that it may have gone through: from then on the lists decide, and then the user.
      inDoubt: problem !== '' && lost?.deed === deed && lost.stands() ? lost.of : undefined,
    }
    const deal = agreedDeal()
    function askFirst(): void {
      // After "Cancel" the form goes on warning.
      if (problem) show('problem', problem)
      ask({
        title: heading,
        message: adviceWhenUnknown(t),
        confirm: t('common.continue'),
        deal,
        onConfirm: () => void run(input, true),
      })
    }
    const needsLook = isRepeat && !isSure && !isHarmless
    // `withRequestId` and `placeOnce` know whether it is the same, and ask if need be.
    if (needsLook && !lookUp && !doubts.get(deed)) return askFirst()
    const tap = rememberPress(key, content)
    const form = holdForm()
    const isOtherSession = () => getToken() !== press.session

    const named = (text: string) => (heading ? `${heading}: ${text}` : text)
    /** In the form when that is `here`, else as a toast that names what it is about. */
    function tell(kind: 'problem' | 'success', text: string, here: boolean): void {
      const done = kind === 'success' && here ? doneTitle?.(input) : undefined
      const inForm = here && !asToast && !done
      if (inForm || (here && kind === 'success')) show(kind, inForm ? text : '')
      if (inForm || text === '') return
      if (kind === 'problem') notifyError(here ? text : named(text))
      else if (done) showAlert(done, text)
      else notifySuccess(here || isToldInFull ? text : named(text))
    }
    const readAgain = () => ifReadable(Promise.resolve(refresh?.(cache, input)))
    function conclude(answer: Answer, here: boolean): void {
      if (here) tap.succeeded()
      tell('success', told?.(answer, input, here) ?? '', here)
      onDone?.(answer, input)
      if (form.holdsSame()) clearForm?.(answer, input)
      if (!here || !moveOn) return
      countMove()
      moveOn(answer, input)
    }

    async function sendAndLookUp(): Promise<Answer> {
      if (!lookUp) return send(input, press)
      const needSameSession = holdSession()
      const look = (longest?: number) =>
        ifReadable(
          lookUp(input).then((found) => ({ found })),
          longest,
        )
      const isFound = (found: Answer | false | undefined): found is Answer =>
        found !== undefined && found !== false
      if (needsLook) {
        const seen = await look(REQUEST_TIMEOUT_MS)
        if (!seen) throw new WouldBeginAnew()
        if (isFound(seen.found)) return seen.found
        needSameSession()
      }
      return send(input, press).catch(async (failure: unknown) => {
        if (!isRepeat && !outcomeUnknown(failure)) throw failure
        const found = (await look(isRepeat ? REQUEST_TIMEOUT_MS : undefined))?.found
        if (isFound(found)) return found
        throw failure
      })
    }

    async function succeed(answer: Answer): Promise<void> {
      // Another account's outcome is nobody's business here.
      if (isOtherSession()) return
      doubts.delete(deed)
      setLost((now) => (now?.deed === deed ? undefined : now))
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
          notifyError(named(failure.message))
        return
      }
      if (failure instanceof WouldBeginAnew && form.isUnchanged()) return askFirst()
      const isLost = outcomeUnknown(failure) && !(isHarmless && !refresh)
      const read = readAgain()
      // A refusal says nothing about an earlier try.
      if (isLost || press.inDoubt) {
        doubts.set(deed, press.inDoubt)
        // A press that has sent nothing leaves nothing to try again.
        const of = failure instanceof WouldBeginAnew ? undefined : press.inDoubt
        setLost({ deed, about, typed, of, stands: form.holdsSame })
      } else if (!isSure && doubts.get(deed)) {
        // The list has told that the earlier one never arrived.
        doubts.delete(deed)
        setLost(undefined)
      }
      const here = form.isUnchanged()
      const ownWords = form.isInFront() ? onFailed?.(failure, input, here) : undefined
      const reason = isLost ? actionFailure(failure, failed, t) : (failure as Error).message || failed
      const refused = form.isInFront() ? refusedTitle?.(input) : undefined
      if (refused) {
        if (ownWords !== '') showAlert((isLost && heading) || refused, ownWords ?? reason)
      } else {
        // A toast has two lines, also for large letters: there the advice counts, not the network's own words.
        const isShort = isLost && (asToast || !here)
        const text = ownWords ?? (isShort ? t('common.checkRecords') : reason)
        if (text !== '') tell('problem', text, here)
        // It waits for those who come back to the form.
        if (isLost && !here && !asToast && text !== '' && form.stands()) show('problem', named(reason))
      }
      if (isLost) await Promise.all([read, wait(QUIET_MS)])
    }

    begin(key, input)
    clear()
    if (isSure || lost?.deed !== deed) setLost(undefined)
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
    problem,
    /** The form holds what may have gone through: its money may be gone, so no balance is a reason to refuse it. */
    isRetry: typed !== undefined && lost?.typed === typed && lost.about === action.about,
    success,
    run: (input: Input) => void run(input),
    /** Shows what is wrong with the form itself, in the place where a refusal would stand. Nothing is sent. */
    refuse: (text: string) => {
      if (isEcho()) return
      if (action.asToast) return notifyError(text)
      // It takes the place of the warning.
      setLost((now) => now && { ...now, of: undefined })
      show('problem', text)
    },
    /** Takes away what was told of the last press, as when the user types on or opens the form anew. */
    clear: () => {
      if (!isEcho()) clear()
    },
  }
}
