/*
 * Shows one loan offer: the coin that is pledged for USDT, the terms, and below them either a
 * button or the borrow form. The parent owns the open state, and `onToggle` serves both
 * directions, as the button's press and as the form's `onClose`. The form is mounted only while
 * the card is open, so its component state ends when the card shuts.
 */
import type { Big } from 'big.js'
import { StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { IconChevronRight } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import type { LoanConfig } from '#/features/loans/loanRecords'
import { BorrowForm } from './BorrowForm'

interface ConfigCardProps {
  config: LoanConfig
  /** The spot wallet's balance of the coin, once that is known. */
  available: Big | undefined
  isOpen: boolean
  onToggle: () => void
}

export function ConfigCard({ config, available, isOpen, onToggle }: ConfigCardProps) {
  const { t } = useTranslation()
  const { coinName: coin, initialLtv, interestRateDaily, liquidationLtv } = config
  // Takes a share and gives a whole percent. Rounding also hides what floating point leaves
  // behind: 0.57 * 100 comes out just under 57 and still shows as 57%. The daily rate doesn't go
  // through here, as it would mostly vanish: 0.0005 is shown as 0.050%.
  const whole = (level: number) => `${Math.round(level * 100)}%`
  return (
    <Card style={[styles.card, isOpen && styles.open]}>
      <Row style={styles.head}>
        <CoinLogo coin={coin} size={36} />
        <IconChevronRight size={14} color={colors.textMuted} />
        <CoinLogo coin="USDT" size={36} />
        <View style={styles.names}>
          <Body style={styles.coin}>{`${coin} → USDT`}</Body>
          <Label>{t('loans.borrowAgainst', { coin })}</Label>
        </View>
      </Row>
      <Row style={styles.strip}>
        <Cell label={t('earn.loans.ltv')} value={whole(initialLtv)} color={colors.gold} />
        <Cell label={t('loans.dailyRate')} value={`${(interestRateDaily * 100).toFixed(3)}%`} />
        <Cell label={t('loans.liquidationLtv')} value={whole(liquidationLtv)} color={colors.red} />
        <Cell label={t('common.available')} value={fmtSpendable(available, 4)} />
      </Row>
      {isOpen ? (
        <BorrowForm config={config} available={available} onClose={onToggle} />
      ) : (
        <Button
          size="sm"
          title={t('earn.loans.borrow')}
          label={t('loans.borrowAgainst', { coin })}
          onPress={onToggle}
          style={styles.borrow}
        />
      )}
    </Card>
  )
}

/**
 * Without a `color` the value has the normal text colour, as the daily rate and the balance do.
 */
function Cell({ label, value, color = colors.text }: { label: string; value: string; color?: string }) {
  return (
    <View style={styles.cell}>
      <Label fits style={styles.label}>
        {label}
      </Label>
      <Num fits size={13} style={{ color }}>
        {value}
      </Num>
    </View>
  )
}

/**
 * The cells of the strip start from the width of their content and share out what is left, so a
 * longer value gets more room than four equal columns would give it. `flex-end` keeps the values
 * level when one label is taller than the others.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  open: { borderWidth: 1, borderColor: colors.brand },
  head: { gap: spacing.sm },
  names: { flex: 1, gap: 1, marginLeft: spacing.xs },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  strip: {
    alignItems: 'flex-end',
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  cell: { flexGrow: 1, flexShrink: 1, gap: 3 },
  label: { fontSize: 10, textTransform: 'uppercase' },
  borrow: { alignSelf: 'flex-end' },
})
