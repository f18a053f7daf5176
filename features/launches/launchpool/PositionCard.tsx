/*
 * Draws one of the user's positions, with its amounts, recent operations and the buttons for
 * claiming and unstaking. The amounts come from the position, while the coin names and the end
 * time come from the pool, which may be missing. Both buttons run through usePoolAction, which
 * posts the request under a request id and names the figure in the positions that proves its
 * effect. The two share one busy flag, so neither can be pressed while the other's action is under
 * way.
 */
import { StyleSheet, View } from 'react-native'
import { withRequestId } from '#/core/actions/requestId'
import { useAction } from '#/core/actions/useAction'
import { entryOf } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { fmtAmount } from '#/core/format/numbers'
import { formatTime, shortDay } from '#/core/format/time'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Divider, Row } from '#/core/ui/layout'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Body, Label, Num } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { figureOf, positionsQuery } from './poolQueries'
import { claimableOf, statusOf, type LaunchpoolPool, type LaunchpoolPosition } from './poolRules'

interface PositionCardProps {
  position: LaunchpoolPosition
  /** Null when the exchange no longer lists the pool; undefined until the pools are read. */
  pool: LaunchpoolPool | null | undefined
}

/**
 * An operation without an entry here is labelled with the stake text, so stakes themselves need
 * none.
 */
const opTexts: Record<string, TextKey> = { UNSTAKE: 'launchpool.opUnstake', CLAIM: 'launchpool.opClaim' }

export function PositionCard({ position, pool }: PositionCardProps) {
  const { t } = useTranslation()
  const { projectId, stakedAmount, totalEverStaked, claimedReward, history } = position
  // Without a pool both coin names are empty and the amounts stand alone. The name then falls back
  // step by step: the pool's name, the reward coin, and at last the id, as in #42.
  const { stakeCoin = '', rewardCoin = '', endTime } = pool ?? {}
  const name = pool?.name || rewardCoin || `#${projectId}`
  // Who has coins in a pool that has left the list gets them back all the same.
  const hasEnded = useClock((now) => pool === null || (pool && statusOf(pool, now)) === 'ENDED')
  // The same value feeds the figure on the card and the test that disables the claim button.
  const claimable = claimableOf(position)
  const { busy, run: runPoolAction } = usePoolAction(projectId, name)
  const staked = (amount: number) => `${fmtAmount(amount)} ${stakeCoin}`
  const reward = (amount: number) => `${fmtAmount(amount)} ${rewardCoin}`
  // Claiming needs only something to claim and doesn't wait for the pool to end, while unstaking
  // needs an ended pool and a stake above 0. While the pool is still undefined, unstaking is
  // disabled but no lock is shown, because nothing is known about its end yet. The total ever
  // staked appears only when it says more than the current stake, as with 150 against 100. The
  // history shows the first 8 entries in the order they came.
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <CoinLogo coin={rewardCoin} size={32} />
        <Body numberOfLines={1} style={styles.name}>
          {name}
        </Body>
      </Row>
      <FigureRow>
        <StackedFigure label={t('launchpool.staked')} value={staked(stakedAmount)} />
        <StackedFigure label={t('launchpool.claimable')} value={reward(claimable)} tone="up" />
        <StackedFigure atEnd label={t('launchpool.claimed')} value={reward(claimedReward)} />
      </FigureRow>
      {totalEverStaked > stakedAmount && (
        <Label>{`${t('launchpool.totalStaked')}: ${staked(totalEverStaked)}`}</Label>
      )}
      {history.length > 0 && (
        <View style={styles.history}>
          <Divider />
          <Label>{t('launchpool.history')}</Label>
          {history.slice(0, 8).map(({ opType, amount, coin }, index) => (
            <Row key={index} between>
              <Label>{t(entryOf(opTexts, opType) ?? 'launchpool.opStake')}</Label>
              <Num size={12}>{`${fmtAmount(amount)} ${coin}`}</Num>
            </Row>
          ))}
        </View>
      )}
      <Row style={styles.buttons}>
        <Button
          size="sm"
          title={t('launchpool.claimBtn')}
          label={`${t('launchpool.claimBtn')}: ${name}`}
          disabled={claimable <= 0 || busy}
          onPress={() => runPoolAction('claim')}
          style={styles.button}
        />
        <Button
          size="sm"
          variant="outline"
          title={t('launchpool.unstakeBtn')}
          label={`${t('launchpool.unstakeBtn')}: ${name}`}
          disabled={!hasEnded || stakedAmount <= 0 || busy}
          onPress={() => runPoolAction('unstake')}
          style={styles.button}
        />
      </Row>
      {pool && !hasEnded && (
        <Label style={styles.locked}>
          {`🔒 ${t('launchpool.unstakeLocked')}${endTime ? ` · ${formatTime(endTime, shortDay)}` : ''}`}
        </Label>
      )}
    </Card>
  )
}

/**
 * The keys of both tables are the two actions, which are also the last part of the request path.
 */
const told = { claim: 'launchpool.claimedToast', unstake: 'launchpool.unstakedToast' } as const
const buttons = { claim: 'launchpool.claimBtn', unstake: 'launchpool.unstakeBtn' } as const

/** One action at a time for each pool, and none of them blocks another pool. */
function usePoolAction(projectId: number, name: string) {
  const { t } = useTranslation()
  // The id, not the shown name, tells the actions of different pools apart, since two pools may
  // show the same name. The name is used only in the title.
  return useAction<'claim' | 'unstake', unknown>({
    name: `launchpool ${projectId}`,
    // The action and the project together describe what is sent, and the id handed to the inner
    // send goes out with the request as reqId.
    send: (path, press) =>
      withRequestId(
        press,
        {
          kind: 'lp',
          sent: [path, projectId],
          send: (reqId) => apiPost(`/uc/launchpool/${path}`, { projectId, reqId }),
        },
        {
          list: positionsQuery,
          trace: figureOf(projectId, path === 'claim' ? 'claimedReward' : 'stakedAmount'),
          // Compares the traced figure after the request with the one before it. A claim shows as
          // a rise in claimedReward, say from 5 to 8. An unstake names no amount, so it shows only
          // as stakedAmount falling from above 0 to exactly 0. A stake that was already 0 proves
          // nothing.
          proves: (now, before) => (path === 'claim' ? now > before : before > 0 && now === 0),
        },
      ),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('launchpool.actionFailed'),
    // The card may lie anywhere in a long list.
    asToast: true,
    // Joins the button's text with the pool's name, because a toast appears apart from the card
    // and has to say which pool it means.
    title: (path) => ofSubject(t(buttons[path]), name, t),
    // The answer isn't read; the text depends only on which action was run.
    successText: (_answer, path) => t(told[path]),
  })
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 16 },
  history: { gap: 6 },
  buttons: { gap: spacing.sm },
  button: { flex: 1 },
  locked: { textAlign: 'center' },
})
