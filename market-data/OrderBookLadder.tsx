import { memo, useState } from 'react'
import { Pressable, StyleSheet, Text, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, type } from '#/core/theme/theme'
import {
  buyShare,
  fmtLadderPriceCompact,
  fmtLevelAmount,
  groupingOf,
  groupLevels,
  type BookSide,
  type DepthLevel,
  type OrderBook,
} from './orderBook'
import { usePair } from './spotPrices'
import { useOrderBook } from './useOrderBook'

interface DepthLadderProps {
  /** BTC/USDT, or BTCUSDT. */
  symbol: string
  baseCoin?: string
  quoteCoin?: string
  markPrice?: number
  onPriceTap?: (price: number) => void
  /** Rows a side while both are shown. */
  levels?: number
  /** Shows the market's book whatever the pair's settings say. */
  forceExternal?: boolean
  /** Says above the prices that they are the market's. */
  referenceLabel?: boolean
  showRatioBar?: boolean
  showControls?: boolean
  /** A book of the caller's own; null while it has none. */
  externalDepth?: OrderBook | null
  externalTicker?: { close?: number; chg?: number } | null
}
type SideMode = 'both' | BookSide

/** The order book beside an order form. A tap on a price hands it over. */
export function DepthLadder(props: DepthLadderProps) {
  const [mode, setMode] = useState<SideMode>('both')
  // Another pair begins afresh: its own price grid, no level left of the last one.
  return <Ladder key={props.symbol} {...props} mode={mode} onMode={setMode} />
}

function Ladder({
  symbol,
  baseCoin = symbol.includes('/') ? symbol.split('/')[0] : symbol.replace('USDT', ''),
  quoteCoin = symbol.includes('/') ? symbol.split('/')[1] : 'USDT',
  markPrice = 0,
  onPriceTap,
  levels = 8,
  forceExternal = false,
  referenceLabel,
  showRatioBar,
  showControls,
  externalDepth,
  externalTicker,
  mode,
  onMode,
}: DepthLadderProps & { mode: SideMode; onMode: (mode: SideMode) => void }) {
  const { t } = useTranslation()
  const { source, book } = useOrderBook(symbol, externalDepth, forceExternal)
  const listedPrice = usePair(symbol, (pair) => pair.close)
  const listedChange = usePair(symbol, (pair) => pair.chg)
  const lastPrice = externalTicker?.close ?? listedPrice ?? 0
  const change = externalTicker?.chg ?? listedChange ?? 0

  // The grid is fixed by the first price seen: steps that follow the price would regroup the book under the finger.
  const [anchor, setAnchor] = useState(0)
  const reference = lastPrice > 0 ? lastPrice : (book.bids[0]?.price ?? book.asks[0]?.price ?? 0)
  if (anchor === 0 && reference > 0) setAnchor(reference)
  const [wantedGrouping, setWantedGrouping] = useState(0)
  const grouping = groupingOf(anchor, wantedGrouping)

  if (source === 'none')
    return (
      <Text style={styles.notice}>
        {t('trading.orderBook.otcNoBook', 'No order book — this pair trades against platform liquidity.')}
      </Text>
    )

  const count = mode === 'both' ? levels : levels * 2
  const asks = mode === 'bids' ? [] : groupLevels(book.asks, 'asks', grouping, count)
  const bids = mode === 'asks' ? [] : groupLevels(book.bids, 'bids', grouping, count)
  const largest = Math.max(0, ...asks.map(({ amount }) => amount), ...bids.map(({ amount }) => amount))
  const row = (side: BookSide, level: DepthLevel | undefined, place: number) => (
    <LadderRow
      key={`${side}${place}`}
      side={side}
      price={level?.price}
      text={level ? fmtLadderPriceCompact(level.price, grouping.decimals) : '--'}
      amount={level ? fmtLevelAmount(level.amount) : '--'}
      share={level && largest > 0 ? Math.max(2, Math.round((level.amount / largest) * 100)) : 0}
      onTap={onPriceTap}
    />
  )
  // Slots keep their place and only change their texts; the best price lies next to the middle on both sides.
  const slots = Array.from({ length: count }, (_, place) => place)
  const tone = change > 0 ? styles.up : change < 0 ? styles.down : styles.plain
  const resting = source === 'own' && ` · ${t('trading.orderBook.restingOrders', 'Resting orders')}`
  const marked = referenceLabel && ` · ${symbol} ${t('trading.depth.reference', 'Reference')}`

  return (
    <View>
      <View style={styles.heads}>
        <Text style={[styles.head, styles.priceHead]} numberOfLines={2}>
          {t('common.price', 'Price')}
          {quoteCoin ? ` (${quoteCoin})` : ''}
          {resting}
          {marked}
        </Text>
        <Text style={[styles.head, styles.amountHead]}>
          {t('common.amount', 'Amount')}
          {baseCoin ? ` (${baseCoin})` : ''}
        </Text>
      </View>
      {mode !== 'bids' && slots.map((place) => row('asks', asks[count - 1 - place], place))}
      <Pressable
        role="button"
        disabled={!onPriceTap || !(lastPrice > 0)}
        onPress={() => onPriceTap?.(lastPrice)}
        style={styles.middle}
      >
        <Text style={[font.mono, styles.last, tone]}>
          {lastPrice > 0 ? fmtLadderPriceCompact(lastPrice, grouping.priceDecimals) : '--'}
        </Text>
        {markPrice > 0 && (
          <Text style={[font.mono, styles.mark]}>
            {fmtLadderPriceCompact(markPrice, grouping.priceDecimals)}
          </Text>
        )}
      </Pressable>
      {mode !== 'asks' && slots.map((place) => row('bids', bids[place], place))}
      {showRatioBar && <RatioBar buy={buyShare(book)} />}
      {showControls && (
        <View style={styles.controls}>
          <Pressable
            role="button"
            aria-label={t('mobile.depth.grouping', 'Price grouping')}
            hitSlop={10}
            onPress={() => setWantedGrouping((grouping.index + 1) % grouping.steps)}
            style={styles.grouping}
          >
            <Text numberOfLines={1} style={[font.mono, styles.step]}>
              {fmtLadderPriceCompact(grouping.step, grouping.decimals)} ▾
            </Text>
          </Pressable>
          <View role="radiogroup" style={styles.modes}>
            {modes.map(({ value, key, label, bars }) => (
              <Pressable
                key={value}
                role="radio"
                aria-label={t(key, label)}
                aria-checked={mode === value}
                hitSlop={{ top: 10, bottom: 10, left: 2, right: 2 }}
                onPress={() => onMode(value)}
                style={[styles.mode, mode === value && styles.chosenMode]}
              >
                {bars.map((colour, at) => (
                  <View key={at} style={[styles.thinBar, { backgroundColor: colour }]} />
                ))}
              </Pressable>
            ))}
          </View>
        </View>
      )}
    </View>
  )
}

