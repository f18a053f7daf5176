import { useTranslation } from '#/core/texts/i18n'
import { Label } from '#/core/ui/text'
import { AuthenticatorField, MailedCodeField, StepUpCard } from '#/features/wallet/step-up/StepUpParts'
import { stepTotpUnlocked } from '#/features/wallet/step-up/stepUpRules'
import type { WithdrawForm } from './useWithdraw'

/** What the exchange wants to see before it lets the coins go. */
export function WithdrawCodes({ form }: { form: WithdrawForm }) {
  const { t } = useTranslation()
  const { emailOtpStep, emailMissing, require2fa, twoFaEnabled, mailed } = form
  const unlocked = stepTotpUnlocked(mailed.code)
  const authenticator = { code: form.totpCode, onCode: form.setTotpCode }
  return (
    <>
      {twoFaEnabled && !emailOtpStep && (
        <AuthenticatorField {...authenticator} afterMail={false} locked={false} />
      )}
      {emailMissing && (
        <StepUpCard
          text={t('wallet.withdraw.emailRequiredMsg')}
          button={t('wallet.withdraw.emailRequiredCta')}
          to="/profile/bind-email"
        />
      )}
      {require2fa && (
        <StepUpCard
          text={t('wallet.withdraw.require2faMsg')}
          button={t('nav.activation.enable2fa')}
          to="/profile/security"
        />
      )}
      {emailOtpStep && !emailMissing && (
        <>
          <MailedCodeField
            code={mailed.code}
            onCode={mailed.setCode}
            sending={mailed.sending}
            seconds={mailed.seconds}
            onSend={form.sendWithdrawOtp}
          />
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
    </>
  )
}
