import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { banxaStatusQuery, fiatCurrenciesQuery } from './fiatQueries'
import { coinChoices, FALLBACK_FIAT_CURRENCIES, fiatChoices, type GatewayMode } from './fiatRules'

export type Gateway = ReturnType<typeof useGateway>

/**
 * What the forms to buy and to sell share: gateway, currency, coin and amount. The partner is the gateway while it is
 * offered, unless the user has chosen the other one. When a currency or coin is no longer offered, the first of the
 * list replaces it, and the amount is cleared: 10,000 yen are no 10,000 dollars.
 */
export function useGateway(usualCoins: readonly string[]) {
  const offer = useQuery(banxaStatusQuery)
  const { data: status, refetch } = offer
  const currencies = useQuery(fiatCurrenciesQuery).data
  const offered = status?.offered === true
  const [typed, setTyped] = useState('')

  const [chosen, setChosen] = useState<GatewayMode>()
  const mode = offered ? (chosen ?? 'banxa') : 'manual'

  const fiats = fiatChoices(currencies?.length ? currencies : FALLBACK_FIAT_CURRENCIES, mode, status)
  const [fiat, setFiat] = useState('USD')
  if (!fiats.some(({ code }) => code === fiat)) {
    setFiat(fiats[0]!.code)
    setTyped('')
  }

  const coins = coinChoices(usualCoins, mode, status)
  const [coin, setCoin] = useState('USDT')
  if (!coins.includes(coin)) {
    setCoin(coins[0]!)
    setTyped('')
  }

  return {
    offer,
    offered,
    /** For after a refusal of the partner: its offer may be gone. */
    checkOffer: () => void refetch(),
    mode,
    setMode: setChosen,
    fiats,
    fiat,
    setFiat,
    coins,
    coin,
    setCoin,
    typed,
    setTyped,
  }
}
