/*
 * Draws the top row of an ad's card, with the owner's side of the trade, the coin and the ad's
 * online state.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Pill } from '#/core/ui/text'
import type { OwnAd } from './ownAds'

/** What an ad is about, and whether others can see it. */
export function OwnAdHead({ ad: { coin, sells, isOnline } }: { ad: OwnAd }) {
  const { t } = useTranslation()
  return (
    <Row style={styles.head}>
      <Pill text={t(sells ? 'p2p.sell' : 'p2p.buy')} tone={sells ? 'down' : 'up'} />
      <Body style={styles.coin}>{coin}</Body>
      <Pill text={t(isOnline ? 'p2p.myAds.online' : 'p2p.myAds.offline')} tone={isOnline ? 'up' : 'plain'} />
    </Row>
  )
}

/**
 * The coin's `flexGrow` takes the free width and so pushes the online pill to the far end.
 */
const styles = StyleSheet.create({
  head: { flexShrink: 1, gap: spacing.sm },
  coin: { flexGrow: 1, fontFamily: type.sansBold, fontSize: 15 },
})
