import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Num, Pill, type NumTone } from '#/core/ui/text'
import { useForexMarkets } from '#/features/forex/forexQueries'
import { fmtFx, fmtProfit } from '#/features/forex/forexRules'

/** Writes prices with the decimals of the row's own instrument. */
export function usePriceText(symbol: string): (price: number | undefined) => string {
  const digits = useForexMarkets()?.find((market) => market.symbol === symbol)?.digits
  return (price) => fmtFx(price, digits)
}

interface TradeHeadProps {
  side: string
  symbol: string
  profit: number
  children: ReactNode
}

export function TradeHead({ side, symbol, profit, children }: TradeHeadProps) {
  const isBuy = side === 'BUY'
  const { text, sign } = fmtProfit(profit)
  const tones: NumTone[] = ['down', 'muted', 'up']
  return (
    <Row style={styles.head}>
      <Pill tone={isBuy ? 'up' : 'down'} text={isBuy ? 'BUY' : 'SELL'} />
      <Body style={styles.symbol}>{symbol}</Body>
      {children}
      <Num size={15} tone={tones[sign + 1]!} style={styles.profit}>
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
