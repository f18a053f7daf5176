/*
 * Presents one dual product on offer: its coins and yield, the time left to subscribe, the terms,
 * the current price and how much is sold. The clock drives two parts separately, the state that
 * decides the button and the countdown, so both can change while the product stays the same. The
 * price comes from its own query in CurrentPrice, which keeps price updates away from the rest of
 * the card. Subscribing itself is left to the caller, who receives the whole product.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, percentOfWhole } from '#/core/format/numbers'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { ProgressBar } from '#/core/ui/ProgressBar'
import { Body, Label, Num } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { CoinPair, DirectionPill, DualFigure } from './DualParts'
import { useDualPrice } from './dualQueries'
import type { DualProduct } from './dualRecords'
import { countdownText, distance, stateOf } from './dualRules'

interface DualProductCardProps {
  product: DualProduct
  onSubscribe: (product: DualProduct) => void
}

/**
 * One text for each state that stateOf can return. Because satisfies keeps the exact keys, a state
 * without a text here fails the type check where the button looks it up.
 */
const buttonTexts = {
  soldOut: 'dual.soldOut',
  ended: 'dual.ended',
  notOpenYet: 'dual.notOpenYet',
  open: 'dual.subscribeNow',
} satisfies Record<string, TextKey>

export function DualProductCard({ product, onSubscribe }: DualProductCardProps) {
  const { t } = useTranslation()
  const { name, investCoin, altCoin, apy, strike, tenorDays, minAmount, soldCurrent, soldCap } = product
  const state = useClock((now) => stateOf(product, now))
  // Products without a name are called by their coins, such as BTC/USDT. The title is also added
  // to the button's label, since the same words stand on the button of every open product.
  const title = name || `${investCoin}/${altCoin}`
  const action = t(buttonTexts[state])
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <CoinPair investCoin={investCoin} altCoin={altCoin} size={28} />
        <View style={styles.names}>
          <Body numberOfLines={2} style={styles.name}>
            {title}
          </Body>
          <Label>{`${investCoin} → ${altCoin}`}</Label>
        </View>
        <DirectionPill sellsHigh={product.sellsHigh} />
      </Row>
      <Row between style={styles.yield}>
        <View>
          <Label>{t('dual.apy')}</Label>
          <Num tone="up" size={24}>{`${fmtAmount(apy * 100)}%`}</Num>
        </View>
        <View style={styles.end}>
          <Label>{t('dual.windowEndsIn')}</Label>
          <Countdown until={product.closesAt} />
        </View>
      </Row>
      <Row style={styles.figures}>
        <DualFigure label={t('dual.strike')} value={fmtAmount(strike)} />
        <DualFigure label={t('dual.tenor')} value={t('dual.tenorDays', { days: tenorDays })} />
        <DualFigure label={t('dual.minAmount')} value={`${fmtAmount(minAmount)} ${investCoin}`} />
      </Row>
      <CurrentPrice product={product} />
      <View style={styles.sold}>
        <Row between>
          <Label>{t('dual.sold')}</Label>
          <Num size={12} tone="muted">
            {bothInReadingOrder(fmtAmount(soldCurrent), `${fmtAmount(soldCap)} ${investCoin}`)}
          </Num>
        </Row>
        <ProgressBar percent={percentOfWhole(soldCurrent, soldCap)} />
      </View>
      <Button
        size="sm"
        title={action}
        label={`${action}: ${title}`}
        disabled={state !== 'open'}
        onPress={() => onSubscribe(product)}
      />
    </Card>
  )
}

/**
 * Handles three cases: a product with no closing time shows a dash, a running window shows the
 * time left, and an empty text from countdownText is replaced by the word for ended.
 */
function Countdown({ until }: { until: number | undefined }) {
  const { t } = useTranslation()
  const left = useClock((now) => (until === undefined ? '—' : countdownText(until, now, t)))
  return <Num>{left || t('dual.ended')}</Num>
}

/**
 * Has two levels of missing data. Without a price the row says that it is unavailable, and with a
 * price but no distance it shows the price alone. The distance is coloured by whether isAbove is
 * set.
 */
function CurrentPrice({ product }: { product: DualProduct }) {
  const { t } = useTranslation()
  const price = useDualPrice(product)
  const away = distance(product, price)
  // Names the coin whose price matters, whichever side it is on. A product that sells high takes
  // that coin in, so it is investCoin; one that buys low with USDT for BTC has it as altCoin, so
  // BTC is named.
  const coin = product.sellsHigh ? product.investCoin : product.altCoin
  return (
    <Row between style={styles.price}>
      <Label>{t('dual.currentPriceOf', { coin })}</Label>
      {price === undefined ? (
        <Label>{t('dual.priceUnavailable')}</Label>
      ) : (
        <View style={styles.end}>
          <Num size={13}>{`${fmtAmount(price)} USDT`}</Num>
          {away && (
            <Num size={12} tone={away.isAbove ? 'up' : 'down'}>
              {`${away.amount} (${away.percent})`}
            </Num>
          )}
        </View>
      )}
    </Row>
  )
}

/**
 * Yield and countdown are aligned at the bottom because their numbers differ in size.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  names: { flex: 1, gap: 2 },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  yield: { alignItems: 'flex-end' },
  end: { alignItems: 'flex-end', gap: 2 },
  figures: { alignItems: 'flex-start', gap: spacing.sm },
  price: { gap: spacing.sm, alignItems: 'flex-start' },
  sold: { gap: 6 },
})
