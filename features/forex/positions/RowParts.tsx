/*
 * Draws the top line that open and closed trades share: side, symbol, whatever the caller puts
 * between, and the profit at the far end.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Num, Pill } from '#/core/ui/text'
import { fmtProfit } from '#/features/forex/forexRules'
import { sideText } from '#/features/forex/forexWords'

interface TradeHeadProps {
  side: string
  symbol: string
  profit: number | undefined
  children: ReactNode
}

/**
 * Any side other than "BUY" gets the down colour, and an empty one is worded as "SELL" to agree
 * with it.
 */
export function TradeHead({ side, symbol, profit, children }: TradeHeadProps) {
  const { t } = useTranslation()
  // Text and sign come from one call, so the colour follows the same reading of the profit as the
  // words. Without a tone for that sign, the figure is muted.
  const { text, sign } = fmtProfit(profit)
  return (
    <Row style={styles.head}>
      <Pill tone={side === 'BUY' ? 'up' : 'down'} text={sideText(side || 'SELL', t)} />
      <Body style={styles.symbol}>{symbol}</Body>
      {children}
      <Num size={15} tone={pnlTone(sign) ?? 'muted'} style={styles.profit}>
        {text}
      </Num>
    </Row>
  )
}

const styles = StyleSheet.create({
  head: { flexWrap: 'wrap', gap: spacing.sm },
  symbol: { fontFamily: type.sansBold, fontSize: 15 },
  profit: { marginStart: 'auto' },
})
