/*
 * Holds the registration form and runs its two requests: one mails a code, the other creates the
 * account and hands the token to `signIn`. They have separate busy flags but share `error` and
 * `hasAccount`, which each clears as it starts. A failure that leaves the outcome open counts as
 * possibly done, so the code field opens or logging in is offered.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { useTask } from '#/core/actions/useTask'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiFetch, apiGet, ApiError, isSuccess, refusalOf } from '#/core/api/client'
import { advised, codeMayCome, mayHaveBeenDone } from '#/core/api/failure'
import { isEmail, isWholeCode } from '#/core/inputs/codes'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useTranslation } from '#/core/texts/i18n'
import { PASSWORD_RULES, readToken } from '#/features/sign-in/signInRules'
import { useSignIn } from '#/features/sign-in/useSignIn'

const EMAIL_TAKEN = 502

const nothingTyped = {
  email: '',
  code: '',
  password: '',
  confirmation: '',
  referralCode: '',
  termsAccepted: false,
}
export type RegisterForm = typeof nothingTyped

const PAGE = '/register'

/** What the registration screen holds and does. */
export function useRegister() {
  const { t } = useTranslation()
  const sending = useTask()
  const { busy, signIn, comesBack } = useSignIn()
  const countdown = useCountdown()
  const [kept] = useState(() => keptFields(PAGE))
  // Kept fields are laid over the blanks. Code, password and confirmation are never among them, so
  // after a restore these three start empty.
  const [form, setForm] = useState<RegisterForm>({ ...nothingTyped, ...asRecord(kept?.form) })
  const [sentTo, setSentTo] = useState(readText(kept?.sentTo))
  /** A code was mailed, or may have been. */
  const [codeExpected, setCodeExpected] = useState(kept !== undefined)
  /** There is an account with this address, or there may be one: logging in is the way on. */
  const [hasAccount, setHasAccount] = useState(false)
  const [error, setError] = useState('')

  const email = form.email.trim()
  const withoutSecrets = { email, referralCode: form.referralCode, termsAccepted: form.termsAccepted }
  // Once the form was sent, there may be an account.
  const isUnsent = (codeExpected || sending.busy) && !busy && !hasAccount
  useKeptForm(isUnsent ? { page: PAGE, fields: { form: withoutSecrets, sentTo } } : undefined)

  // An empty confirmation is no mismatch, so no error shows before the user types there. `ready`
  // still demands that both are equal.
  const mismatch = form.confirmation !== '' && form.confirmation !== form.password
  const ready =
    isEmail(email) &&
    PASSWORD_RULES.every(({ holds }) => holds(form.password)) &&
    form.confirmation === form.password &&
    codeExpected &&
    isWholeCode(form.code) &&
    form.termsAccepted

  async function requestCode() {
    setError('')
    setHasAccount(false)
    try {
      // Each request mails a code, and only the last one counts.
      const once = { skipAuth: true, retries: 0 }
      await apiGet(`/uc/reg/email/code?email=${encodeURIComponent(email)}`, once)
      setSentTo(email)
      setCodeExpected(true)
      countdown.start(RESEND_WAIT)
    } catch (failure) {
      const taken = failure instanceof ApiError && failure.code === EMAIL_TAKEN
      setHasAccount(taken)
      // `sentTo` and the countdown stay as they were, so the user can type a code that arrives
      // after all or ask for another without a new wait.
      if (codeMayCome(failure)) setCodeExpected(true)
      const fallback = taken ? 'emailAlreadyRegistered' : 'sendCodeFailed'
      setError((failure as Error).message || t(`auth.register.errors.${fallback}`))
    }
  }

  async function register() {
    setError('')
    setHasAccount(false)
    const body = new URLSearchParams([
      ['email', email],
      ['password', form.password],
      ['code', form.code],
    ])
    // Users may paste the whole invitation link.
    const referralCode = /[?&]ref=([^&#\s]+)/.exec(form.referralCode)?.[1] ?? form.referralCode.trim()
    // By now a link with `?ref=AB12&x=1` has become `AB12`, and text without such a parameter is
    // only trimmed. Blank input leaves the field out.
    if (referralCode) body.append('referralCode', referralCode)
    const answer = await apiFetch('/uc/do-reg', { method: 'POST', body: body.toString(), skipAuth: true })
    // A refusal that comes as an answer ends here; whatever is thrown goes to `fail`, by way of
    // `submit`.
    if (!isSuccess(answer) || !answer.data) {
      setHasAccount(answer.code === EMAIL_TAKEN)
      setError(refusalOf(answer) || t('auth.register.errors.registrationFailed'))
      return undefined
    }
    const token = readToken(answer.data)
    // Success without a token leaves nothing to sign in with, so the user goes on to the log-in
    // screen.
    if (!token && (await comesBack())) router.replace('/(auth)/login')
    return token
  }

  // Returns undefined, as a refusal does, so `signIn` receives no token. If the account may exist,
  // `hasAccount` brings up the log-in link and stops the form from being kept.
  function fail(failure: Error): undefined {
    const message = failure.message || t('auth.l3Upload.errors.networkError')
    const lost = mayHaveBeenDone(failure)
    setHasAccount(lost)
    setError(lost ? advised(message, t('auth.register.mayExist')) : message)
  }

  return {
    form,
    // Merges into the latest form rather than the rendered one, so two changes before the next
    // render do not undo each other.
    change: (fields: Partial<RegisterForm>) => setForm((now) => ({ ...now, ...fields })),
    mismatch,
    ready,
    error,
    hasAccount,
    sentTo,
    codeExpected,
    waitSeconds: countdown.seconds,
    sending: sending.busy,
    sendCode: () => {
      if (isEmail(email)) void sending.run(requestCode)
      else setError(t('auth.register.errors.enterEmailFirst'))
    },
    registering: busy,
    submit: () => {
      if (ready) signIn(() => register().catch(fail))
    },
  }
}
