import { StyleSheet } from 'react-native'
import { CodeField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { useTranslation } from '#/core/texts/i18n'
import { Body, Num } from '#/core/ui/text'
import type { Payment } from './payRules'
import type { PayForm } from './usePay'

interface VerifyPaymentProps {
  form: PayForm
  payment: Payment
}

/** Replaces the form while codes are asked for. Names the payment, since the form may have been changed meanwhile. */
export function VerifyPayment({ form, payment }: VerifyPaymentProps) {
  const { t } = useTranslation()
  const { stepUp } = form
  const need2fa = stepUp.step === 'bothCodes'
  return (
    <Form
      of={{ busy: form.busy, problem: form.problem }}
      button={t('pay.verifyConfirm')}
      disabled={stepUp.emailCode === '' || (need2fa && stepUp.totpCode === '')}
      onSubmit={form.confirm}
      cancel={t('common.back')}
      onCancel={form.goBack}
    >
      <Body style={styles.hint}>{t('pay.verifyHint')}</Body>
      <Num>
        {payment.amount} {payment.coin} → {payment.toIdentifier}
      </Num>
      <SentCodeField
        resends
        label={t('pay.otpLabel')}
        code={stepUp.emailCode}
        onCode={stepUp.setEmailCode}
        field={{ autoFocus: true, placeholder: '6-digit code' }}
        send={{
          title: stepUp.sending ? t('pay.sendingCode') : t('pay.resendCode'),
          disabled: stepUp.sending,
          onPress: () => void stepUp.sendCode(),
        }}
      />
      {need2fa && (
        <CodeField
          label={t('pay.twoFaLabel')}
          value={stepUp.totpCode}
          onCode={stepUp.setTotpCode}
          placeholder="2FA code"
        />
      )}
    </Form>
  )
}

const styles = StyleSheet.create({ hint: { lineHeight: 20 } })