const { red, green } = colors
const modes = [
  {
    value: 'both',
    key: 'mobile.depth.showBoth',
    label: 'Show bids and asks',
    bars: [red, red, green, green],
  },
  {
    value: 'bids',
    key: 'mobile.depth.showBids',
    label: 'Show bids only',
    bars: [green, green, green, green],
  },
  { value: 'asks', key: 'mobile.depth.showAsks', label: 'Show asks only', bars: [red, red, red, red] },
] as const

interface LadderRowProps {
  side: BookSide
  price: number | undefined
  text: string
  amount: string
  /** Length of the bar in percent. */
  share: number
  onTap: ((price: number) => void) | undefined
}

const LadderRow = memo(function LadderRow({ side, price, text, amount, share, onTap }: LadderRowProps) {
  return (
    <Pressable
      role="button"
      disabled={!onTap || price === undefined}
      onPress={() => price !== undefined && onTap?.(price)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={[styles.bar, barStyles[side], { transform: [{ scaleX: share / 100 }] }]} />
      <Text style={[font.mono, styles.price, price === undefined ? styles.missing : priceStyles[side]]}>
        {text}
      </Text>
      <Text style={[font.mono, styles.amount]}>{amount}</Text>
    </Pressable>
  )
})

function RatioBar({ buy }: { buy: number }) {
  return (
    <View style={styles.ratio}>
      <View style={styles.ratioTexts}>
        <Text style={[font.mono, styles.ratioText, styles.up]}>B {buy}%</Text>
        <Text style={[font.mono, styles.ratioText, styles.down]}>{100 - buy}% S</Text>
      </View>
      <View style={styles.track}>
        <View style={{ flex: buy, backgroundColor: colors.green }} />
        <View style={{ flex: 100 - buy, backgroundColor: colors.red }} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  notice: {
    paddingVertical: 24,
    fontSize: 12,
    fontFamily: type.sansRegular,
    color: colors.textMuted,
    textAlign: 'center',
  },
  heads: { flexDirection: 'row', justifyContent: 'space-between', gap: 4, paddingBottom: 4 },
  head: { fontSize: 10, fontFamily: type.displayMedium, color: colors.textMuted },
  priceHead: { flexShrink: 1 },
  amountHead: { flexShrink: 0 },
  row: { height: 20, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  pressed: { backgroundColor: colors.hover },
  // Scaled instead of resized, so that a new amount moves nothing else.
  bar: { position: 'absolute', inset: 0, transformOrigin: 'right' },
  price: { fontSize: 11, fontFamily: type.tradingMonoBold },
  missing: { color: colors.textMuted },
  amount: { fontSize: 11, fontFamily: type.mono, color: colors.textSecondary },
  middle: { minHeight: 36, justifyContent: 'center', paddingVertical: 4 },
  last: { fontSize: 15, fontFamily: type.tradingMonoBold },
  mark: {
    alignSelf: 'flex-start',
    fontSize: 10,
    fontFamily: type.monoRegular,
    color: colors.textMuted,
    textDecorationLine: 'underline',
    textDecorationStyle: 'dotted',
  },
  up: { color: colors.green },
  down: { color: colors.red },
  plain: { color: colors.text },
  ratio: { paddingTop: 8, gap: 4 },
  ratioTexts: { flexDirection: 'row', justifyContent: 'space-between' },
  ratioText: { fontSize: 10, fontFamily: type.tradingMonoBold },
  track: { height: 3, flexDirection: 'row', overflow: 'hidden', borderRadius: radius.full },
  controls: {
    gap: 4,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: 8,
  },
  grouping: {
    flexShrink: 1,
    paddingHorizontal: 6,
    paddingVertical: 5,
    borderRadius: radius.sm,
    backgroundColor: colors.surface,
  },
  step: { fontSize: 11, fontFamily: type.mono, color: colors.textSecondary },
  modes: { flexDirection: 'row', gap: 2 },
  mode: {
    width: 26,
    height: 24,
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: 6,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.sm,
  },
  chosenMode: { backgroundColor: colors.card, borderColor: colors.border },
  thinBar: { height: 2, borderRadius: 1 },
})
const priceStyles = { asks: styles.down, bids: styles.up }
const barStyles = {
  asks: { backgroundColor: colors.redMuted },
  bids: { backgroundColor: colors.greenMuted },
}
