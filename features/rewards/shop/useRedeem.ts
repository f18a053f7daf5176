/*
 * Carries a redemption from the button to the server and back. `review` sends a signed-out user to
 * the log-in and otherwise asks for confirmation; on a yes, `useAction` runs `doRedeem` with the
 * order. `doRedeem` posts it under a request id and tells `withRequestId` how to recognise the
 * order in the history. What was paid out comes back for the success text.
 */
import { router } from 'expo-router'
import { hasNewId, withRequestId } from '#/core/actions/requestId'
import type { Press } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, readDecimal } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { useIsSuspended } from '#/core/gates/suspended'
import { randomId } from '#/core/platform/random'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { redemptionsQuery } from './shopQueries'
import type { ShopItem } from './shopRecords'

interface Order {
  item: ShopItem
  quantity: number
}

/** Returns what was paid out. */
async function doRedeem({ item, quantity }: Order, press: Press) {
  const { id: itemId, title, coin, pointsCost, tokenAmount } = item
  const amount = plain(tokenAmount.times(quantity))
  const paid = await withRequestId(
    press,
    {
      kind: 'reward',
      sent: [itemId, quantity],
      newId: randomId,
      newIdAfterRefusal: true,
      // The request id travels in the body as `idempotencyKey`, beside the quantity, which the
      // server knows as `qty`.
      send: async (idempotencyKey) =>
        asRecord(await apiPost('/uc/reward-shop/redeem', { itemId, qty: quantity, idempotencyKey })),
    },
    {
      list: redemptionsQuery,
      // A redemption carries no item id, so the order is recognised by all that is known of it.
      // For 3 units of 0.5 at 250 points, a row must show the amount "1.5" and 750 points. Amounts
      // are compared as text, so both sides need the same plain notation.
      trace: (rows) =>
        rows
          .filter((row) => row.title === title && row.coin === coin)
          .filter((row) => row.amount === amount && row.pointsSpent === pointsCost * quantity)
          .map(({ id }) => id),
      proves: hasNewId,
    },
  )
  // Without an answer to read, the amount worked out from the order is reported.
  if (!paid) return { amount, coin }
  return { amount: plain(readDecimal(paid.tokenAmountPaid)), coin: readText(paid.coinName) || coin }
}

/** Spends points on one item of the shop. */
export function useRedeem(item: ShopItem, quantity: number) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const suspended = useIsSuspended()
  // The question names the cost, and closes when that changes.
  const ask = useQuestion({ about: `${item.id} ${item.pointsCost} ${plain(item.tokenAmount)}` })
  const redeem = useAction({
    name: `redeem-reward ${item.id}`,
    typed: [String(quantity)],
    send: doRedeem,
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('earn.rewardShop.redeemFailed'),
    // Named after the order that was sent, such as "3 × title", as the stepper may show another
    // quantity by then.
    title: (order) => ofSubject(t('earn.rewardShop.redeem'), `${order.quantity} × ${order.item.title}`, t),
    successText: ({ amount, coin }) =>
      t('earn.rewardShop.redeemSuccess', { amount: fmtAmount(amount), coin }),
    successTextStandsAlone: true,
    successTitle: () => t('common.success'),
    failureTitle: () => t('common.error'),
  })

  return {
    busy: redeem.busy,
    problem: redeem.problem,
    mayHaveGoneThrough: redeem.mayHaveGoneThrough,
    suspended,
    review() {
      if (!signedIn) return router.push('/(auth)/login')
      const { pointsCost, tokenAmount, coin } = item
      ask({
        title: t('earn.rewardShop.confirmTitle'),
        message: t('earn.rewardShop.confirmBody', {
          points: fmtAmount(pointsCost * quantity),
          amount: fmtAmount(plain(tokenAmount.times(quantity))),
          coin,
        }),
        confirm: t('earn.rewardShop.redeem'),
        // Takes the item and quantity of the render that asked, the same ones the question's
        // totals were worked out from.
        onConfirm: () => redeem.run({ item, quantity }),
      })
    },
  }
}
