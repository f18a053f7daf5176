/*
 * Draws the registration page: the error, the form from e-mail to terms, and the other ways to
 * sign in. The state lives in useRegister. Each field shows a part of its form and hands an edit
 * back as a partial `change`; the next render then brings the new readiness, mismatch and error.
 * Only whether the referral field is unfolded is kept here.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { EmailField, PasswordField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { renderTagged } from '#/core/ui/renderTagged'
import { ErrorBox } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { AuthPage } from '#/features/sign-in/AuthPage'
import { PageHeading } from '#/features/sign-in/PageHeading'
import { Reassurance } from '#/features/sign-in/Reassurance'
import { SocialLoginRow } from '#/features/sign-in/social/SocialLoginRow'
import { PasswordRules } from './PasswordRules'
import { TermsBox } from './TermsBox'
import { useRegister } from './useRegister'

export function RegisterScreen() {
  const { t } = useTranslation()
  const account = useRegister()
  const { form, change } = account
  // Replaces this screen rather than stacking the log-in on top, so that going back does not lead
  // to the registration form again. Both the link under an error and the one below the form use
  // it.
  const logIn = () => router.replace('/(auth)/login')

  return (
    <AuthPage error={account.error} title={t('auth.register.title')} glow={200}>
      <PageHeading withLogo title={t('auth.register.heading')}>
        {t('auth.register.subheading')}
      </PageHeading>
      {account.error ? (
        <View>
          <ErrorBox text={account.error} />
          {account.hasAccount && (
            <TextLink size="md" title={t('auth.register.logInInstead')} onPress={logIn} />
          )}
        </View>
      ) : null}
      <Form
        of={{ busy: account.registering }}
        button={t('auth.register.submit')}
        disabled={!account.ready}
        onSubmit={account.submit}
      >
        <EmailField
          label={t('auth.kyc.docEmail')}
          value={form.email}
          onChangeText={(email) => change({ email })}
        />
        <EmailCode account={account} />
        <View style={styles.password}>
          <PasswordField
            isNew
            label={t('auth.login.passwordLabel')}
            placeholder={t('auth.register.passwordPlaceholder')}
            value={form.password}
            onChangeText={(password) => change({ password })}
          />
          <PasswordRules password={form.password} />
        </View>
        <PasswordField
          isNew
          label={t('auth.register.confirmPasswordLabel')}
          placeholder={t('auth.register.confirmPasswordPlaceholder')}
          value={form.confirmation}
          onChangeText={(confirmation) => change({ confirmation })}
          error={account.mismatch ? t('auth.register.passwordsDontMatch') : undefined}
        />
        <Referral value={form.referralCode} onChange={(referralCode) => change({ referralCode })} />
        <TermsBox accepted={form.termsAccepted} onChange={(termsAccepted) => change({ termsAccepted })} />
      </Form>
      <TextLink
        size="md"
        lead={t('auth.register.haveAccount')}
        title={t('auth.register.logIn')}
        disabled={account.registering}
        onPress={logIn}
        style={styles.centred}
      />
      <SocialLoginRow />
      <Reassurance />
    </AuthPage>
  )
}

/**
 * The code field with its send button. The field stays disabled until a code was mailed or may
 * have been, while the button is held back only by the countdown and a running request. A
 * malformed address does not disable it: `sendCode` answers that with an error text.
 */
function EmailCode({ account }: { account: ReturnType<typeof useRegister> }) {
  const { t } = useTranslation()
  // `sentTo` is the address that the last successful request went to, not what the e-mail field
  // holds now, so the hint stays true when the user edits the address afterwards.
  const { sentTo, waitSeconds: seconds } = account
  // With 42 seconds left this is the waiting text with 42 in it, and at 0 the plain resend text.
  // It is shown only once `sentTo` is filled; until then the button offers a first sending.
  const again = seconds > 0 ? t('auth.register.resendIn', { seconds }) : t('auth.register.resendCode')
  return (
    <View style={styles.code}>
      <SentCodeField
        label={t('auth.register.verifyCodeLabel')}
        code={account.form.code}
        onCode={(code) => account.change({ code })}
        field={{ disabled: !account.codeExpected }}
        send={{
          title: sentTo ? again : t('auth.register.sendCode'),
          loading: account.sending,
          disabled: seconds > 0,
          onPress: account.sendCode,
        }}
      />
      <Label style={styles.hint}>
        {sentTo
          ? renderTagged(t('auth.register.codeSentTo', { email: sentTo }), styles.sentTo)
          : t('auth.register.verifyCodeStepHint')}
      </Label>
    </View>
  )
}

/**
 * An optional field folded behind a toggle. Folding hides the input but does not clear it: the
 * value lives in the hook's form, so a code typed before folding is still sent.
 */
function Referral({ value, onChange }: { value: string; onChange: (value: string) => void }) {
  const { t } = useTranslation()
  // Read at mount only: a referral code restored from the kept form starts unfolded, so the user
  // sees what will be sent. Later changes of `value` neither open nor close the field.
  const [open, setOpen] = useState(value !== '')
  return (
    <View>
      <TextLink
        size="md"
        title={t(open ? 'auth.register.referralToggleOpen' : 'auth.register.referralToggleClosed')}
        role="button"
        aria-expanded={open}
        onPress={() => setOpen(!open)}
        style={styles.referral}
      />
      {open && (
        <Input
          placeholder={t('auth.register.referralPlaceholder')}
          autoCorrect={false}
          value={value}
          onChangeText={onChange}
        />
      )}
    </View>
  )
}

/**
 * The negative margin of `referral` draws its neighbours closer by spacing.sm above and below.
 */
const styles = StyleSheet.create({
  code: { gap: spacing.sm },
  hint: { color: colors.textMuted, lineHeight: 17 },
  sentTo: { color: colors.green, fontWeight: '700' },
  password: { gap: spacing.sm },
  referral: { alignSelf: 'flex-start', marginVertical: -spacing.sm },
  centred: { alignSelf: 'center' },
})
