/*
 * Draws one pool as a card with its status, coins, rewards, countdown and progress, and the user's
 * own stake if there is one. The status is worked out from the pool and the clock, and it picks
 * the tone and the texts from words, so the card can change its status while it is on the screen.
 * The card sends nothing itself: its button hands the pool to onStake.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount, percentOfWhole } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { ProgressBar } from '#/core/ui/ProgressBar'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { CoinRoute } from './CoinRoute'
import {
  fmtPoolCountdown,
  statusOf,
  type LaunchpoolPool,
  type LaunchpoolPosition,
  type LaunchpoolStatus,
} from './poolRules'

interface PoolCardProps {
  pool: LaunchpoolPool
  /** What the user has in the pool. */
  position: LaunchpoolPosition | undefined
  /**
   * LaunchpoolScreen passes the stake form's open function here. The whole pool is handed over,
   * not just its id.
   */
  onStake: (pool: LaunchpoolPool) => void
}

/**
 * Each status needs an entry with all four keys, because the card reads words[status] without a
 * fallback. An ended pool has nothing left to count down to, so its until text is the status
 * itself.
 */
const words = {
  ACTIVE: {
    tone: 'up',
    pill: 'launchpool.status_active',
    until: 'launchpool.endsIn',
    button: 'launchpool.stakeNow',
  },
  UPCOMING: {
    tone: 'gold',
    pill: 'launchpool.status_upcoming',
    until: 'launchpool.startsIn',
    button: 'launchpool.status_upcoming',
  },
  ENDED: {
    tone: 'plain',
    pill: 'launchpool.status_ended',
    until: 'launchpool.status_ended',
    button: 'launchpool.endedBtn',
  },
} as const

export function PoolCard({ pool, position, onStake }: PoolCardProps) {
  const { t } = useTranslation()
  // The name may be empty; the reward coin then stands in for it in the heading and in the
  // button's label.
  const { name, stakeCoin, rewardCoin, totalReward, minStake, apr } = pool
  // This result stays the same from tick to tick until the pool starts or ends. The text that
  // keeps changing is read in Deadline instead.
  const status = useClock((now) => statusOf(pool, now))
  const { tone, pill, button } = words[status]
  // The estimated rate appears only while the pool is active and the rate is above 0. The user's
  // own strip needs a stake above 0, so a position that has been fully unstaked leaves no strip of
  // zeros. Only an active pool can be staked in; for the others the button stays visible but
  // disabled, and its title tells why. Its label adds the pool's name, since the title alone is
  // the same on many cards.
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <CoinLogo coin={rewardCoin} size={40} />
        <View style={styles.names}>
          <Label>{t('launchpool.farm')}</Label>
          <Body numberOfLines={1} style={styles.name}>
            {name || rewardCoin}
          </Body>
        </View>
        <Pill tone={tone} text={t(pill)} />
      </Row>
      <Row between style={styles.strip}>
        <CoinRoute pool={pool} />
        {status === 'ACTIVE' && apr > 0 && (
          <Num size={13} tone="up">{`${t('launchpool.estApr')} ${fmtAmount(apr)}%`}</Num>
        )}
      </Row>
      <FigureRow>
        <StackedFigure
          label={t('launchpool.totalRewards')}
          value={`${fmtAmount(totalReward)} ${rewardCoin}`}
        />
        <StackedFigure label={t('launchpool.minStake')} value={`${fmtAmount(minStake)} ${stakeCoin}`} />
        <Deadline pool={pool} status={status} />
      </FigureRow>
      <ProgressBar percent={percentOfWhole(pool.distributedReward, totalReward)} />
      {position !== undefined && position.stakedAmount > 0 && (
        <Row between style={[styles.strip, styles.own]}>
          <Num size={12} tone="up">
            {`${t('launchpool.yourStake')}: ${fmtAmount(position.stakedAmount)} ${stakeCoin}`}
          </Num>
          <Num size={12} tone="up">
            {`${t('launchpool.accrued')} ${fmtAmount(position.accruedReward)} ${rewardCoin}`}
          </Num>
        </Row>
      )}
      <Button
        size="sm"
        title={t(button)}
        label={`${t(button)}: ${name || rewardCoin}`}
        disabled={status !== 'ACTIVE'}
        onPress={() => onStake(pool)}
      />
    </Card>
  )
}

/** A component of its own, so that the countdown doesn't render the whole card. */
function Deadline({ pool, status }: { pool: LaunchpoolPool; status: LaunchpoolStatus }) {
  // The status comes from the card and isn't worked out again here, so the words above the
  // countdown agree with the pill and the button.
  const { t } = useTranslation()
  const left = useClock((now) => fmtPoolCountdown(pool, now, t))
  return (
    <StackedFigure
      atEnd
      label={t(words[status].until)}
      value={left}
      tone={status === 'ACTIVE' ? 'up' : 'plain'}
    />
  )
}

/**
 * Of these, own is applied after strip in the style array, so its green background replaces the
 * surface colour and the rest of strip still holds.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  names: { flex: 1, gap: 1 },
  name: { fontFamily: type.sansBold, fontSize: 16 },
  strip: {
    flexWrap: 'wrap',
    columnGap: spacing.md,
    rowGap: 4,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  own: { backgroundColor: colors.greenMuted },
})
