/*
 * Shows the leading traders as a row of cards that scrolls sideways and snaps card by card. The
 * order of `traders` decides the places, as nothing is sorted here, and fewer than three traders
 * give fewer cards.
 */
import { ScrollView, StyleSheet } from 'react-native'
import { spacing } from '#/core/theme/theme'
import type { CopyTrader } from './copyRows'
import type { useCopying } from './join/useCopying'
import { PODIUM_CARD_WIDTH, PodiumCard } from './PodiumCard'

/**
 * `PodiumCard` has one medal for each of these places, so a higher number would repeat the last
 * medal.
 */
export const PODIUM_PLACES = 3
/**
 * Used for both the space between cards and the snap interval. If the two differed, each swipe
 * would stop a little further off the edge of a card.
 */
const GAP = spacing.md

interface PodiumProps {
  traders: readonly CopyTrader[]
  copying: ReturnType<typeof useCopying>
  withCurves?: boolean
}

/** The best three, side by side. */
export function Podium({ traders, copying, withCurves = false }: PodiumProps) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      snapToInterval={PODIUM_CARD_WIDTH + GAP}
      snapToAlignment="start"
      decelerationRate="fast"
      style={styles.scroll}
      contentContainerStyle={styles.cards}
    >
      {traders.slice(0, PODIUM_PLACES).map((trader, place) => (
        <PodiumCard
          key={trader.id}
          place={place}
          trader={trader}
          followed={copying.followedIds.has(trader.id)}
          onCopy={copying.copy}
          withCurve={withCurves}
        />
      ))}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  // Cancels the page's padding: the cards scroll to the edges of the screen.
  scroll: { marginHorizontal: -spacing.lg, flexGrow: 0 },
  cards: { gap: GAP, paddingHorizontal: spacing.lg },
})
