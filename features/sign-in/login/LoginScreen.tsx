/*
 * Lays out the log-in and leaves its state and requests to `useLogin`. Two flags from there choose
 * what is seen: `passwordAsked` brings the email and password with the other ways to log in, and
 * `codeAsked` brings the authenticator's code with a link to help. At first the password is asked
 * for alone. Once the exchange wants a code, the code stands alone, and a form that was reopened
 * at that step shows both.
 */
import { router } from 'expo-router'
import { useRef } from 'react'
import { StyleSheet, View, type TextInputInstance } from 'react-native'
import { CodeField, EmailField, PasswordField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { ErrorBox } from '#/core/ui/states'
import { TextLink } from '#/core/ui/TextLink'
import { AuthPage } from '#/features/sign-in/AuthPage'
import { HelpLink } from '#/features/sign-in/HelpLink'
import { PageHeading } from '#/features/sign-in/PageHeading'
import { Reassurance } from '#/features/sign-in/Reassurance'
import { SocialLoginRow } from '#/features/sign-in/social/SocialLoginRow'
import { useLogin } from './useLogin'

export function LoginScreen() {
  const { t } = useTranslation()
  const login = useLogin()
  const totpLabel = t('auth.login.totpLabel')

  // The code field is large and the button says "verify" just when the code stands alone. The
  // passkey and social log-ins go away at that point, as they would start over by another way.
  return (
    <AuthPage error={login.error} glow={220}>
      <PageHeading withLogo title={t('auth.login.heading')}>
        {t('earn.rewards.tasks.dailyLoginDesc')}
      </PageHeading>
      <ErrorBox text={login.error} />
      <Form
        of={{ busy: login.busy }}
        button={t(login.passwordAsked ? 'auth.login.submit' : 'auth.login.verify')}
        disabled={!login.ready}
        onSubmit={login.submit}
      >
        {login.passwordAsked && <Credentials login={login} />}
        {login.codeAsked && (
          <CodeField
            large={!login.passwordAsked}
            label={totpLabel}
            value={login.code}
            onCode={login.setCode}
            onSubmitEditing={login.submit}
          />
        )}
      </Form>
      {login.passwordAsked && login.passkeysOffered && (
        <Button
          variant="outline"
          title={t('auth.login.passkeyCta')}
          loading={login.passkeyBusy}
          onPress={login.handlePasskeyLogin}
        />
      )}
      {login.codeAsked && <HelpLink busy={login.busy} />}
      <TextLink
        size="md"
        lead={t('auth.login.noAccount')}
        title={t('auth.login.signUp')}
        // "Verify" removes the error above, and all moves up: a second tap would hit this link, and lose the log-in.
        disabled={login.busy}
        onPress={() => router.replace('/(auth)/register')}
        style={styles.centred}
      />
      {login.passwordAsked && <SocialLoginRow />}
      <Reassurance />
    </AuthPage>
  )
}

/**
 * Leaves the screen while the code is asked for alone. Its texts live in `useLogin` and outlast
 * that, which is needed because the password is sent again together with the code.
 */
function Credentials({ login }: { login: ReturnType<typeof useLogin> }) {
  const { t } = useTranslation()
  // Lets the keyboard's "next" key move from the email to the password. `submitBehavior="submit"`
  // keeps the email field from losing focus by itself first.
  const password = useRef<TextInputInstance>(null)
  return (
    <>
      <EmailField
        label={t('auth.kyc.docEmail')}
        value={login.email}
        onChangeText={login.setEmail}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => password.current?.focus()}
      />
      <View>
        <PasswordField
          ref={password}
          label={t('auth.login.passwordLabel')}
          placeholder={t('auth.login.passwordPlaceholder')}
          value={login.password}
          onChangeText={login.setPassword}
          returnKeyType="go"
          onSubmitEditing={login.submit}
        />
        <TextLink
          size="md"
          title={t('auth.login.forgotPassword')}
          onPress={() => {
            // Has to be done by hand: a push keeps this screen mounted underneath, with its state,
            // so the old password would still be there on return.
            login.forgetPassword()
            router.push('/(auth)/forgot-password')
          }}
          style={styles.forgot}
        />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  centred: { alignSelf: 'center' },
  forgot: { alignSelf: 'flex-end', marginBottom: -spacing.sm },
})
