/*
 * Shows what the account still has to give before money leaves, chosen by the step in `su`. Two
 * steps show a card that leads to the profile page where the missing email address or
 * authenticator app is added; otherwise there are fields for the codes. What is typed goes into
 * `su`, so nothing is kept here.
 */
import { WithUser } from '#/core/session/WithUser'
import { useTranslation } from '#/core/texts/i18n'
import { AuthenticatorField, MailedCodeField, StepUpCard } from './StepUpParts'
import { stepTotpUnlocked } from './stepUpRules'
import type { OutflowStepUp } from './useOutflowStepUp'

interface OutflowStepUpFieldsProps {
  su: OutflowStepUp
  /** Begins the test ids of its fields. */
  testPrefix: string
}

/** What the exchange wants to see before money leaves. The button and the place for errors are the caller's. */
export function OutflowStepUpFields({ su, testPrefix }: OutflowStepUpFieldsProps) {
  const { t } = useTranslation()
  if (su.step === 'emailMissing')
    return (
      <StepUpCard
        text={t('wallet.withdraw.emailRequiredMsg')}
        button={t('wallet.withdraw.emailRequiredCta')}
        to="/profile/bind-email"
      />
    )
  if (su.step === 'require2fa')
    return (
      <StepUpCard
        text="Two-factor authentication (2FA) is required for this. Add an authenticator app to your account to continue."
        button="Enable 2FA"
        to="/profile/twofa"
      />
    )
  // In this step the mailed code comes first, and the authenticator field stays locked until
  // `stepTotpUnlocked` accepts it. In other steps that field stands alone and open.
  const mailed = su.step === 'emailOtp'
  return (
    <WithUser pad={12}>
      {mailed && <MailedCodeField stepUp={su} testID={`${testPrefix}-email-code`} />}
      {su.googleState === 1 && (
        <AuthenticatorField
          testID={`${testPrefix}-totp`}
          code={su.totpCode}
          onCode={su.setTotpCode}
          afterMail={mailed}
          locked={mailed && !stepTotpUnlocked(su.emailCode)}
        />
      )}
    </WithUser>
  )
}
