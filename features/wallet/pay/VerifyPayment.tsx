import { StyleSheet } from 'react-native'
import { CodeField } from '#/core/inputs/fields'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled, Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Body, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import type { Payment } from './payRules'
import type { PayForm } from './usePay'

interface VerifyPaymentProps {
  form: PayForm
  payment: Payment
  need2fa: boolean
}

/** In place of the form, until the payment has its codes. Names it: the form may have been changed since it was sent. */
export function VerifyPayment({ form, payment, need2fa }: VerifyPaymentProps) {
  const { t } = useTranslation()
  return (
    <>
      <Body style={styles.hint}>{t('pay.verifyHint')}</Body>
      <Num>
        {payment.amount} {payment.coin} → {payment.toIdentifier}
      </Num>
      <Labelled label={t('pay.otpLabel')}>
        <CodeField
          autoFocus
          spaced
          label={t('pay.otpLabel')}
          value={form.otpCode}
          onCode={form.setOtpCode}
          placeholder="6-digit code"
        />
        <TextLink
          role="button"
          title={form.mailing ? t('pay.sendingCode') : t('pay.resendCode')}
          disabled={form.mailing}
          onPress={form.sendPayOtp}
          style={styles.resend}
        />
      </Labelled>
      {need2fa && (
        <Labelled label={t('pay.twoFaLabel')}>
          <CodeField
            spaced
            label={t('pay.twoFaLabel')}
            value={form.twoFaCode}
            onCode={form.setTwoFaCode}
            placeholder="2FA code"
          />
        </Labelled>
      )}
      {form.error !== '' && <ErrorBox text={form.error} />}
      <Row style={styles.buttons}>
        <Button variant="outline" title={t('common.back')} onPress={form.goBack} style={styles.back} />
        <Button
          title={t('pay.verifyConfirm')}
          loading={form.busy}
          disabled={form.otpCode === '' || (need2fa && form.twoFaCode === '')}
          onPress={form.confirm}
          style={styles.confirm}
        />
      </Row>
    </>
  )
}

const styles = StyleSheet.create({
  hint: { lineHeight: 20 },
  resend: { alignSelf: 'flex-start' },
  buttons: { gap: spacing.md },
  back: { flex: 1 },
  confirm: { flex: 2 },
})
