/*
 * Holds the state of the log-in form and runs its two ways in, by password and by passkey. Each
 * way hands `signIn` a function that resolves to a token, or to undefined after a failure, having
 * set the error to show where there is one. An account with an authenticator takes two rounds: the
 * first answer sets `codeAsked`, and the second submit sends email and password again with the
 * code. While the code is asked for, the email is kept for a form that has to open anew.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { readText } from '#/core/answers/readAnswer'
import { apiFetch } from '#/core/api/client'
import { isWholeCode } from '#/core/inputs/codes'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useTranslation } from '#/core/texts/i18n'
import {
  authenticatePasskey,
  isPasskeyCancellation,
  passkeyErrorMessage,
  passkeysEnabledQuery,
  passkeysSupported,
} from '#/features/sign-in/passkeys'
import { readLogin, readToken } from '#/features/sign-in/signInRules'
import { useSignIn } from '#/features/sign-in/useSignIn'

/**
 * The fields are kept and looked up under this one name, so both uses must agree.
 */
const PAGE = '/login'

export function useLogin() {
  const { t } = useTranslation()
  // Two separate instances, so that each button shows its own progress.
  const byPassword = useSignIn()
  const byPasskey = useSignIn()
  const passkeys = useQuery({ ...passkeysEnabledQuery, enabled: passkeysSupported() })
  // Read once, on the first render. Later renders must not see what `useKeptForm` keeps below, or
  // `passwordAsked` would turn true in the middle of a log-in.
  const [kept] = useState(() => keptFields(PAGE))
  const [email, setEmail] = useState(readText(kept?.email))
  const [password, setPassword] = useState('')
  const [code, setCode] = useState('')
  /** True from when the exchange first asks for the authenticator's code, until another email address is typed. */
  const [codeAsked, setCodeAsked] = useState(kept !== undefined)
  useKeptForm(codeAsked ? { page: PAGE, fields: { email } } : undefined)
  /** False while only the code is asked for. A form that opens again has no password any more, and asks for both. */
  const passwordAsked = !codeAsked || kept !== undefined
  const [error, setError] = useState('')

  // Spaces alone are no email, but they count in a password, which is sent exactly as typed.
  const typed = email.trim() !== '' && password !== ''
  const ready = typed && (!codeAsked || isWholeCode(code))

  async function askWithPassword() {
    setError('')
    const form = new URLSearchParams([
      ['email', email.trim()],
      ['password', password],
    ])
    if (codeAsked) form.append('totpCode', code)
    const answer = await apiFetch('/uc/v2/login', { method: 'POST', body: form.toString(), skipAuth: true })
    const outcome = readLogin(answer, codeAsked)
    if (outcome.kind === 'signedIn') return outcome.token
    // After a refusal the code has to be typed anew. A locked account leaves it standing, since
    // the code wasn't what failed.
    if (outcome.kind !== 'locked') setCode('')
    if (outcome.kind === 'authenticatorWanted') setCodeAsked(true)
    else if (outcome.kind === 'locked') setError(t('auth.errors.accountLocked'))
    else setError(outcome.message || t('auth.errors.loginFailed'))
    return undefined
  }

  async function askWithPasskey() {
    setError('')
    const failed = t('auth.errors.passkeyFailed')
    try {
      const token = readToken(await authenticatePasskey(email))
      if (!token) setError(failed)
      return token
    } catch (failure) {
      // Closing the phone's prompt is the user's own choice and shows no error.
      if (!isPasskeyCancellation(failure)) setError(passkeyErrorMessage(failure, t, failed))
      return undefined
    }
  }

  return {
    email,
    setEmail(text: string) {
      setEmail(text)
      // Another account may have no authenticator.
      setCodeAsked(false)
    },
    password,
    setPassword,
    code,
    setCode,
    codeAsked,
    passwordAsked,
    error,
    ready,
    busy: byPassword.busy,
    submit: () => {
      // The keyboard's submit key calls this too, past the button's disabled state.
      if (!ready) return
      byPassword.signIn(() =>
        askWithPassword().catch((failure: Error) => {
          setError(failure.message || t('auth.l3Upload.errors.networkError'))
          return undefined
        }),
      )
    },
    /** For before a password reset, which leads back to this screen: the old password must not stand there. */
    forgetPassword: () => {
      setPassword('')
      setError('')
    },
    passkeysOffered: passkeysSupported() && passkeys.data === true,
    passkeyBusy: byPasskey.busy,
    handlePasskeyLogin: () => byPasskey.signIn(askWithPasskey),
  }
}
