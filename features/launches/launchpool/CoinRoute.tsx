/*
 * Draws the two coins of a pool in one line, joined by an arrow, with the earned coin in green. It
 * keeps no state and takes only the two coin names from the pool.
 */
import { StyleSheet } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Row } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import type { LaunchpoolPool } from './poolRules'

/** The coin that is staked, and the one that it earns. */
export function CoinRoute({ pool: { stakeCoin, rewardCoin } }: { pool: LaunchpoolPool }) {
  return (
    <Row style={styles.route}>
      <CoinLogo coin={stakeCoin} size={20} />
      <Body>{stakeCoin}</Body>
      <Label>→</Label>
      <CoinLogo coin={rewardCoin} size={20} />
      <Body style={styles.reward}>{rewardCoin}</Body>
    </Row>
  )
}

const styles = StyleSheet.create({ route: { gap: spacing.sm }, reward: { color: colors.green } })
