import { useQueryClient, type QueryClient } from '@tanstack/react-query'
import { router } from 'expo-router'
import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain, readDecimal } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { useIsSuspended } from '#/core/gates/suspended'
import { showAlert } from '#/core/overlays/alert'
import { randomId } from '#/core/platform/random'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { redemptionsQuery } from './shopQueries'
import type { ShopItem } from './shopRecords'

interface Order {
  item: ShopItem
  quantity: number
  /** The redemptions that there were; undefined while nobody knows. */
  before: string[] | undefined
}

const redemptionsIn = (cache: QueryClient) => cache.getQueryData(redemptionsQuery.queryKey)

/** The list shows what was redeemed although its answer was lost. */
function findPaid(cache: QueryClient, { item, quantity, before }: Order) {
  const { title, coin, pointsCost } = item
  const paid = redemptionsIn(cache)?.find(
    (one) =>
      before?.includes(one.id) === false &&
      one.title === title &&
      one.coin === coin &&
      one.pointsSpent === pointsCost * quantity,
  )
  return paid && { amount: paid.amount, coin }
}

/** Spends points on one item of the shop. */
export function useRedeem(item: ShopItem) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const signedIn = useSignedIn()
  const suspended = useIsSuspended()
  const title = t('earn.rewardShop.confirmTitle')
  // What it costs is part of the question.
  const ask = useQuestion({ about: `${item.id} ${item.pointsCost} ${plain(item.tokenAmount)}` })
  const redeem = useAction({
    name: `redeem-reward ${item.id}`,
    // Each confirmed press means another redemption.
    send: async ({ item: { id, coin }, quantity }: Order) => {
      const paid = asRecord(
        await apiPost('/uc/reward-shop/redeem', { itemId: id, qty: quantity, idempotencyKey: randomId() }),
      )
      return { amount: plain(readDecimal(paid.tokenAmountPaid)), coin: readText(paid.coinName) || coin }
    },
    refresh: moneyMoved,
    lookUp: findPaid,
    closedUntilRead: true,
    failed: t('earn.rewardShop.redeemFailed'),
    title: (order) => order.item.title,
    told: (paid, _order, isHere) => (isHere ? undefined : successOf(paid)),
    moveOn: (paid) => showAlert(t('common.success'), successOf(paid)),
    onFailed: alertFailure(title, t('earn.rewardShop.redeemFailed'), t),
  })

  function successOf({ amount, coin }: { amount: string; coin: string }) {
    return t('earn.rewardShop.redeemSuccess', { amount: fmtAmount(amount), coin })
  }

  return {
    busy: redeem.busy,
    suspended,
    review(quantity: number) {
      if (suspended) return
      if (!signedIn) return router.push('/(auth)/login')
      const { pointsCost, tokenAmount, coin } = item
      ask({
        title,
        message: t('earn.rewardShop.confirmBody', {
          points: fmtAmount(pointsCost * quantity),
          amount: fmtAmount(plain(tokenAmount.times(quantity))),
          coin,
        }),
        confirm: t('earn.rewardShop.redeem'),
        onConfirm: () => redeem.run({ item, quantity, before: redemptionsIn(cache)?.map(({ id }) => id) }),
      })
    },
  }
}
