import { router } from 'expo-router'
import { useTranslation } from '#/core/texts/i18n'
import { openTab } from '#/core/ui/openTab'
import { Empty } from '#/core/ui/states'
import { ORDER_TRADE_ROUTES, type OrderMarket, type OrderScope } from './orderMarkets'

/** Nothing there, and the way to where there could be something. */
export function NoOrders({ market, scope }: { market: OrderMarket; scope: OrderScope }) {
  const { t } = useTranslation()
  const label = t(`wallet.orders.tab.${market}`)
  const module = label.toLowerCase()
  const isOpen = scope === 'open'
  const go = () => {
    const route = ORDER_TRADE_ROUTES[market]
    if (route === '/(tabs)/trade' || route === '/(tabs)/futures') openTab(route)
    else router.push(route)
  }
  return (
    <Empty
      title={t(isOpen ? 'wallet.orders.noOpenOrders' : 'wallet.orders.noHistory', { module })}
      text={t(isOpen ? 'wallet.orders.noOpenDesc' : 'wallet.orders.noHistoryDesc', { module })}
      actionLabel={t('wallet.orders.goToTrading', { module: label })}
      onAction={go}
    />
  )
}
