/*
 * Leads a password reset through its requests: mail a code, verify it, set the new password. All
 * go through `request`, which shares one busy flag and one error and moves `step` on only after
 * success. While a code is out, the e-mail alone is kept, so the reset can resume at the code
 * step.
 */
import { useState } from 'react'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { useStepBack } from '#/core/actions/useStepBack'
import { useTask } from '#/core/actions/useTask'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { advised, codeMayCome, mayHaveBeenDone } from '#/core/api/failure'
import { isEmail, isWholeCode } from '#/core/inputs/codes'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { isNewPasswordReady, newPasswordProblem } from '#/features/sign-in/signInRules'

export type ResetStep = 'email' | 'code' | 'password' | 'done'

const PAGE = '/forgot-password'
const nothingTyped = { email: '', code: '', password: '', confirmation: '' }

/** What the password-reset screen holds and does. Going back keeps what was typed. */
export function usePasswordReset() {
  const { t } = useTranslation()
  const { busy, run } = useTask()
  const countdown = useCountdown()
  const [kept] = useState(() => keptFields(PAGE))
  // Fields are kept only while a code is out or being requested, so finding some means that the
  // user can go straight to entering it.
  const [step, setStep] = useState<ResetStep>(kept ? 'code' : 'email')
  const [form, setForm] = useState({ ...nothingTyped, email: readText(kept?.email) })
  const [error, setError] = useState('')
  /** E-mail of a reset without an answer: the new password may be in force, though a retry calls the code invalid. */
  const [unsureOf, setUnsureOf] = useState('')

  const email = form.email.trim()
  // Adds the trimmed e-mail to each call and runs `next` only if the post did not throw. A failure
  // without a message of its own shows the `fallback` text.
  const request = (
    name: string,
    fields: object,
    fallback: TextIn<'auth.forgotPassword.errors'>,
    next: () => void,
  ) =>
    void run(async () => {
      setError('')
      try {
        await apiPost(`/uc/v2/password/${name}`, { email, ...fields }, { skipAuth: true })
        next()
      } catch (failure) {
        const message = (failure as Error).message || t(`auth.forgotPassword.errors.${fallback}`)
        // The code may arrive despite the failure, so the user moves on with the error showing. No
        // countdown starts, which leaves resending open.
        if (name === 'send-code' && codeMayCome(failure)) setStep('code')
        // After one unanswered reset, a later refused one for the same address stays unsure;
        // another address is judged afresh.
        const isUnsure = name === 'reset' && (mayHaveBeenDone(failure) || unsureOf === email)
        if (isUnsure) setUnsureOf(email)
        setError(isUnsure ? advised(message, t('auth.forgotPassword.mayBeChanged')) : message)
      }
    })

  function goBack() {
    // The pending answer would lead forward again.
    if (busy) return
    setError('')
    setStep(step === 'password' ? 'code' : 'email')
  }
  useStepBack(step === 'code' || step === 'password' ? goBack : undefined)
  // A code is on its way, or there. Once a new password was sent, it may be in force.
  const isCodeMailed = step === 'email' ? busy : step === 'code' || (step === 'password' && !busy)
  useKeptForm(isCodeMailed && unsureOf === '' ? { page: PAGE, fields: { email } } : undefined)

  return {
    step,
    form,
    change: (fields: Partial<typeof nothingTyped>) => setForm((now) => ({ ...now, ...fields })),
    busy,
    error,
    waitSeconds: countdown.seconds,
    emailReady: isEmail(email),
    codeReady: isWholeCode(form.code),
    passwordReady: isNewPasswordReady(form.password, form.confirmation),
    passwordProblem: newPasswordProblem(form.password, form.confirmation),
    sendCode: () =>
      request('send-code', {}, 'sendCodeFailed', () => {
        setStep('code')
        countdown.start(RESEND_WAIT)
      }),
    // The code stays in the form after this check, because the reset request sends it again.
    verifyCode: () => request('verify-code', { code: form.code }, 'invalidCode', () => setStep('password')),
    resetPassword: () =>
      request('reset', { code: form.code, newPassword: form.password }, 'resetFailed', () => setStep('done')),
    goBack,
  }
}
