/*
 * Draws the password reset as one route with four phases: e-mail, code, new password and a closing
 * page. usePasswordReset owns the phase, the typed values and the requests; this screen picks the
 * component for `step` and hands it the hook's whole result. A step's form starts a request, and
 * the hook moves `step` on when that succeeds, so the components never set it themselves.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { maskEmail } from '#/core/format/text'
import { CodeField, EmailField, PasswordField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { renderTagged } from '#/core/ui/renderTagged'
import { ErrorBox } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { AuthPage } from '#/features/sign-in/AuthPage'
import { HelpLink } from '#/features/sign-in/HelpLink'
import { PageHeading } from '#/features/sign-in/PageHeading'
import { SegmentBar } from '#/features/sign-in/SegmentBar'
import { passwordStrength } from '#/features/sign-in/signInRules'
import { ResetDone } from './ResetDone'
import { ResetSteps } from './ResetSteps'
import { usePasswordReset } from './usePasswordReset'

export function ForgotPasswordScreen() {
  const { t } = useTranslation()
  const reset = usePasswordReset()
  const { step } = reset
  // The log-in screen usually lies right below; a second one on top of it would be in the way of going back.
  const logIn = () => router.dismissTo('/(auth)/login')

  // The link below the step changes its role. On the e-mail step it leaves for the log-in screen
  // and works even during a request; on later steps it calls `goBack` and is disabled while busy,
  // when `goBack` would do nothing anyway.
  return (
    <AuthPage error={reset.error} title={t('auth.login.resetPasswordLink')}>
      {step === 'done' ? (
        <ResetDone onLogIn={logIn} />
      ) : (
        <>
          <ResetSteps step={step} />
          <ErrorBox text={reset.error} />
          {step === 'email' && <EmailStep reset={reset} />}
          {step === 'code' && <CodeStep reset={reset} />}
          {step === 'password' && <PasswordStep reset={reset} />}
          <TextLink
            size="md"
            title={t(step === 'email' ? 'auth.forgotPassword.backToLogin' : 'auth.forgotPassword.back')}
            disabled={step !== 'email' && reset.busy}
            onPress={step === 'email' ? logIn : reset.goBack}
            style={styles.centred}
          />
          <HelpLink busy={reset.busy} />
        </>
      )}
    </AuthPage>
  )
}

/**
 * The steps share one hook result, and with it one form, one busy flag and one error, so values
 * typed in one step are still there in the next.
 */
interface StepProps {
  reset: ReturnType<typeof usePasswordReset>
}

/**
 * Its `sendCode` is the same one that the resend link of the code step uses.
 */
function EmailStep({ reset }: StepProps) {
  const { t } = useTranslation()
  return (
    <>
      <PageHeading title={t('auth.forgotPassword.step1Title')}>
        {t('auth.forgotPassword.step1Subtitle')}
      </PageHeading>
      <Form
        of={{ busy: reset.busy }}
        button={t('auth.forgotPassword.sendVerificationCode')}
        disabled={!reset.emailReady}
        onSubmit={reset.sendCode}
      >
        <EmailField
          label={t('auth.kyc.docEmail')}
          value={reset.form.email}
          onChangeText={(email) => reset.change({ email })}
        />
      </Form>
    </>
  )
}

/**
 * Submitting has the server check the code before a new password is asked for. The resend link
 * waits for the countdown and for any running request, since both actions share one task.
 */
function CodeStep({ reset }: StepProps) {
  const { t } = useTranslation()
  const { waitSeconds: seconds } = reset
  const label = t('auth.forgotPassword.verifyCodeLabel')
  // Only the e-mail step edits the address, so the one masked here is still the one that the code
  // was requested for.
  const sent = t('auth.forgotPassword.step2Subtitle', { email: maskEmail(reset.form.email.trim()) })
  return (
    <>
      <PageHeading title={t('auth.forgotPassword.step2Title')}>
        {renderTagged(sent, styles.sentTo)}
      </PageHeading>
      <Form
        of={{ busy: reset.busy }}
        button={t('auth.forgotPassword.verifyCode')}
        disabled={!reset.codeReady}
        onSubmit={reset.verifyCode}
      >
        <View>
          <CodeField
            large
            label={label}
            value={reset.form.code}
            onCode={(code) => reset.change({ code })}
            autoComplete="email-otp"
          />
          <Row between>
            <Body style={styles.question}>{t('auth.forgotPassword.didntReceive')}</Body>
            <TextLink
              size="md"
              title={
                seconds > 0
                  ? t('auth.forgotPassword.resendIn', { seconds })
                  : t('auth.forgotPassword.resendCode')
              }
              role="button"
              disabled={seconds > 0 || reset.busy}
              onPress={reset.sendCode}
            />
          </Row>
        </View>
      </Form>
    </>
  )
}

function PasswordStep({ reset }: StepProps) {
  const { t } = useTranslation()
  // One flag serves both password fields: the first field's toggle sets it and the second follows,
  // so they are shown or hidden together. It lives in this step, so going back and returning hides
  // them again.
  const [shown, setShown] = useState(false)
  // A problem is the last part of a text key under `auth.forgotPassword.validation`. It appears at
  // the confirmation field, whichever of the two fields caused it.
  const { form, passwordProblem: problem } = reset
  return (
    <>
      <PageHeading title={t('auth.forgotPassword.step3Title')}>
        {t('auth.forgotPassword.step3Subtitle')}
      </PageHeading>
      <Form
        of={{ busy: reset.busy }}
        button={t('auth.forgotPassword.resetPassword')}
        disabled={!reset.passwordReady}
        onSubmit={reset.resetPassword}
      >
        <View style={styles.password}>
          <PasswordField
            isNew
            label={t('auth.forgotPassword.newPasswordLabel')}
            placeholder={t('auth.forgotPassword.newPasswordPlaceholder')}
            shown={shown}
            onToggle={setShown}
            value={form.password}
            onChangeText={(password) => reset.change({ password })}
          />
          <Strength password={form.password} />
        </View>
        <PasswordField
          isNew
          label={t('auth.forgotPassword.confirmPasswordLabel')}
          placeholder={t('auth.forgotPassword.confirmPasswordPlaceholder')}
          shown={shown}
          value={form.confirmation}
          onChangeText={(confirmation) => reset.change({ confirmation })}
          error={problem && t(`auth.forgotPassword.validation.${problem}`)}
        />
      </Form>
    </>
  )
}

/**
 * Ordered from weakest to strongest, as the position is the strength less one. The length also
 * sets the number of bar segments, so a change here must match the range of `passwordStrength`.
 */
const levels = [
  { word: 'strengthWeak', color: colors.red },
  { word: 'strengthFair', color: colors.gold },
  { word: 'strengthGood', color: colors.blue },
  { word: 'strengthStrong', color: colors.green },
] as const

function Strength({ password }: { password: string }) {
  const { t } = useTranslation()
  const strength = passwordStrength(password)
  // Strength 3 picks entry 2, `strengthGood` in blue, with three of four segments filled. Strength
  // 0 looks up index -1, which is undefined, so neither bar nor label is drawn.
  const level = levels[strength - 1]
  if (!level) return null
  return (
    <>
      <SegmentBar count={levels.length} filled={strength} color={level.color} />
      <Label>
        {t('auth.forgotPassword.strengthLabel', { level: t(`auth.forgotPassword.${level.word}`) })}
      </Label>
    </>
  )
}

const styles = StyleSheet.create({
  centred: { alignSelf: 'center' },
  sentTo: { color: colors.text, fontWeight: '600' },
  question: { flex: 1, color: colors.textSecondary },
  password: { gap: spacing.sm },
})
