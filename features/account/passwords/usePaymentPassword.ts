/*
 * Holds everything behind the payment password form: three PIN entries, the second-factor codes, a
 * resend countdown and two actions, one sending an email code and one saving. The messages of both
 * actions are merged for the screen, so starting one action first clears what the other left. A
 * save sends the new PIN, the current one if there was one, and the factor's fields, then
 * refreshes the user and the query that tells whether a PIN is set.
 */
import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { maskEmail } from '#/core/format/text'
import { readCode } from '#/core/inputs/codes'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { payPasswordSetQuery } from '#/features/account/accountQueries'
import { useSecondFactor } from '#/features/account/useSecondFactor'
import { isPinReady, pinsDiffer, type PasswordEntries } from './passwordRules'

/**
 * Serves as the first state and as the reset value. It can be shared because each change builds a
 * new object.
 */
const nothingTyped: PasswordEntries = { current: '', next: '', again: '' }

/** Sets the payment password, or changes it when it is set. */
export function usePaymentPassword(isSet: boolean) {
  const { t } = useTranslation()
  const refreshUser = useSession((session) => session.refreshUser)
  // Can be empty, in which case the success text falls back to the generic one without an address.
  const email = maskEmail(useSession((session) => readText(session.user?.email)))
  const [pins, setPins] = useState(nothingTyped)
  const factor = useSecondFactor('paymentPassword')
  const countdown = useCountdown()

  const sendCode = useAction({
    name: 'send-action-code',
    safeToRepeat: true,
    send: () => apiPost('/uc/send-action-code'),
    failureText: t('account.payPassword.failedSendCode'),
    successMs: Infinity,
    successText: () =>
      email ? t('account.payPassword.codeSent', { email }) : t('account.payPassword.codeSentGeneric'),
    // The same wait starts after success and failure, and the screen keeps its send button
    // disabled until it reaches 0.
    onSuccess: () => countdown.start(RESEND_WAIT),
    // The code may be on its way though the answer was lost, and a request too soon after another is refused.
    onFailure: () => {
      countdown.start(RESEND_WAIT)
      return undefined
    },
  })

  const save = useAction<{ fields: object; wasSet: boolean }, unknown>({
    name: 'payment-password',
    title: () => t(`account.payPassword.${isSet ? 'changePassword' : 'setPassword'}`),
    typed: Object.values(pins),
    // `wasSet` stays on the phone; only `fields` is posted.
    send: ({ fields }) => apiPost('/uc/update-pay-password', fields),
    failureText: t('account.payPassword.failedUpdate'),
    successMs: Infinity,
    // Uses the value from the moment of saving. The refresh can turn `isSet` to true after a first
    // setting, and the message would then speak of an update.
    successText: (_answer, { wasSet }) =>
      t(`account.payPassword.${wasSet ? 'passwordUpdated' : 'passwordSet'}`),
    refresh: (cache) => Promise.all([refreshUser(), cache.invalidateQueries(payPasswordSetQuery)]),
    onFailure: factor.askAnew,
    // Empties the PINs together with the codes, so nothing secret stays in the fields.
    clearForm: () => {
      setPins(nothingTyped)
      factor.forget()
    },
  })

  return {
    email,
    factor,
    differ: pinsDiffer(pins),
    /** Props for one of the three fields. */
    pin: (name: keyof PasswordEntries) => ({
      value: pins[name],
      // `readCode` also gets the field's previous text, taken from the latest state and not from
      // the last render.
      onChangeText: (typed: string) => setPins((now) => ({ ...now, [name]: readCode(typed, now[name]) })),
    }),
    problem: allProblems(sendCode.problem, save.problem),
    success: save.success || sendCode.success,
    seconds: countdown.seconds,
    sending: sendCode.busy,
    sendEmailCode: () => {
      // A save message would otherwise stand before the outcome of sending, as `save.success` is
      // preferred in `success`.
      save.clearUnlessWarning()
      sendCode.run(undefined)
    },
    saving: save.busy,
    ready: isPinReady(pins, isSet, factor.missing),
    submitPayPassword: () => {
      // The text about the sent code has no time limit, so it is removed here before saving
      // begins.
      sendCode.clear()
      // For a first setting, spreading `false` adds nothing, so `oldPassword` is absent and not
      // empty.
      const fields = {
        tradePassword: pins.next,
        ...(isSet && { oldPassword: pins.current }),
        ...factor.fields,
      }
      save.run({ fields, wasSet: isSet })
    },
  }
}
