import { WithUser } from '#/core/session/WithUser'
import { AuthenticatorField, MailedCodeField, StepUpCard } from '#/core/step-up/StepUpParts'
import { stepTotpUnlocked } from '#/core/step-up/stepUpRules'
import { useTranslation } from '#/core/texts/i18n'
import { Label } from '#/core/ui/text'
import type { WithdrawForm } from './useWithdraw'

/** What the exchange wants to see before it lets the coins go. */
export function WithdrawCodes({ form }: { form: WithdrawForm }) {
  const { t } = useTranslation()
  const { step, googleState, emailCode, totpCode, setTotpCode } = form.stepUp
  const twoFaEnabled = googleState === 1
  const unlocked = stepTotpUnlocked(emailCode)
  const authenticator = { code: totpCode, onCode: setTotpCode }
  return (
    <WithUser pad={12}>
      {twoFaEnabled && step !== 'emailOtp' && (
        <AuthenticatorField {...authenticator} afterMail={false} locked={false} />
      )}
      {step === 'emailMissing' && (
        <StepUpCard
          text={t('wallet.withdraw.emailRequiredMsg')}
          button={t('wallet.withdraw.emailRequiredCta')}
          to="/profile/bind-email"
        />
      )}
      {step === 'require2fa' && (
        <StepUpCard
          text={t('wallet.withdraw.require2faMsg')}
          button={t('nav.activation.enable2fa')}
          to="/profile/security"
        />
      )}
      {step === 'emailOtp' && (
        <>
          <MailedCodeField stepUp={form.stepUp} />
          {twoFaEnabled && (
            <>
              <AuthenticatorField
                {...authenticator}
                afterMail
                locked={!unlocked}
                testID="withdraw-step-totp"
              />
              <Label>
                {unlocked ? t('wallet.withdraw.emailOtpTotpHint') : t('wallet.withdraw.emailOtpTotpLocked')}
              </Label>
            </>
          )}
        </>
      )}
    </WithUser>
  )
}
