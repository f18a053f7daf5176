/*
 * Changes the login password and, on success, ends the session and leads to the login screen. The
 * three entries live in one state object and are checked on the phone before anything is posted. A
 * problem found there is shown through the same action that would have sent the request, so the
 * form has a single source for its busy state and messages. The second factor adds its own fields
 * to the request and is asked anew after a failure.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { CodeField, PasswordField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { notifySuccess } from '#/core/ui/toast'
import { AccountPage } from '#/features/account/AccountPage'
import { CredentialCard } from '#/features/account/CredentialCard'
import { endSessionWith } from '#/features/account/endSession'
import { useSecondFactor } from '#/features/account/useSecondFactor'
import { loginPasswordProblem } from './passwordRules'

export function ChangePasswordScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.profile.loginPassword')} signedOut={t('account.security.loginTitle')}>
      <ChangePassword />
    </AccountPage>
  )
}

function ChangePassword() {
  const { t } = useTranslation()
  // `again` serves the comparison with `next` and is not sent.
  const [typed, setTyped] = useState({ current: '', next: '', again: '' })
  const factor = useSecondFactor('loginPassword')
  const change = useAction({
    name: 'login-password',
    title: () => t('account.profile.changeAccountPassword'),
    // The request is passed as a function, so it starts when `endSessionWith` calls it and not
    // while the arguments are built.
    send: (fields: object) => endSessionWith(() => apiPost('/uc/update-password', fields), t),
    failureText: t('account.profile.passwordChangeFailed'),
    onFailure: factor.askAnew,
    // The session is expired before any navigation, so the next screens no longer see the old one.
    // Home is pushed ahead of the login screen, which puts it beneath login in the history: going
    // back from there leads to home and not to this form.
    onSuccess: () => {
      useSession.getState().expire()
      notifySuccess(t('account.profile.passwordChanged'))
      router.push('/')
      router.push('/(auth)/login')
    },
  })

  const submitLoginPassword = () => {
    // Problems are found in a fixed order: an empty field, a mismatch, a short password, then a
    // missing second factor. With all fields filled and 'abc12' typed twice, 5 is below the
    // minimum of 6, so the result is 'passwordMinLength', shown as
    // `account.profile.passwordMinLength`, and nothing is posted.
    const problem = loginPasswordProblem(typed, factor.missing)
    if (problem) change.refuse(t(`account.profile.${problem}`))
    else change.run({ oldPassword: typed.current, newPassword: typed.next, ...factor.fields })
  }
  // Builds the value and change handler that are spread into one password field; `name` must be a
  // key of `typed`.
  const field = (name: keyof typeof typed) => ({
    value: typed[name],
    // Updates from the latest state, so two fields filled in one go, as by a password manager, do
    // not overwrite each other.
    onChangeText: (text: string) => setTyped((now) => ({ ...now, [name]: text })),
  })
  return (
    <CredentialCard
      title={t('account.profile.loginPassword')}
      intro={t('account.profile.changeAccountPassword')}
    >
      <Form
        of={change}
        button={t(change.busy ? 'account.profile.saving' : 'account.profile.update')}
        onSubmit={submitLoginPassword}
      >
        <PasswordField
          label={t('account.profile.currentPassword')}
          placeholder={t('account.profile.enterCurrentPassword')}
          {...field('current')}
        />
        <PasswordField
          isNew
          label={t('account.profile.newPassword')}
          placeholder={t('account.profile.newPasswordPlaceholder')}
          {...field('next')}
        />
        <PasswordField
          isNew
          label={t('account.profile.confirm')}
          placeholder={t('account.profile.confirmPasswordPlaceholder')}
          {...field('again')}
        />
        {factor.asksAuthenticator && (
          <CodeField
            label={t('account.profile.twoFaCode')}
            placeholder={t('account.profile.sixDigitCode')}
            value={factor.codes.authenticator}
            onCode={factor.setCode('authenticator')}
          />
        )}
      </Form>
    </CredentialCard>
  )
}
