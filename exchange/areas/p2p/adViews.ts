/*
 * Turns the records of traders and ads into the objects that the routes send. An offer joins an
 * ad's row with its owner's profile, which in turn includes the figures from figuresOf. Everything
 * is worked out anew on each call from the P2P engine's state, so finished orders, ratings and
 * price changes show at once.
 */
import type { Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { p2pOf } from './p2pEngine.ts'
import type { Ad, Trader } from './p2pRecords.ts'
import { fiatRates } from './p2pTraders.ts'

export const merchantLevels = ['Normal', 'Silver', 'Gold', 'Diamond']

/** What the exchange tells of traders and ads; some figures come as texts, others as numbers. */
export function adViews(exchange: Exchange) {
  const p2p = p2pOf(exchange)

  // Adds the orders kept by the engine to the trader's past figures. Orders count from status 7
  // up, on either side, and 8 alone counts as completed. With 98 of 100 past trades completed, one
  // more at 8 and one at 7 give 99 / 102, or 0.9706.
  function figuresOf({ person, past, ratings }: Trader) {
    const own = p2p.orders.filter(
      ({ status, buyer, seller }) => status > 6 && [buyer, seller].includes(person),
    )
    const done = past.completed + own.filter(({ status }) => status === 8).length
    const trades = past.trades + own.length
    // Past trades bring feedback by a fixed share, 4 percent positive and 0.2 percent negative, so
    // 1000 of them give 40 and 2 before real ratings are added.
    const positive = Math.round(past.trades * 0.04) + ratings.filter((one) => one.isPositive).length
    return {
      totalTrades: trades,
      completedTrades: done,
      completionRate: trades > 0 ? Number((done / trades).toFixed(4)) : 0,
      avgReleaseTime: past.releaseSeconds,
      avgPayTime: past.paySeconds,
      positiveFeedback: positive,
      negativeFeedback: Math.round(past.trades * 0.002) + ratings.filter((one) => !one.isPositive).length,
    }
  }

  // Somebody who is no merchant gets level 0 but no level name or type, which tells them from a
  // merchant at level 0, 'Normal'. An empty merchant avatar falls back to the trader's own.
  const traderView = (trader: Trader) => {
    const { person, publicId, name, avatar, isOnline, registeredDays, merchant } = trader
    return {
      uid: person.id,
      publicId,
      name,
      avatar: merchant?.avatar || avatar,
      onlineStatus: isOnline ? 1 : 0,
      registeredDays,
      isVerified: merchant?.isVerified ? 1 : 0,
      merchantType: merchant?.type ?? null,
      merchantLevel: merchant?.level ?? 0,
      merchantLevelName: merchant ? merchantLevels[merchant.level] : null,
      ...figuresOf(trader),
    }
  }

  const price = (ad: Ad) => p2p.priceOf(ad).toFixed()
  // A missing floatRatio means a fixed price; a ratio of 0 still means a floating one. Floating
  // ads send price '0', so effectivePrice is the one to show for both kinds. Their marketPrice
  // takes a rate of 1 for a fiat without one. Method names are put in the form of codes: 'Bank
  // Transfer' becomes BANK_TRANSFER.
  const adRow = (ad: Ad) => ({
    id: ad.id,
    publicId: ad.publicId,
    uid: ad.owner.id,
    direction: ad.sells ? 1 : 0,
    currencyName: ad.coin,
    fiatCurrency: ad.fiat,
    priceType: ad.floatRatio === undefined ? 1 : 2,
    price: ad.floatRatio === undefined ? ad.price.toFixed() : '0',
    effectivePrice: price(ad),
    ...(ad.floatRatio !== undefined && {
      floatRatio: ad.floatRatio,
      marketPrice: (exchange.prices.of(ad.coin) * (fiatRates[ad.fiat] ?? 1)).toFixed(2),
    }),
    totalAmount: ad.total.toFixed(8),
    surplusAmount: ad.surplus.toFixed(8),
    minAmount: ad.min.toFixed(2),
    maxAmount: ad.max.toFixed(2),
    dealTime: ad.dealTime,
    status: ad.isOnline ? 1 : 0,
    remark: ad.remark,
    country: ad.country || null,
    requireKyc: ad.requireKyc ? 1 : 0,
    requireRegisteredDays: ad.requireRegisteredDays,
    requireMinTrades: ad.requireMinTrades,
    paymentMethods: ad.methods.map(({ id, methodType, label }) => ({
      id,
      methodType: methodType.toUpperCase().replaceAll(' ', '_'),
      label: label || undefined,
    })),
  })

  // autoReply is added by ownAd alone, so offers don't give it away. isFor lets a visitor without
  // a session see each ad, as there is nobody to be blocked.
  return {
    figuresOf,
    traderView,
    /** An ad as its owner edits it. */
    ownAd: (ad: Ad) => ({ ...adRow(ad), autoReply: ad.autoReply }),
    /** An ad as everybody else sees it. */
    offer(ad: Ad) {
      const trader = p2p.traderOf(ad.owner)
      return { ...adRow(ad), merchantName: trader.name, trader: traderView(trader) }
    },
    /** Whether this person sees the ad: not when either has blocked the other. */
    isFor: (person: Person | undefined, { owner }: Ad) =>
      !person || (!p2p.hasBlocked(owner, person) && !p2p.hasBlocked(person, owner)),
  }
}
