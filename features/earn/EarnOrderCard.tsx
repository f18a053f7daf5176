/*
 * Draws one earn order as a card: coin, tags and status at the top, figures in the middle,
 * creation date and actions at the foot. Orders come in two shapes, and isContractOrder decides
 * which set of figures and which foot are shown. Rules about dates, status and earnings are taken
 * from earnOrderRules, so this code only chooses labels, tones and number formats. The remaining
 * days are the one part that follows the clock; the rest changes only with the order or the
 * language.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Body, Label, Pill, type NumTone } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { ACTIVE, COMPLETED, createdText, daysLeft, earnedOf, statusText } from './earnOrderRules'
import { isContractOrder, MINING, type EarnOrder } from './earnRecords'

interface EarnOrderCardProps {
  order: EarnOrder
  /** Buttons at the foot of the card; a contract shows none. */
  actions?: ReactNode
}

export function EarnOrderCard({ order, actions }: EarnOrderCardProps) {
  const { t } = useTranslation()
  const { coin, status } = order
  // Only active and completed orders get a colour of their own; any other status stays plain,
  // including one added later.
  const tone: NumTone = status === ACTIVE ? 'up' : status === COMPLETED ? 'gold' : 'plain'
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <CoinLogo coin={coin} size={36} />
        <View style={styles.name}>
          <Body style={styles.coin}>{coin}</Body>
          <Tags order={order} />
        </View>
        <Pill tone={tone} text={statusText(order, t)} />
      </Row>
      {isContractOrder(order) ? <ContractFigures order={order} /> : <StakeFigures order={order} />}
      <Row between style={styles.foot}>
        <Label>{createdText(order)}</Label>
        {isContractOrder(order) ? <Label>{t('earn.page.autoCredited')}</Label> : actions}
      </Row>
    </Card>
  )
}

function Tags({ order }: { order: EarnOrder }) {
  const { t } = useTranslation()
  const { lockDays: days, planType, status } = order
  // An empty string means that no countdown tag is shown: the order isn't active, or daysLeft has
  // no answer for it. The ?? matters, because 0 is a real answer and must survive. With 3 left the
  // tag tells when the order ends, while 0 or less shows it as matured.
  const left = useClock((now) => (status === ACTIVE ? (daysLeft(order, now) ?? '') : ''))
  return (
    <Row style={styles.tags}>
      <Pill text={days === 0 ? t('earn.page.flexible') : t('earn.daysShort', { days })} />
      {left !== '' &&
        (left > 0 ? (
          <Pill text={t('earn.endsIn', { d: left })} />
        ) : (
          <Pill tone="up" text={t('earn.matured')} />
        ))}
      {isContractOrder(order) ? (
        <Pill tone="gold" text={t('earn.page.cloudMiningContract')} />
      ) : planType === MINING ? (
        <Pill tone="gold" text={t('earn.page.planMining')} />
      ) : (
        <Pill text={t('nav.header.items.staking')} />
      )}
    </Row>
  )
}

/**
 * The figures of an order that isn't a contract. The reward is followed by its coin only if
 * rewardCoin is set. When that is empty, the label changes too, and trim removes the space that
 * would be left at the end: '+0.5 ' becomes '+0.5'.
 */
function StakeFigures({ order }: { order: EarnOrder }) {
  const { t } = useTranslation()
  const { amount, apy, period, planType, rewardCoin } = order
  // The apy field holds a rate per day for such orders, so both the label and the suffix change
  // with it. An apy of 1.5 is shown as a daily rate here and as a yearly one otherwise, with no
  // conversion between the two.
  const isDaily = period === 'daily'
  return (
    <FigureRow capitals>
      <StackedFigure
        label={t(planType === MINING ? 'earn.subscribedAmount' : 'earn.page.staked')}
        value={fmtCoins(amount, 4)}
      />
      <StackedFigure
        label={t(isDaily ? 'earn.page.rate' : 'earn.page.apy')}
        value={`${fmtAmount(apy, 2)}%${isDaily ? t('earn.perDaySuffix') : ''}`}
        tone="gold"
      />
      <StackedFigure
        label={t(rewardCoin === '' ? 'earn.page.earned' : 'earn.rewardShop.colReward')}
        value={`+${fmtCoins(earnedOf(order), 6)} ${rewardCoin}`.trim()}
        tone="up"
      />
    </FigureRow>
  )
}

/**
 * What remains is worked out here as expected minus claimed and held at zero: 100 expected and 30
 * claimed leaves 70, while 120 claimed shows 0 and not a negative amount.
 */
function ContractFigures({ order }: { order: EarnOrder }) {
  const { t } = useTranslation()
  const { coin, rentAmount, fixedDailyYield, rewardClaimed, expectedTotalReward } = order
  // Rewards are named in the reward coin, or in the order's own coin when that is empty. The rent
  // doesn't go through this helper, as it is always shown in the order's coin.
  const reward = (amount: number) => `${fmtCoins(amount, 6)} ${order.rewardCoin || coin}`
  return (
    <>
      <FigureRow capitals>
        <StackedFigure label={t('earn.page.rentPaid')} value={`${fmtAmount(rentAmount)} ${coin}`} />
        <StackedFigure
          label={t('earn.page.contractYield')}
          value={`${fmtAmount(fixedDailyYield)}${t('earn.perDaySuffix')}`}
          tone="gold"
        />
        <StackedFigure label={t('earn.page.creditedSoFar')} value={`+${reward(rewardClaimed)}`} tone="up" />
      </FigureRow>
      <FigureRow capitals>
        <StackedFigure label={t('earn.page.rewardTotal')} value={reward(expectedTotalReward)} />
        <StackedFigure
          label={t('markets.options.columns.remaining')}
          value={reward(Math.max(0, expectedTotalReward - rewardClaimed))}
        />
      </FigureRow>
    </>
  )
}

/**
 * The name column takes the free width, which pushes the status pill to the far edge. Tags and
 * foot may wrap, so long translations move to a new line.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { alignItems: 'flex-start', gap: spacing.md },
  name: { flex: 1, gap: 6 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  tags: { flexWrap: 'wrap', gap: 6 },
  foot: { flexWrap: 'wrap', gap: spacing.sm },
})
