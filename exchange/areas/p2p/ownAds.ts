/*
 * Lets merchants list, post, edit, switch and delete their own ads. The ads live in the engine's
 * list, and the routes for a single ad search only the caller's undeleted ones, so somebody else's
 * id is answered like an unknown one. Form texts go through read, which turns them into ad fields
 * or refuses. Coins of a selling ad leave the funding wallet on posting, orders then draw on its
 * surplus in the engine, and deleting the ad returns the rest.
 */
import Big from 'big.js'
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import { move, type Person } from '../../people.ts'
import { adViews } from './adViews.ts'
import { p2pOf } from './p2pEngine.ts'
import type { Ad } from './p2pRecords.ts'
import { newAd } from './p2pTraders.ts'

const common = [
  'fiatCurrency',
  'priceType',
  'minAmount',
  'maxAmount',
  'dealTime',
  'paymentMethodIds',
  'requireKyc',
  'autoReply',
  'remark',
  'requireRegisteredDays?',
  'requireMinTrades?',
  'country?',
  'floatRatio?',
  'price',
]

/** What a merchant offers. */
export default function ownAds(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  const views = adViews(exchange)
  // Deleted ads stay in p2p.ads, because orders keep pointing to them. The filter makes a new
  // array, so the list route can sort it without disturbing the engine's order.
  const own = (person: Person) => p2p.ads.filter(({ owner, isDeleted }) => owner === person && !isDeleted)
  function find(person: Person, id: string | undefined): Ad {
    const ad = own(person).find((one) => String(one.id) === id)
    if (!ad) throw refuse(404, 'Advertisement not found')
    return ad
  }
  function needMerchant(person: Person): void {
    if (p2p.traderOf(person).merchant?.status !== 1) throw refuse(500, 'Only merchants can post ads')
  }

  exchange.post(
    '/uc/p2p/my-advertisements',
    { session: 'needed', form: ['pageNo', 'pageSize', 'status?'] },
    ({ person, form }) => {
      const found = own(person)
        .filter(({ isOnline }) => form.status === undefined || isOnline === (form.status === '1'))
        .sort((one, other) => other.at - one.at)
      return { content: pageOf(found, form).map(views.ownAd), total: found.length }
    },
  )

  function number(form: Record<string, string>, field: string): Big {
    // Tested before Big sees the text, as Big throws an error of its own on bad input. Lets "-2.5"
    // through, which a float ratio may need, so callers check the sign; "1e5", ".5" and a missing
    // field are refused.
    if (!/^-?\d+(\.\d+)?$/.test(form[field] ?? ''))
      throw refuse(400, `${field} "${form[field]}" is no number`)
    return new Big(form[field]!)
  }
  function read(person: Person, form: Record<string, string>): Partial<Ad> {
    // An empty text splits into one empty id, which matches no method and is refused, so an ad has
    // at least one.
    const ids = form.paymentMethodIds!.split(',')
    const methods = ids.map((id) => {
      const method = p2p.methods.find((one) => one.owner === person && String(one.id) === id)
      if (!method) throw refuse(500, `Payment method ${id} does not exist`)
      if (['REJECTED', 'BLOCKED'].includes(method.adminStatus))
        throw refuse(500, 'A payment method cannot be used')
      return method
    })
    const [min, max] = [number(form, 'minAmount'), number(form, 'maxAmount')]
    if (!min.gt(0) || !min.lt(max)) throw refuse(500, 'Invalid limits')
    // A floating ad gets its price from the engine: at a market worth of 100, a ratio of -2 makes
    // 98.00. The price sent along must be a number but is not used then.
    const floats = form.priceType === '2'
    if (!floats && !number(form, 'price').gt(0)) throw refuse(500, 'Invalid price')
    // A field that isn't sent yields no key, so an update leaves the old value; an empty text sets
    // 0.
    const count = (field: string) =>
      form[field] === undefined ? {} : { [field]: form[field] === '' ? 0 : number(form, field).toNumber() }
    // The floatRatio key is there even when undefined: an update that turns to a fixed price has
    // to overwrite the old ratio, or the engine would go on floating.
    return {
      fiat: form.fiatCurrency!,
      price: number(form, 'price'),
      floatRatio: floats ? number(form, 'floatRatio').toNumber() : undefined,
      min,
      max,
      dealTime: number(form, 'dealTime').toNumber(),
      methods,
      requireKyc: form.requireKyc === '1',
      autoReply: form.autoReply!,
      remark: form.remark!,
      ...count('requireRegisteredDays'),
      ...count('requireMinTrades'),
      ...(form.country !== undefined && { country: form.country }),
    }
  }

  exchange.post(
    '/uc/p2p/save-advertisement',
    { session: 'needed', form: [...common, 'direction', 'currencyName', 'totalAmount'] },
    ({ person, form }) => {
      needMerchant(person)
      const total = number(form, 'totalAmount')
      const sells = form.direction === '1'
      const coin = form.currencyName!
      const fields = read(person, form)
      const ad = newAd(p2p, person, exchange.now(), { ...fields, total, sells, coin, isBacked: sells })
      // The ad must exist first, since its id names the movement, but it joins the list only once
      // the coins are taken.
      if (sells && !move(person, 'funding', coin, total.neg(), { kind: 'P2P_AD', number: ad.id }))
        throw refuse(500, `Insufficient ${coin} in your funding wallet`)
      p2p.ads.push(ad)
      return { id: ad.id }
    },
  )
  exchange.post(
    '/uc/p2p/update-advertisement',
    { session: 'needed', form: [...common, 'adId'] },
    ({ person, form }) => {
      needMerchant(person)
      // Direction, coin and total are not in this form, so the coins already held keep matching
      // the ad.
      Object.assign(find(person, form.adId), read(person, form))
    },
  )
  exchange.post(
    '/uc/p2p/toggle-ad-status',
    { session: 'needed', form: ['adId', 'status'] },
    ({ person, form }) => {
      // Switching off needs no active merchant, so ads can be taken down in any status.
      if (form.status === '1') needMerchant(person)
      find(person, form.adId).isOnline = form.status === '1'
    },
  )
  exchange.post('/uc/p2p/delete-advertisement', { session: 'needed', form: ['adId'] }, ({ person, form }) => {
    const ad = find(person, form.adId)
    if (p2p.orders.some((order) => order.ad === ad && p2p.isOpen(order)))
      throw refuse(500, 'Finish the open orders of this ad first')
    ad.isDeleted = true
    // Returns the surplus, not the total: of 1000 posted with 300 sold, 700 go back.
    if (ad.isBacked) move(person, 'funding', ad.coin, ad.surplus, { kind: 'P2P_AD_RETURN', number: ad.id })
  })
}
