import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { apiFetch } from '#/core/api/client'
import { isWholeCode } from '#/core/inputs/codes'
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

export function useLogin() {
  const { t } = useTranslation()
  const byPassword = useSignIn()
  const byPasskey = useSignIn()
  const passkeys = useQuery({ ...passkeysEnabledQuery, enabled: passkeysSupported() })
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const [code, setCode] = useState('')
  /** True from when the exchange first asks for the authenticator's code until the screen closes. */
  const [codeAsked, setCodeAsked] = useState(false)
  const [error, setError] = useState('')

  const typed = email.trim() !== '' && password !== ''
  const ready = codeAsked ? isWholeCode(code) : typed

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
      if (!isPasskeyCancellation(failure)) setError(passkeyErrorMessage(failure, t, failed))
      return undefined
    }
  }

  return {
    email,
    setEmail,
    password,
    setPassword,
    code,
    setCode,
    codeAsked,
    error,
    ready,
    busy: byPassword.busy,
    submit: () => {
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
