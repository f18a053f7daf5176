/*
 * Opens the page of a market, with its symbol as route parameter.
 */
import { router } from 'expo-router'

export const openMarket = (symbol: string): void =>
  router.push({ pathname: '/market/[symbol]', params: { symbol } })
