/*
 * Shows the code inputs that the current step of a withdrawal calls for, or a card leading to the
 * page where a missing email or second factor is added. Nothing is stored here: the step, both
 * codes and the setter come from `form.stepUp`, which useWithdraw creates and also reads when it
 * puts the withdrawal together.
 */
import { WithUser } from '#/core/session/WithUser'
import { AuthenticatorField, MailedCodeField, StepUpCard } from '#/core/step-up/StepUpParts'
import { stepTotpUnlocked } from '#/core/step-up/stepUpRules'
import { useTranslation } from '#/core/texts/i18n'
import { Label } from '#/core/ui/text'
import type { WithdrawForm } from './useWithdraw'

/** Asks for the codes that the withdrawal needs, or leads to where a missing factor is set up. */
export function WithdrawCodes({ form }: { form: WithdrawForm }) {
  const { t } = useTranslation()
  const { step, googleState, emailCode, totpCode, setTotpCode } = form.stepUp
  const mailed = step === 'emailOtp'
  // Doesn't depend on `step`: with `googleState` 1 the authenticator field is there from the
  // start. useWithdraw makes the same test to choose between sending `totpCode` and an empty
  // string.
  const asksAuthenticator = googleState === 1
  // Counts only once a code has been mailed: before that, `mailed && !unlocked` is false and the
  // authenticator field stays open even though the email code is empty.
  const unlocked = stepTotpUnlocked(emailCode)
  return (
    <WithUser pad={12}>
      {mailed && <MailedCodeField stepUp={form.stepUp} />}
      {asksAuthenticator && (
        <AuthenticatorField
          code={totpCode}
          onCode={setTotpCode}
          afterMail={mailed}
          locked={mailed && !unlocked}
          testID="withdraw-step-totp"
        />
      )}
      {mailed && asksAuthenticator && (
        <Label>
          {unlocked ? t('wallet.withdraw.emailOtpTotpHint') : t('wallet.withdraw.emailOtpTotpLocked')}
        </Label>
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
    </WithUser>
  )
}
