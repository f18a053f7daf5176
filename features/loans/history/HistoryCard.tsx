/*
 * Draws one loan of the history as a card that can be pressed. The loan's status decides the
 * layout: a closed loan shows its original sum and gets a second row with interest and total debt,
 * any other shows its debt and has no second row. The figures of a closed loan go through the
 * display functions of `historyRules`, because its plain fields may be 0.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Body, Label, Pill } from '#/core/ui/text'
import { isClosedLoan, type LoanOrder } from '#/features/loans/loanRecords'
import {
  displayAccruedInterest,
  displayCollateralAmount,
  displayLoanAmount,
  displayTotalDebt,
  statusPill,
} from './historyRules'

interface HistoryCardProps {
  loan: LoanOrder
  /** Shows what happened to the loan. */
  onPress: () => void
}

export function HistoryCard({ loan, onPress }: HistoryCardProps) {
  const { t } = useTranslation()
  // For loans read by `readHistoryPage`, `debt` is the loan plus its interest: 300 with 2 of
  // interest gives 302.
  const { id, collateralCoin, status, createdAt, debt } = loan
  // Closed means repaid, liquidated or rejected. A pending loan or one with an unknown status
  // counts as not closed, so it takes the short layout.
  const isClosed = isClosedLoan(loan)
  return (
    <PressableRow role="button" onPress={onPress}>
      <Card style={styles.card}>
        <Row style={styles.head}>
          <CoinLogo coin={collateralCoin} size={26} />
          <View style={styles.names}>
            <Body style={styles.coin}>{collateralCoin}</Body>
            <Label>{t('loans.loanId', { id })}</Label>
          </View>
          <Pill {...statusPill(status, t)} />
        </Row>
        <FigureRow capitals>
          {isClosed ? (
            <StackedFigure
              label={t('loans.originalLoanAmount')}
              value={fmtAmount(displayLoanAmount(loan), 2)}
            />
          ) : (
            <StackedFigure label={t('loans.borrowedCol')} value={fmtAmount(debt, 2)} />
          )}
          <StackedFigure
            label={t('earn.loans.collateral')}
            value={fmtAmount(displayCollateralAmount(loan), 6)}
            coin={collateralCoin}
          />
          <StackedFigure atEnd label={t('loans.openedCol')} value={writeDay(createdAt)} />
        </FigureRow>
        {isClosed && (
          <FigureRow capitals>
            <StackedFigure
              label={t('earn.loans.accruedInterest')}
              value={fmtCoins(displayAccruedInterest(loan), 2)}
              tone="gold"
            />
            <StackedFigure
              atEnd
              label={t('earn.loans.totalDebt')}
              value={fmtAmount(displayTotalDebt(loan), 2)}
            />
          </FigureRow>
        )}
      </Card>
    </PressableRow>
  )
}

/**
 * `flex: 1` gives the names the room that the logo and the pill leave in the head.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  names: { flex: 1, gap: 1 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
})
