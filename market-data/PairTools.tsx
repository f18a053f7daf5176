/*
 * Draws three buttons for one pair: a toggle for the chart on the screen, a way to the full-screen
 * chart, and a favourite star. Whether the chart is shown is the parent's state, which comes in as
 * `chartShown` and is changed through `onChart`. The star keeps no state here either: it reads and
 * writes the shared watchlist.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet } from 'react-native'
import { IconCandles, IconEnlarge } from '#/core/icons/icons'
import { ToggleButton } from '#/core/inputs/ToggleButton'
import { useWatchlist } from '#/core/session/watchlist'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Text } from '#/core/ui/text'
import { tapFeedback } from '#/core/ui/toast'

interface PairToolsProps {
  /**
   * Also the star's key in the watchlist. It is compared exactly, so its spelling and case have to
   * be those of the stored favourites.
   */
  pair: string
  /** The symbol of the full-screen chart, where it differs from `pair`. */
  chartSymbol?: string
  chartShown: boolean
  onChart: () => void
  chartIconSize?: number
  fullscreenIconSize?: number
}

/** Buttons beside a pair's name on its trading screen: the chart there, the full-screen one, and the star. */
export function PairTools({
  pair,
  chartSymbol = pair,
  chartShown,
  onChart,
  chartIconSize,
  fullscreenIconSize,
}: PairToolsProps) {
  const { t } = useTranslation()
  // Reduced to a boolean inside the selector, so the selected value stays the same when other
  // pairs are starred.
  const favorite = useWatchlist((watchlist) => watchlist.favorites.includes(pair))
  return (
    <>
      <ToggleButton label={t('trading.chart.toggle')} on={chartShown} onPress={onChart} hitSlop={11}>
        <IconCandles size={chartIconSize} color={chartShown ? colors.green : colors.textMuted} />
      </ToggleButton>
      <Pressable
        role="button"
        aria-label={t('trading.chart.fullscreen')}
        hitSlop={11}
        onPress={() => router.push({ pathname: '/chart/[symbol]', params: { symbol: chartSymbol } })}
        style={fades()}
      >
        <IconEnlarge size={fullscreenIconSize} color={colors.textMuted} />
      </Pressable>
      <ToggleButton
        label={t('mobile.trade.toggleFavorite')}
        on={favorite}
        onPress={() => {
          tapFeedback()
          // Looked up at the moment of the press, so the component need not select the action. The
          // star then changes through `favorite` above.
          useWatchlist.getState().toggle(pair)
        }}
        hitSlop={11}
      >
        <Text style={[styles.star, favorite && styles.gold]}>{favorite ? '★' : '☆'}</Text>
      </ToggleButton>
    </>
  )
}

const styles = StyleSheet.create({
  star: { color: colors.textMuted, fontSize: 20, lineHeight: 22 },
  gold: { color: colors.gold },
})
