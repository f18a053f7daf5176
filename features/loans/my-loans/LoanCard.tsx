/*
 * Shows one loan as a card: its health, its debt split into principal and interest, its
 * collateral, and the price at which it would be liquidated. The figures are worked out from the
 * loan record on each render, and the card holds no state and sends nothing. Its two buttons hand
 * a mode and that same record to `onOpen`, and the parent takes it from there.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtCoins, fmtExactPrice } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Divider, Row } from '#/core/ui/layout'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { liquidationPrice, type LoanOrder } from '#/features/loans/loanRecords'
import { healthOf, loanDisplayRef, type LoanChange } from './myLoanRules'

interface LoanCardProps {
  loan: LoanOrder
  onOpen: (mode: LoanChange['mode'], loan: LoanOrder) => void
}

export function LoanCard({ loan, onOpen }: LoanCardProps) {
  const { t } = useTranslation()
  const { collateralCoin, collateralAmount, debt, loanAmount, liquidationLtv, currentLtv, dueDate } = loan
  const { label, tone } = healthOf(loan)
  // A price of 0 or less means there is none to show: the figure then reads '--' in the plain
  // tone.
  const price = liquidationPrice(debt, collateralAmount, liquidationLtv)
  const id = loanDisplayRef(loan)
  const usdt = (amount: number) => `${fmtCoins(amount, 2)} USDT`
  // The label adds the loan's reference to the title, as in "Repay #CL70332", because several
  // cards in a list carry the same two titles.
  const action = (mode: LoanChange['mode'], title: string) => (
    <Button
      size="sm"
      variant="outline"
      title={title}
      label={`${title} #${id}`}
      onPress={() => onOpen(mode, loan)}
      style={styles.button}
    />
  )
  // `currentLtv` is a fraction, so 0.653 reads 65.3%. Interest is what the debt has above the loan
  // amount, held at 0 from below: 1,002.50 owed on 1,000 shows 2.50, and 400 owed on 1,000 shows 0
  // and not -600.
  return (
    <Card style={[styles.card, edges[tone]]}>
      <Row style={styles.head}>
        <CoinLogo coin={collateralCoin} size={28} />
        <View style={styles.names}>
          <Body style={styles.coin}>{collateralCoin}</Body>
          <Label>{t('loans.loanId', { id })}</Label>
        </View>
        <Pill tone={tone} text={`● ${t(label)} ${(currentLtv * 100).toFixed(1)}%`} />
      </Row>
      <View>
        <Label style={styles.capitals}>{t('earn.loans.totalDebtLabel')}</Label>
        <Num fits size={24}>
          {fmtAmount(debt, 2)} <Label>USDT</Label>
        </Num>
      </View>
      <Row style={styles.parts}>
        <Label>{`${t('earn.loans.loanAmount')}: ${usdt(loanAmount)}`}</Label>
        <Label>{`${t('earn.loans.accruedInterest')}: ${usdt(Math.max(0, debt - loanAmount))}`}</Label>
      </Row>
      <FigureRow capitals>
        <StackedFigure
          label={t('earn.loans.collateral')}
          value={fmtCoins(collateralAmount, 6)}
          coin={collateralCoin}
        />
        <StackedFigure label={t('loans.dueCol')} value={writeDay(dueDate)} />
        <StackedFigure
          atEnd
          label={t('markets.futures.liq')}
          value={price > 0 ? `$${fmtExactPrice(price)}` : '--'}
          tone={price > 0 ? 'down' : 'plain'}
        />
      </FigureRow>
      <Divider />
      <Row style={styles.buttons}>
        {action('repay', t('earn.loans.repay'))}
        {action('add', t('loans.addCollateral'))}
      </Row>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, borderWidth: 1, borderLeftWidth: 3 },
  head: { gap: spacing.md },
  names: { flex: 1, gap: 1 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  capitals: { fontSize: 10, letterSpacing: 0.5, textTransform: 'uppercase' },
  parts: { flexWrap: 'wrap', columnGap: spacing.md, rowGap: 4 },
  buttons: { gap: spacing.sm },
  button: { flex: 1, paddingHorizontal: spacing.sm },
  up: { borderColor: colors.green },
  gold: { borderColor: colors.gold },
  down: { borderColor: colors.red },
})
/**
 * Has an entry for each tone that `healthOf` can return; a new tone needs one here too, or its
 * card gets no coloured border.
 */
const edges = { up: styles.up, gold: styles.gold, down: styles.down }
