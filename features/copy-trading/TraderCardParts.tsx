/*
 * Holds the pieces that trader cards share: the name with its badges, the copy button, the profit
 * curve and the way to a trader's page. Cards pass the same trader to each piece, and the button
 * hands that trader back through `onCopy`. Only the curve loads data of its own, one query for
 * each trader.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { Pressable, StyleSheet } from 'react-native'
import { asRecord, firstPresent, readBareList } from '#/core/answers/readAnswer'
import { apiGet } from '#/core/api/client'
import { IconCopy } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { inCapitals, ofSubject } from '#/core/texts/words'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Body, Pill, Text } from '#/core/ui/text'
import { nameOf } from './copyFigures'
import { strictNumber, type CopyTrader } from './copyRows'
import { CopySparkline } from './CopySparkline'

/**
 * `followed` comes from the caller because a `CopyTrader` isn't asked whether the user copies
 * them; the button relies on it to close itself.
 */
export interface TraderCardProps {
  trader: CopyTrader
  followed: boolean
  onCopy: (trader: CopyTrader) => void
}

/**
 * The id is encoded so that a slash or question mark in it can't change the route.
 */
export const openTrader = (id: string): void => router.push(`/copy-trading/trader/${encodeURIComponent(id)}`)

interface TraderNameProps {
  trader: CopyTrader
  centred?: boolean
  /** Writes the badge of a paused trader in capitals. */
  capitals?: boolean
}

/**
 * The name is cut to one line and gives way to the tick beside it, while the paused badge may wrap
 * to a line of its own.
 */
export function TraderName({ trader, centred = false, capitals = false }: TraderNameProps) {
  const { t } = useTranslation()
  const paused = t('bots.state.PAUSED')
  return (
    <Row style={[styles.names, centred && styles.centred]}>
      <Row style={styles.nameAndTick}>
        <Body numberOfLines={1} style={styles.name}>
          {nameOf(trader.nickname, trader.id, t)}
        </Body>
        {trader.verified && <Text style={styles.tick}>✓</Text>}
      </Row>
      {trader.isPaused && <Pill tone="gold" text={capitals ? inCapitals(paused) : paused} />}
    </Row>
  )
}

interface CopyButtonProps extends TraderCardProps {
  /** As wide as its card. */
  wide?: boolean
}

/**
 * The spoken label joins the action with the trader's name, because in a list of cards the visible
 * title alone would sound the same on each button.
 */
export function CopyButton({ trader, followed, onCopy, wide = false }: CopyButtonProps) {
  const { t } = useTranslation()
  // Closed for a paused trader or one already followed: the press is disabled, the icon goes and
  // the colours change.
  const closed = trader.isPaused || followed
  // Paused is checked first, so a trader who is both paused and followed shows as unavailable.
  const title = trader.isPaused
    ? t('copyTrading.unavailable')
    : followed
      ? t('copyTrading.followingState')
      : t('copyTrading.copyTrader')
  return (
    <Pressable
      role="button"
      aria-label={ofSubject(title, nameOf(trader.nickname, trader.id, t), t)}
      disabled={closed}
      onPress={() => onCopy(trader)}
      style={fades([styles.button, wide ? styles.wide : styles.pill, closed && styles.closed])}
    >
      {!closed && <IconCopy size={15} color={colors.onBrand} />}
      <Text numberOfLines={1} tight style={[styles.buttonText, closed && styles.closedText]}>
        {title}
      </Text>
    </Pressable>
  )
}

interface RowSparkProps {
  traderId: string
  width?: number
  height?: number
}

/** A trader's total profit, day by day over the last two weeks. */
export function RowSpark({ traderId, width = 76, height = 36 }: RowSparkProps) {
  // While the curve loads, or if loading fails, the list is empty and `CopySparkline` leaves a
  // blank space of the same size.
  const { data = [] } = useQuery({
    queryKey: ['copy-trading', 'trader-spark', traderId],
    queryFn: async () => {
      // The number of days is fixed and therefore not part of the query key. If it ever varied, it
      // would have to join the key, or curves of different lengths would share a cache entry.
      const path = `/uc/copy-trader/perf-history?traderId=${encodeURIComponent(traderId)}&days=14`
      // Sent without the user's session, as `skipAuth` asks.
      const rows = readBareList(asRecord(await apiGet(path, { skipAuth: true })).rows)
      // `equity` is preferred and `realized_pnl` stands in for it. A value that can't be read
      // becomes 0 instead of being dropped, so NaN never reaches the chart and each row keeps its
      // point.
      return rows.map((row) => strictNumber(firstPresent(row, 'equity', 'realized_pnl')) || 0)
    },
    staleTime: 300_000,
  })
  // The rows are drawn in the order they arrive, and the colour depends on the first and last, so
  // the answer has to run from oldest to newest.
  return <CopySparkline values={data} width={width} height={height} showBaseline={false} />
}

/**
 * `name` may shrink, which lets a long nickname be shortened without pushing the tick out of the
 * row. `wide` and `pill` are alternatives that set the button's height and corners.
 */
const styles = StyleSheet.create({
  names: { maxWidth: '100%', flexWrap: 'wrap', gap: 4 },
  centred: { justifyContent: 'center' },
  nameAndTick: { maxWidth: '100%', gap: 4 },
  name: { flexShrink: 1, fontFamily: type.sansBold },
  tick: { color: colors.green, fontSize: 13 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    backgroundColor: colors.brand,
  },
  wide: { alignSelf: 'stretch', height: 44, borderRadius: radius.md },
  pill: { height: 36, paddingHorizontal: spacing.md, borderRadius: radius.full },
  closed: { backgroundColor: colors.goldMuted },
  buttonText: { color: colors.onBrand, fontFamily: type.sansBold, fontSize: 13 },
  closedText: { color: colors.gold },
})
