/*
 * Shows the figures of one stock and lets the user switch to another. The parent owns the choice:
 * a stock picked in the modal goes up through `onChoose`, and the figures follow once the parent
 * passes its code back down. Only whether the picker is open is kept here.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { fmtAmount, fmtKnownPrice, fmtPct, pnlTone } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Label, Num, Pill, Title } from '#/core/ui/text'
import { useStockMarket } from '#/features/stocks/stockQueries'
import type { StockListItem } from '#/features/stocks/stockRecords'
import { StockPickerModal } from './StockPickerModal'

interface StockHeaderProps {
  code: string
  onChoose: (stock: StockListItem) => void
}

/** The chosen stock with its price, and the day's high, low and volume. */
export function StockHeader({ code, onChoose }: StockHeaderProps) {
  const { t } = useTranslation()
  const [picking, setPicking] = useState(false)
  // Volume comes from the stock's row in the list alone, while the other figures prefer its own
  // quote. One can be missing without the other, so price and volume are each tested below.
  const { price, change, high, low, volume } = useStockMarket(code)
  // At a price of 0 the change means nothing, so the tone is plain and the pill shows dashes
  // instead of a percentage.
  const tone = (price > 0 && pnlTone(change)) || 'plain'
  return (
    <>
      <Row between style={styles.header}>
        <Pressable
          role="button"
          aria-label={`${t('stocks.select')}: ${code}`}
          onPress={() => setPicking(true)}
          style={fades(styles.choice)}
        >
          <Title style={styles.code}>{code}</Title>
          <Label>▾</Label>
        </Pressable>
        <Row style={styles.price}>
          <Num size={18} tone={tone}>
            {fmtKnownPrice(price)}
          </Num>
          <Pill tone={tone} text={price > 0 ? fmtPct(change) : '--'} style={styles.pill} />
        </Row>
      </Row>
      <FigureRow>
        <StackedFigure label={t('stocks.high')} value={fmtKnownPrice(high)} />
        <StackedFigure label={t('stocks.low')} value={fmtKnownPrice(low)} />
        <StackedFigure
          atEnd
          label={t('markets.futures.sheets.volume')}
          value={volume > 0 ? fmtAmount(volume, 0) : '--'}
        />
      </FigureRow>
      <StockPickerModal
        visible={picking}
        onClose={() => setPicking(false)}
        onSelect={(stock) => {
          // The modal only reports the choice. Its `visible` follows `picking`, so without the
          // next step it would stay open.
          onChoose(stock)
          setPicking(false)
        }}
      />
    </>
  )
}

/**
 * The header may wrap, so a wide price moves below the code instead of squeezing it.
 */
const styles = StyleSheet.create({
  header: { flexWrap: 'wrap', columnGap: spacing.md },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 44,
    paddingEnd: spacing.md,
  },
  code: { fontSize: 20, color: colors.text },
  price: { gap: spacing.sm },
  pill: { alignSelf: 'center' },
})
