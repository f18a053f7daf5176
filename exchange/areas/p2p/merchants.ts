/*
 * Registers the routes by which a person applies as merchant, edits the profile and gets the bond
 * back, and two staff controls. The merchant record hangs on the trader that the P2P engine keeps
 * for a person, and its status decides what is allowed: 0 after applying, 1 active, 6 while a
 * release waits, 4 once the bond is back, -1 when staff turn the person down. Applying takes the
 * bond out of the funding wallet; finalizing a release or a -1 from staff pays it back under the
 * merchant's id.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { balanceOf, move, type Person } from '../../people.ts'
import { utcTime } from '../../times.ts'
import { adViews } from './adViews.ts'
import { p2pOf } from './p2pEngine.ts'
import type { Merchant } from './p2pRecords.ts'

/**
 * In USDT. A Big does not change once made, so the merchant records can share this one.
 */
const BOND = new Big(500)
const DAYS = 7
const DAY = 86_400_000

/** Who may post ads: their application, their bond, and its way back. */
export default function merchants(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const views = adViews(exchange)

  exchange.get('/uc/p2p/merchant-info', { session: 'needed' }, ({ person }) => {
    const trader = p2p.traderOf(person)
    const { merchant } = trader
    if (!merchant) return { isMerchant: '0' }
    // Finalizing and cancelling a release both delete this time, so having one means that a
    // release is pending.
    const { releaseRequestedAt: asked } = merchant
    const figures = views.figuresOf(trader)
    // The flag is '1' for status 1 alone: a merchant waiting for the bond gets '0' here beside
    // status '6'. Seconds turn into minutes, so an average release of 90 goes out as 1.5.
    return {
      isMerchant: merchant.status === 1 ? '1' : '0',
      status: String(merchant.status),
      id: merchant.id,
      merchantName: merchant.name,
      bio: merchant.bio,
      country: merchant.country,
      avatar: merchant.avatar,
      bond: merchant.bond.toFixed(8),
      released: merchant.isReleased,
      releasePending: asked !== undefined,
      ...(asked !== undefined && {
        releaseRequestedAt: utcTime(asked),
        eligibleFinalizeAt: utcTime(asked + DAYS * DAY),
      }),
      timelockDays: DAYS,
      isVerified: merchant.isVerified,
      level: merchant.level,
      totalTrades: figures.totalTrades,
      completionRate: figures.completionRate * 100,
      avgReleaseTime: figures.avgReleaseTime / 60,
      globalAllowNonKycUserTrade: true,
    }
  })
  // Only looks at the balance and moves nothing; exactly 500 available is enough.
  exchange.get('/uc/p2p/margin-balance', { session: 'needed' }, ({ person }) => ({
    p2pMerchantMargin: BOND.toFixed(),
    isEnough: balanceOf(person, 'funding', 'USDT').available.gte(BOND) ? '1' : '0',
  }))
  exchange.get('/uc/p2p/user-stats', { session: 'needed' }, ({ person }) => {
    const figures = views.figuresOf(p2p.traderOf(person))
    const done = p2p.orders.filter(({ status }) => status === 8)
    // Values the coins at the exchange's price of this moment, not at the price agreed in the
    // order, so the same trades can give another sum tomorrow.
    const volume = (side: 'buyer' | 'seller') =>
      done
        .filter((order) => order[side] === person)
        .reduce((sum, { amount, coin }) => sum + amount.toNumber() * exchange.prices.of(coin), 0)
    return {
      totalTrades: figures.totalTrades,
      completedTrades: figures.completedTrades,
      avgReleaseTimeSeconds: figures.avgReleaseTime,
      positiveRatings: figures.positiveFeedback,
      negativeRatings: figures.negativeFeedback,
      totalBuyVolume: volume('buyer').toFixed(2),
      totalSellVolume: volume('seller').toFixed(2),
    }
  })

  const profile = ['name', 'bio?', 'country?', 'logo?', 'id?']
  // The name is checked before the first assignment, so a refused form leaves the record as it
  // was.
  const take = (merchant: Merchant, form: Record<string, string>) => {
    if (!form.name!.trim()) throw refuse(400, 'Merchant name is required')
    merchant.name = form.name!
    // What isn't sent stays, an empty text takes away.
    merchant.bio = form.bio ?? merchant.bio
    merchant.country = form.country ?? merchant.country
    merchant.avatar = form.logo ?? merchant.avatar
  }
  function holdBond(person: Person, form: Record<string, string>): void {
    const trader = p2p.traderOf(person)
    // Someone who applies again keeps the former id, so the movements of both bonds carry the same
    // number.
    const number = trader.merchant?.id ?? p2p.number()
    if (!move(person, 'funding', 'USDT', BOND.neg(), { kind: 'P2P_BOND', number }))
      throw refuse(500, 'Insufficient balance for the security bond')
    // A fresh record replaces the old one as a whole; level, verification and an earlier release
    // do not carry over.
    const merchant: Merchant = {
      id: number,
      name: '',
      bio: '',
      country: '',
      avatar: '',
      status: 0,
      bond: BOND,
      isReleased: false,
      level: 0,
      isVerified: false,
      type: 'new',
    }
    take(merchant, form)
    trader.merchant = merchant
  }
  exchange.post('/uc/p2p/save-merchant', { session: 'needed', form: profile }, ({ person, form }) => {
    const before = p2p.traderOf(person).merchant
    // Applying again is open after a -1 or after a finished release, as the bond has gone back in
    // both cases. Status 4 without isReleased does not count, since that bond is still held.
    if (before && before.status !== -1 && !(before.status === 4 && before.isReleased))
      throw refuse(500, 'You have already applied')
    if (person.record.realNameStatus !== 2) throw refuse(500, 'Verify your identity first')
    if (!p2p.methods.some(({ owner }) => owner === person)) throw refuse(500, 'Add a payment method first')
    holdBond(person, form)
  })

  // Any status passes, so callers that need an active merchant must check for 1 themselves.
  function merchantOf(person: Person): Merchant {
    const { merchant } = p2p.traderOf(person)
    if (!merchant) throw refuse(500, 'You are not a merchant')
    return merchant
  }
  exchange.post(
    '/uc/p2p/update-merchant-profile',
    { session: 'needed', form: profile },
    ({ person, form }) => {
      const merchant = merchantOf(person)
      take(merchant, form)
      // Orders show the trader's name, not the merchant's, so the new one has to be copied over.
      p2p.traderOf(person).name = merchant.name
    },
  )

  exchange.post('/uc/p2p/release-merchant', { session: 'needed' }, ({ person }) => {
    const merchant = merchantOf(person)
    if (merchant.status !== 1) throw refuse(500, 'Your merchant account is not active')
    // Orders count here when they were made on the person's own ads; one they took from somebody
    // else's ad does not hold up the release.
    const isBusy =
      p2p.ads.some(({ owner, isOnline, isDeleted }) => owner === person && isOnline && !isDeleted) ||
      p2p.orders.some((order) => order.ad.owner === person && p2p.isOpen(order))
    if (isBusy) throw refuse(500, 'Take your ads offline and finish your open orders first')
    // Status 6 also keeps ads from being posted or switched on during the wait, because both ask
    // for status 1.
    Object.assign(merchant, { status: 6, releaseRequestedAt: exchange.now() })
  })
  const closing = (person: Person) => {
    const merchant = merchantOf(person)
    if (merchant.releaseRequestedAt === undefined) throw refuse(500, 'No release has been requested')
    return { merchant, since: merchant.releaseRequestedAt }
  }
  exchange.post('/uc/p2p/finalize-merchant-release', { session: 'needed' }, ({ person }) => {
    const { merchant, since } = closing(person)
    // A request made on the 1st at noon can be finalized from the 8th at noon, that very moment
    // included.
    if (exchange.now() < since + DAYS * DAY) throw refuse(500, 'The waiting period has not ended')
    // Read before the record is set to zero, because the answer still has to tell the sum.
    const { bond } = merchant
    move(person, 'funding', 'USDT', bond, { kind: 'P2P_BOND_RETURN', number: merchant.id })
    // Status 4 together with isReleased is the pair that save-merchant looks for when the person
    // applies again.
    Object.assign(merchant, { status: 4, isReleased: true, bond: new Big(0) })
    delete merchant.releaseRequestedAt
    return { refundedBond: bond.toFixed(), coin: 'USDT' }
  })
  exchange.post('/uc/p2p/cancel-merchant-release', { session: 'needed' }, ({ person }) => {
    const { merchant } = closing(person)
    // The bond has not moved since the request, so going back to active needs no transfer.
    merchant.status = 1
    delete merchant.releaseRequestedAt
  })

  /** Staff set a merchant's status: { email?, status? }. Applies first for those who haven't; -1 returns the bond. */
  exchange.control('review-merchant', ({ email = exchange.demo.email, status = 1 }) => {
    const person = exchange.people.byEmail(String(email))!
    // Skips the identity and payment method checks of an application, but the bond must still be
    // covered by the balance.
    if (!p2p.traderOf(person).merchant) holdBond(person, { name: 'Dana Desk' })
    const merchant = merchantOf(person)
    merchant.status = Number(status)
    if (status === 1) p2p.traderOf(person).name = merchant.name
    if (status === -1) {
      move(person, 'funding', 'USDT', merchant.bond, { kind: 'P2P_BOND_RETURN', number: merchant.id })
      // With the bond at zero, a second -1 has nothing left to pay out.
      merchant.bond = new Big(0)
    }
  })
  /** Ends the waiting period of a merchant who wants the bond back. */
  exchange.control('bond-waited', ({ email = exchange.demo.email }) => {
    merchantOf(exchange.people.byEmail(String(email))!).releaseRequestedAt = exchange.now() - DAYS * DAY
  })
}
