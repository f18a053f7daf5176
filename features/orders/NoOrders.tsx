/*
 * Words an empty list by its scope and market; the table of routes is typed to hold every
 * `OrderMarket`, so the button has a target for each.
 */
import { router } from 'expo-router'
import { useTranslation } from '#/core/texts/i18n'
import { inSentence } from '#/core/texts/words'
import { Empty } from '#/core/ui/states'
import { ORDER_TRADE_ROUTES, type OrderMarket, type OrderScope } from './orderMarkets'

/** Shown for an empty list, with a button that leads to where the market is traded. */
export function NoOrders({ market, scope }: { market: OrderMarket; scope: OrderScope }) {
  const { t } = useTranslation()
  const label = t(`wallet.orders.tab.${market}`)
  // The title and text take the name as `inSentence` gives it, the button takes the label
  // unchanged.
  const module = inSentence(label)
  const isOpen = scope === 'open'
  return (
    <Empty
      title={t(isOpen ? 'wallet.orders.noOpenOrders' : 'wallet.orders.noHistory', { module })}
      text={t(isOpen ? 'wallet.orders.noOpenDesc' : 'wallet.orders.noHistoryDesc', { module })}
      actionLabel={t('wallet.orders.goToTrading', { module: label })}
      onAction={() => router.push(ORDER_TRADE_ROUTES[market])}
    />
  )
}
