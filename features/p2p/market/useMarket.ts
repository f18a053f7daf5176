/*
 * Holds what the user has chosen on the market and turns it into the ads to show. Side, coin,
 * currency, payment type, amount and sign-in make up the `choice` that the server is asked for.
 * Level, order and search act only on the ads already read, so changing them sends no new choice
 * to the server.
 */
import { useQuery } from '@tanstack/react-query'
import { useLocalSearchParams } from 'expo-router'
import { useEffect, useState } from 'react'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { secureStore } from '#/core/platform/secureStore'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { useSettled } from '#/core/ui/useSettled'
import { marketPayLabel } from '#/features/p2p/payment-methods/paymentTypes'
import {
  FALLBACK_P2P_COINS,
  FALLBACK_P2P_FIATS,
  known,
  p2pCoinsQuery,
  p2pFiatsQuery,
  payTypesQuery,
} from './currencies'
import { levelOptions, shownAds } from './marketAds'
import { amountToAsk, DEFAULT_P2P_FILTERS, typedFilterAmount } from './marketFilters'
import { marketAdsQuery, type MarketSide } from './marketQueries'

/** Where the phone keeps the last choice for the next visit. */
const LAST_COIN = 'norvanta.p2pCoin'
const LAST_FIAT = 'norvanta.p2pFiat'

/** Begins with what the URL names, else with the choice of the last visit. */
function useChoice(asked: string | undefined, entry: string, otherwise: string) {
  // `||` passes over empty texts as well as missing ones. Storage is read at the first render
  // only, and "btc" in the URL becomes "BTC".
  const [chosen, choose] = useState(() => (asked || secureStore.readNow(entry) || otherwise).toUpperCase())
  // Runs after the first render too, so a coin named by the URL is remembered for the next visit.
  // A failed write is ignored: the choice still holds on this screen.
  useEffect(() => void secureStore.write(entry, chosen).catch(() => {}), [entry, chosen])
  return [chosen, choose] as const
}

export type Market = ReturnType<typeof useMarket>

export function useMarket() {
  const { t } = useTranslation()
  const asked = useLocalSearchParams<{ side?: string; coin?: string; fiat?: string }>()
  // Anything but "sell" means buying.
  const [side, setSide] = useState<MarketSide>(asked.side === 'sell' ? 'sell' : 'buy')
  const [coin, setCoin] = useChoice(asked.coin, LAST_COIN, 'USDT')
  const [fiat, setFiat] = useChoice(asked.fiat, LAST_FIAT, 'USD')
  const [filters, setFilters] = useState(DEFAULT_P2P_FILTERS)
  const [search, setSearch] = useState('')
  // The filter sheet acts at once, what is typed into the box only after a pause.
  const settled = useSettled(filters.amount, 500)
  const [applied, setApplied] = useState('')
  // After the sheet applies "500", both values agree and it counts at once. Typing on to "5000"
  // breaks the match, so `settled` decides until the pause of 500 ms is over.
  const amount = applied === filters.amount ? applied : settled

  const coins = known(useQuery(p2pCoinsQuery).data, FALLBACK_P2P_COINS)
  const fiats = known(useQuery(p2pFiatsQuery).data, FALLBACK_P2P_FIATS)
  // There is no fallback here: until the types are known, `payLabel` names a chosen one by its
  // code through `marketPayLabel`.
  const payTypes = useQuery(payTypesQuery(fiat)).data ?? []

  const { payType } = filters
  // An amount that can't be read, such as "0,5", is asked for as '', which means any.
  const choice = { side, coin, fiat, payType, amount: amountToAsk(amount), signedIn: useSignedIn() }
  const query = useLongList(marketAdsQuery(choice))
  const loaded = query.data?.pages.flatMap(({ rows }) => rows)
  // An ad can turn up on two pages when the list shifts between requests. The screen uses the id
  // as row key, so repeats have to go. Stays undefined until a first page is there.
  const ads = loaded && withoutRepeats(loaded, ({ id }) => id)

  return {
    side,
    setSide,
    coin,
    setCoin,
    coins,
    fiat,
    setFiat,
    fiats,
    fiatSymbol: fiats.find(({ code }) => code === fiat)?.symbol ?? '',
    payTypes,
    payLabel: payType
      ? (payTypes.find(({ methodType }) => methodType === payType)?.label ?? marketPayLabel(payType))
      : t('p2p.home.allPayments'),
    filters,
    applyFilters(next: typeof filters) {
      setFilters(next)
      // Makes `applied` equal to the new filter amount, which lets it skip the pause.
      setApplied(next.amount)
    },
    typeAmount: (typed: string) => setFilters((now) => ({ ...now, amount: typedFilterAmount(typed) })),
    search,
    setSearch,
    query,
    ads: ads && shownAds(ads, filters, search),
    hasAds: (ads?.length ?? 0) > 0,
    levels: levelOptions(ads ?? [], (n) => t('p2p.filter.levelN', { n })),
    /** Another choice begins at the top of the list. */
    choice: JSON.stringify([choice, filters.sortBy, filters.level, search]),
  }
}
