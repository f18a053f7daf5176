/*
 * Shows the market page, or a notice and the footer to suspended users. The inner screen calls
 * `useMarket` once and hands the result to both blocks of controls and to the list, so that all of
 * them act on the same state. `MarketSides` stands above the list, while `MarketControls` is its
 * header.
 */
import { router, Stack } from 'expo-router'
import { SuspendedSectionNotice, useIsSuspended } from '#/core/gates/suspended'
import { PagedList } from '#/core/lists/PagedList'
import { useTranslation } from '#/core/texts/i18n'
import { TradeNav } from '#/core/ui/TradeNav'
import { P2PFooter, P2PPage } from '#/features/p2p/P2PPage'
import { AdRow } from './AdRow'
import type { MarketAd } from './marketAds'
import { MarketControls, MarketSides } from './MarketControls'
import { useMarket } from './useMarket'

export function P2PMarketScreen() {
  // Decided out here so that the hooks of the inner screen, with their requests and stored
  // choices, don't run for suspended users.
  if (!useIsSuspended()) return <P2PMarketScreenInner />
  return (
    <>
      <SuspendedSectionNotice />
      {/* Suspended users may still finish their trades, and get to them from here. */}
      <P2PFooter />
    </>
  )
}

/**
 * Kept outside the component, so each row gets the same function at every render.
 */
const view = ({ id }: MarketAd) => router.push(`/p2p/ad/${id}`)
const trade = ({ id }: MarketAd) => router.push(`/p2p/order/new?adId=${id}`)

/** What other people offer. Everybody may look around; an account is needed to trade. */
export function P2PMarketScreenInner() {
  const { t } = useTranslation()
  const market = useMarket()
  const { side, coin, fiat, search, fiatSymbol } = market
  const wanted = search.trim()
  // With ads read but none left while "kite" is searched, the text names "kite". If no ads were
  // read at all, it names coin and currency, even during a search.
  const nothing =
    wanted !== '' && market.hasAds
      ? t('mobile.p2p.noTraderMatch', { q: wanted })
      : t(side === 'buy' ? 'p2p.noBuyAds' : 'p2p.noSellAds', { coin, fiat })
  return (
    <P2PPage>
      <Stack.Screen options={{ headerShown: false }} />
      <TradeNav active="p2p" />
      <MarketSides market={market} />
      <PagedList
        query={market.query}
        items={market.ads}
        keyOf={({ id }) => id}
        renderItem={(ad) => <AdRow ad={ad} fiatSymbol={fiatSymbol} onView={view} onTrade={trade} />}
        rowHeight={212}
        choice={market.choice}
        header={<MarketControls market={market} />}
        empty={nothing}
        failedText={t('p2p.loadAdsFailed')}
      />
    </P2PPage>
  )
}
