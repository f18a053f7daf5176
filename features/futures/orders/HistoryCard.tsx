import { StyleSheet } from 'react-native'
import { fmtAmount, fmtExactPrice, fmtSignedPnl } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { Cell, DirectionBadge, MarginModeBadge } from '#/features/futures/positions/CardParts'
import { isCoinM } from '#/features/futures/positions/positionFigures'
import { futuresHistoryStatusInfo } from '#/features/futures/rules/orderHistory'
import type { HistoryEntry } from './historyRules'

export function HistoryCard({ entry }: { entry: HistoryEntry }) {
  const { t } = useTranslation()
  const coinM = isCoinM(entry)
  const profit = fmtSignedPnl(entry.profit, coinM ? 8 : 2, {
    suffix: coinM && entry.settleCoin ? ` ${entry.settleCoin}` : '',
  })
  const status = futuresHistoryStatusInfo(entry.status, t, colors)
  return (
    <Card style={styles.card}>
      <Row between style={styles.wraps}>
        <Row style={styles.gap}>
          <CoinLogo coin={entry.coin} size={20} />
          <Body style={styles.name}>{entry.pair}</Body>
        </Row>
        <Row style={[styles.gap, styles.end]}>
          <Label style={[styles.status, { color: status.color }]}>{status.text}</Label>
          <Num tone={entry.profit >= 0 ? 'up' : 'down'}>{profit.text}</Num>
        </Row>
      </Row>
      <Row between style={styles.wraps}>
        <Row style={styles.gap}>
          <DirectionBadge direction={entry.direction} />
          <Pill text={`${entry.leverage}X`} />
          <MarginModeBadge isolated={entry.isolated} />
        </Row>
        {entry.date !== '' && <Label style={styles.end}>{entry.date}</Label>}
      </Row>
      <Row style={styles.grid}>
        <Cell label={t('trading.common.openPrice')} topic="open_price">
          {fmtExactPrice(entry.openPrice)}
        </Cell>
        <Cell label={t('trading.common.closePrice')} topic="close_price">
          {fmtExactPrice(entry.closePrice)}
        </Cell>
        <Cell last label={t('trading.orderForm.amount')} topic="size">
          {fmtAmount(entry.amount)}
        </Cell>
      </Row>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.md },
  wraps: { flexWrap: 'wrap', rowGap: spacing.xs },
  gap: { gap: spacing.sm },
  end: { marginLeft: 'auto' },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  status: { fontFamily: type.displayMedium },
  grid: { alignItems: 'flex-start', gap: spacing.sm },
})
