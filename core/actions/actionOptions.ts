import type { QueryClient } from '@tanstack/react-query'
import type { Press } from './unconfirmed'

interface CommonOptions<Input, Answer> {
  /**
   * One action of this name runs at a time, however often its screen is opened. For one of many, add its id:
   * `forex-close 12`.
   */
  name: string
  /** What the form is about now: a pair, a coin, a position. An outcome for something else comes as a toast. */
  about?: string
  /**
   * Only sends the request, with exactly what was checked and confirmed. What changes on the phone, session and cache
   * included, belongs in `onSuccess`, since another user may be signed in when the answer comes.
   *
   * So that a retry never does it twice, pass `press` to `withRequestId` if the request has an id, or to `placeOnce`
   * if it adds a row to a list. For what sets a state there is `lookUp`. Else the user is asked, unless `safeToRepeat`.
   */
  send: (input: Input, press: Press) => Promise<Answer>
  /** Reads every list again that shows the result, whatever came of the request. */
  refresh?: (cache: QueryClient, input: Input) => unknown
  /**
   * Keeps the button closed after a success until `refresh` has ended, at most 5 seconds: for a row that still shows
   * how things were. After a lost answer it always stays closed until then.
   */
  busyUntilRefreshed?: boolean
  /**
   * Instead of `busyUntilRefreshed` where the next press is worked out from what has changed, such as the size of a
   * position: waits for this read alone, but as long as a request may take.
   */
  busyUntilRead?: false | (() => Promise<unknown>)
  /** Tells the success when `refresh` has ended, at most 5 seconds later: for news that send people to the list. */
  successAfterRefresh?: boolean
  /**
   * For what sets a state, such as switching something on: reads that state from the exchange, and fails when it can't.
   * Returns the answer, or true, if the state is as wanted. It runs after a lost answer. When the same is pressed again, it
   * runs before sending, unless that is safe to repeat, and after any failure.
   */
  lookUp?: (input: Input) => Promise<Answer | false | undefined>
  /** For one-tap orders: the same is pressed again and again on purpose, as soon as the last outcome could be seen. */
  pressedInSeries?: boolean

  /**
   * The sentence that tells of the success; without it nothing is said. `isHere` is false when the form is gone, covered,
   * or holds something else by now: the `title` then stands before the sentence.
   */
  successText?: (answer: Answer, input: Input, isHere: boolean) => string | undefined
  /** `successText` says by itself what it is about, and needs no `title` before it. */
  successTextStandsAlone?: boolean
  /** How long the success stays in the form: 4 seconds if not given; `Infinity`: it doesn't go by itself. */
  successMs?: number
  /** Tells a success in a dialog with this heading instead of in the form. */
  successTitle?: (input: Input) => string | undefined
  /** What is said of a failure when the exchange gave no reason. It also tells apart actions that share a `name`. */
  failureText: string
  /** Tells failures in a dialog while the form is in sight: refusals under this heading, lost answers under `title`. */
  failureTitle?: (input: Input) => string | undefined
  /**
   * Tells outcomes as toasts even while the form is in sight: for a row, a menu, a button without room for words. The
   * times are for a screen whose notices stay longer than others.
   */
  asToast?: boolean | { successMs: number; failureMs: number }

  /**
   * Runs after every success, also below another screen or after the form was left, but never for another session: keeps
   * a secret that is shown once, changes what a list shows.
   */
  onSuccess?: (answer: Answer, input: Input) => void
  /**
   * Runs after a success only while people see the form, and what was sent still stands in it: goes to another screen,
   * opens a dialog.
   */
  moveOn?: (answer: Answer, input: Input) => void
  /**
   * Runs after a failure only while people see the form and it is still about the same. Returns the words to show instead
   * of the exchange's own; '' says nothing, since the form itself shows what to do. `isHere` is false when something else
   * stands in its fields by now.
   */
  onFailure?: (failure: unknown, input: Input, isHere: boolean) => string | undefined
}

// In this order, so that the compiler asks for a `title`, not for `safeToRepeat`, where both are missing.
type NamedOrSafe<Input> =
  /**
   * For what does no harm when done twice, such as setting a switch, cancelling an order or mailing a code: nobody is
   * asked. Without `refresh` there is nothing to look for either, and a lost answer is told like a refusal.
   */
  | { title?: (input: Input) => string; safeToRepeat: true }
  | {
      /**
       * Names the operation: "Transfer 500 USDT". The same title means the same operation, so it holds all that makes a
       * difference. It heads the question before the same is done again, and what is told where the form can't be seen.
       */
      title: (input: Input) => string
      safeToRepeat?: (input: Input) => boolean
    }

type Fields<Input, Answer> =
  | {
      /**
       * What stands in the form's fields now: amount, recipient. An outcome that comes when something else stands there is
       * a toast, and a success goes as soon as the user types on. Where a form shares its screen with other tabs, whether
       * its own is open belongs here, too.
       */
      typed?: readonly string[]
      clearForm?: never
    }
  | {
      typed: readonly string[]
      /** Empties the fields after a success, or closes the sheet, unless the user has opened it anew or typed on. */
      clearForm: (answer: Answer, input: Input) => void
    }

export type Action<Input, Answer> = CommonOptions<Input, Answer> & NamedOrSafe<Input> & Fields<Input, Answer>
