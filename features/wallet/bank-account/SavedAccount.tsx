import { StyleSheet, View } from 'react-native'
import { readText, type ServerRecord } from '#/core/answers/readAnswer'
import { IconInfo, IconWallet } from '#/core/icons/icons'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Disc, Divider, Labelled, Row } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import { maskNumber } from './bankcardRules'

export function SavedAccount({ account, onEdit }: { account: ServerRecord; onEdit: () => void }) {
  const { t } = useTranslation()
  const text = (name: string) => readText(account[name])
  const row = (key: TextIn<'account.bankCards'>, value: string) => ({
    label: t(`account.bankCards.${key}`),
    value,
  })
  return (
    <View style={styles.account}>
      <Row style={styles.head}>
        <Disc size={40}>
          <IconWallet size={20} color={colors.green} />
        </Disc>
        <View style={styles.bank}>
          <Row style={styles.name}>
            <Body numberOfLines={1} style={styles.bankName}>
              {text('bankName')}
            </Body>
            <Pill tone="up" text={t('account.bankCards.primaryAccount')} style={styles.badge} />
          </Row>
          <Label>{text('country') || t('account.bankCards.bankAccountDefault')}</Label>
        </View>
      </Row>
      <Divider />
      <LabelValueTable
        rows={[
          row('accountNumber', maskNumber(text('bankAccount'))),
          row('accountHolder', text('realName')),
          ...[
            row('swiftCode', text('swift')),
            row('iban', maskNumber(text('iban'))),
            row('routingCode', text('routingNumber')),
          ].filter(({ value }) => value !== ''),
        ]}
      />
      {text('address') !== '' && (
        <Labelled label={t('account.bankCards.bankAddress')}>
          <Body>{text('address')}</Body>
        </Labelled>
      )}
      <Button variant="outline" title={t('account.bankCards.editAccount')} onPress={onEdit} />
      <Row style={styles.notice}>
        <IconInfo size={15} color={colors.textSecondary} />
        <Label style={styles.noticeText}>{t('account.bankCards.singleAccountNotice')}</Label>
      </Row>
    </View>
  )
}

const styles = StyleSheet.create({
  account: { gap: spacing.lg },
  head: { gap: spacing.md },
  bank: { flex: 1, minWidth: 0, gap: 2 },
  name: { gap: spacing.sm },
  bankName: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 16 },
  badge: { alignSelf: 'center' },
  notice: { alignItems: 'flex-start', gap: spacing.sm },
  noticeText: { flex: 1, lineHeight: 18 },
})
