/*
 * Lays out the details of a bank transfer as rows of label and value. Values that the user has to
 * enter elsewhere, such as the account number and the reference, get a row that copies them on a
 * press; the others get a plain row. The block takes details already read into texts, where an
 * empty text means that there is nothing to show. The two kinds of row are exported for other
 * views of an order.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { unbroken } from '#/core/format/text'
import { IconCopy } from '#/core/icons/icons'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { useCopied } from '#/core/ui/useCopied'
import type { BankDetails } from './buyQueries'

interface DetailRowProps {
  label: string
  /** A text, or an element that shows it. */
  value: ReactNode
}

/**
 * A string is wrapped in a text that takes up to two lines. Anything else is rendered as given, so
 * an element has to bring its own text style and alignment.
 */
export const DetailRow = ({ label, value }: DetailRowProps) => (
  <Row between style={styles.row}>
    <Label style={styles.label}>{label}</Label>
    {typeof value === 'string' ? (
      <Body numberOfLines={2} style={styles.value}>
        {value}
      </Body>
    ) : (
      value
    )}
  </Row>
)

/** A value to copy into another app, such as that of the user's bank. */
export function CopyRow({ label, value, gold = false }: { label: string; value: string; gold?: boolean }) {
  const { t } = useTranslation()
  // Each row calls this hook for itself, and its result turns the icon green and adds the word
  // after a copy. The value is shown as it was passed in; just the copied text goes through
  // unbroken.
  const { copied, copy } = useCopied()
  return (
    <Row between style={styles.row}>
      <Label style={styles.label}>{label}</Label>
      <Pressable
        role="button"
        aria-label={ofSubject(t('common.copy'), `${label}: ${value}`, t)}
        hitSlop={2}
        // A bank's field may cut off the end of a number that comes in groups.
        onPress={() => copy(unbroken(value))}
        style={fades(styles.copy)}
      >
        <Num style={[styles.copied, gold && styles.gold]}>{value}</Num>
        <IconCopy size={16} color={copied ? colors.green : colors.textSecondary} />
        {copied && <Label style={styles.mark}>{t('wallet.fiatDeposit.copied')}</Label>}
      </Pressable>
    </Row>
  )
}

/** Where to transfer the money to, and with which reference. */
export function BankDetailsBlock({ details, orderNo }: { details: BankDetails; orderNo: string }) {
  const { t } = useTranslation()
  // Every field is tested against the empty text, so a bank without a branch, say, leaves no label
  // with a blank beside it. The order number serves as the transfer's reference and is shown in
  // gold to stand out.
  const { bankName, accountHolder, accountNumber, routingNumber, branch, note } = details
  const name = (key: TextIn<'wallet.fiatDeposit'>) => t(`wallet.fiatDeposit.${key}`)
  return (
    <View style={styles.block}>
      <Label style={styles.instruction}>{name('bankTransferInstruction')}</Label>
      {bankName !== '' && <DetailRow label={name('bankName')} value={bankName} />}
      {accountHolder !== '' && <DetailRow label={name('accountHolder')} value={accountHolder} />}
      {accountNumber !== '' && <CopyRow label={name('accountNumber')} value={accountNumber} />}
      {routingNumber !== '' && <CopyRow label={name('routingSwift')} value={routingNumber} />}
      {branch !== '' && <DetailRow label={name('branch')} value={branch} />}
      {orderNo !== '' && <CopyRow gold label={name('referenceLabel')} value={orderNo} />}
      {note !== '' && <Label style={[styles.instruction, styles.gold]}>{note}</Label>}
    </View>
  )
}

/**
 * Shrinking is weighted by width: if a label and a value are each 200 wide and 110 too wide
 * together, the label gives up 100 and the value 10. The label stops at its minimum of 60.
 */
const styles = StyleSheet.create({
  row: { gap: spacing.md, minHeight: 36 },
  // The label shrinks first: a number is read more easily in one piece.
  label: { flexShrink: 10, minWidth: 60 },
  value: { flexShrink: 1, textAlign: 'right' },
  copy: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    flexShrink: 1,
    gap: 6,
    minHeight: 36,
  },
  copied: { flexShrink: 1, textAlign: 'right' },
  gold: { color: colors.gold },
  mark: { color: colors.green },
  block: { gap: 2, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  instruction: { lineHeight: 18, marginVertical: spacing.xs },
})
