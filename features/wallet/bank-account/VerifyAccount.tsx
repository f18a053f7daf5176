import { StyleSheet } from 'react-native'
import { CodeField } from '#/core/inputs/fields'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Divider, Row } from '#/core/ui/layout'
import { Body, Label, Title } from '#/core/ui/text'
import type { Verification } from './bankcardQueries'
import type { BankAccount } from './useBankAccount'

/** Asks for the codes that are needed to save the payout account. */
export function VerifyAccount({ bank, verification }: { bank: BankAccount; verification: Verification }) {
  const { t } = useTranslation()
  const { seconds, sendingCode, saving } = bank
  const { emailSent, need2fa } = verification
  return (
    <>
      <Divider />
      <Title style={styles.title}>{t('account.bankCards.verifyTitle')}</Title>
      <Body style={styles.hint}>
        {t(emailSent ? 'account.bankCards.verifyHint' : 'account.bankCards.stepUpRequired')}
      </Body>
      {emailSent && (
        <SentCodeField
          label={t('account.bankCards.emailCodeLabel')}
          code={bank.emailCode}
          onCode={bank.setEmailCode}
          send={{
            title: sendingCode
              ? t('account.bankCards.sendingCode')
              : seconds > 0
                ? t('account.bankCards.resendIn', { s: seconds })
                : t('account.bankCards.resendCode'),
            disabled: sendingCode || seconds > 0,
            onPress: bank.resendCode,
          }}
        />
      )}
      {need2fa && (
        <CodeField label={t('account.bankCards.totpLabel')} value={bank.totpCode} onCode={bank.setTotpCode} />
      )}
      <Label style={styles.notice}>{t('account.bankCards.coolingNotice')}</Label>
      <Row style={styles.buttons}>
        <Button
          variant="outline"
          title={t('common.cancel')}
          disabled={bank.isSending}
          onPress={bank.cancelVerification}
          style={styles.cancel}
        />
        <Button
          title={t('account.bankCards.verifyAndSave')}
          loading={saving}
          disabled={!bank.canVerify}
          onPress={bank.verifyAndSave}
          style={styles.save}
        />
      </Row>
    </>
  )
}

const styles = StyleSheet.create({
  title: { fontSize: 15 },
  hint: { lineHeight: 20 },
  notice: { color: colors.textMuted, lineHeight: 17 },
  buttons: { gap: spacing.md },
  cancel: { flex: 1 },
  save: { flex: 2 },
})
