/*
 * Offers the buttons to redeem a stake and to claim its reward. A press only opens a question; the
 * request goes out once that is confirmed. Both ways share useSettlement, which joins the request
 * to its messages and to moneyMoved as the refresh.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { fmtCoins } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { earnProductsQuery, submitClaim, submitRedeem } from '#/features/earn/earnQueries'
import { hasClaimableReward, type EarnOrder } from '#/features/earn/earnRecords'
import { earlyExitText, losesInterest } from './investmentRules'

/** Each order has its own actions: while one is redeemed or claimed, the others can be, too. */
export function OrderActions({ order }: { order: EarnOrder }) {
  const { t } = useTranslation()
  // Both hooks run for each order, even when the claim button is not shown, since React needs the
  // same hooks on every render.
  const redeem = useRedeem(order)
  const claim = useClaim(order)
  const [claimText, redeemText] = [
    t(claim.busy ? 'earn.rewards.claiming' : 'earn.rewards.claim'),
    t(redeem.busy ? 'earn.page.redeeming' : 'earn.page.redeem'),
  ]
  // Claiming appears only for a reward in another coin that is above 0; redeeming is offered
  // regardless. The labels add amount and coin, because the short titles are the same on each
  // card.
  return (
    <Row style={styles.actions}>
      {hasClaimableReward(order) && (
        <Button
          size="sm"
          title={claimText}
          label={ofSubject(claimText, `${fmtCoins(order.rewardAccrued, 6)} ${order.rewardCoin}`, t)}
          disabled={claim.busy}
          onPress={claim.confirmClaim}
        />
      )}
      <Button
        size="sm"
        variant="outline"
        title={redeemText}
        label={ofSubject(redeemText, `${fmtCoins(order.amount, 4)} ${order.coin}`, t)}
        disabled={redeem.busy}
        onPress={redeem.confirmRedeem}
      />
    </Row>
  )
}

/**
 * What differs between redeeming and claiming; the rest is set in useSettlement.
 */
interface Settlement {
  name: string
  send: () => Promise<unknown>
  title: string
  failureText: string
  done: [title: string, text: string]
}

function useSettlement({ name, send, title, failureText, done }: Settlement) {
  const { t } = useTranslation()
  return useAction<void, unknown>({
    name,
    send,
    refresh: moneyMoved,
    successAfterRefresh: true,
    failureText,
    title: () => title,
    successText: () => done[1],
    successTitle: () => done[0],
    failureTitle: () => t('common.error'),
  })
}

function useRedeem(order: EarnOrder) {
  const { t } = useTranslation()
  const ask = useQuestion()
  // Undefined until the products are loaded. They are needed just for the cost of leaving early,
  // so redeeming does not wait for them.
  const products = useQuery(earnProductsQuery).data
  const values = { amount: fmtCoins(order.amount, 4), coin: order.coin }
  const stake = `${values.amount} ${values.coin}`
  // The order id in the name keeps this action apart from the same action on other orders.
  const { busy, run: doRedeem } = useSettlement({
    name: `earn-redeem ${order.id}`,
    send: () => submitRedeem(order.id),
    title: ofSubject(t('earn.page.redeem'), stake, t),
    failureText: t('earn.redeemFailed'),
    done: [t('earn.redeemedTitle'), t('earn.redeemedDesc')],
  })
  const exit = earlyExitText(order, products)
  // An empty exit text adds nothing. Otherwise the cost follows after a blank line, for example
  // −20 USDT (2%).
  const warning = t('earn.redeemEarlyWarning') + (exit && `\n\n${t('earn.earlyExit')}: ${exit}`)
  // The clock is read at the press, not at render, so a card left open past the end of its term
  // still asks the right question.
  const confirmRedeem = () =>
    ask({
      // Another stake may have moved under the finger.
      title: ofSubject(t('earn.redeemTitle'), stake, t),
      message: losesInterest(order, Date.now()) ? warning : t('earn.redeemConfirm', values),
      confirm: t('earn.page.redeem'),
      danger: true,
      onConfirm: () => doRedeem(),
    })
  return { busy, confirmRedeem }
}

function useClaim(order: EarnOrder) {
  const { t } = useTranslation()
  const ask = useQuestion()
  // Rounded for display. The request carries the order id and no amount, so the rounding cannot
  // change what is claimed.
  const values = { amount: fmtCoins(order.rewardAccrued, 6), coin: order.rewardCoin }
  const { busy, run: doClaim } = useSettlement({
    name: `earn-claim ${order.id}`,
    send: () => submitClaim(order.id),
    title: t('earn.redeem.claimAmount', values),
    failureText: t('earn.claimFailed'),
    done: [t('earn.rewards.claimed'), t('earn.giftCards.myCards.claimedToast', values)],
  })
  // Unlike redeeming, this is not marked as dangerous and has a single message, as no interest is
  // at stake.
  const confirmClaim = () =>
    ask({
      title: t('earn.claimTitle'),
      message: t('earn.claimConfirm', values),
      confirm: t('earn.rewards.claim'),
      onConfirm: () => doClaim(),
    })
  return { busy, confirmClaim }
}

const styles = StyleSheet.create({ actions: { gap: spacing.sm } })
