/*
 * Keeps price alerts in memory for as long as the exchange runs. Creating one works out a fixed
 * target and a direction, and a timer compares these with the coin's price. The timer marks the
 * row itself, which is the object the list route returns, so a fired alert shows up there without
 * further steps.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

interface Alert {
  person: Person
  id: number
  /**
   * The alert as the list route returns it. Its target is text of 8 significant digits, while the
   * comparison uses the unrounded number in target.
   */
  row: Record<string, unknown>
  coin: string
  above: boolean
  target: number
}

/** Alerts that fire when the drifting price passes their target. */
export default function priceAlerts(exchange: Exchange): void {
  let enabled = true
  let alerts: Alert[] = []
  let nextId = 1
  exchange.control('price-alerts', ({ on }) => void (enabled = on === true))

  exchange.get('/uc/price-alert/enabled', { session: 'optional' }, () => enabled)
  exchange.get('/uc/price-alert/list', { session: 'needed' }, ({ person }) =>
    alerts.filter((alert) => alert.person === person).map(({ row }) => row),
  )
  exchange.delete('/uc/price-alert/delete/:id', { session: 'needed' }, ({ person, params }) => {
    // Somebody else's alert is kept, so deleting it ends in the same 404 as an id that does not
    // exist.
    const kept = alerts.filter((alert) => alert.person !== person || `${alert.id}` !== params.id)
    if (kept.length === alerts.length) throw refuse(404, 'This alert does not exist any more.')
    alerts = kept
  })

  const form = [
    'symbol',
    'market',
    'note?',
    'recurring?',
    'source',
    'conditionType?',
    'targetPrice?',
    'percent?',
  ]
  exchange.post('/uc/price-alert/create', { session: 'needed', form }, ({ person, form: sent }) => {
    // The coin part matches as little as possible, so "BTCBUSD" splits into BTC and BUSD, not BTCB
    // and USD.
    const [, coin = ''] = /^([A-Z0-9]+?)(USDT|USDC|BUSD|USD)$/.exec(sent.symbol!) ?? []
    const price = exchange.prices.of(coin)
    if (!price) throw refuse(500, `There is no market ${sent.symbol}.`)
    const percent = Number(sent.percent ?? 0)
    // A percentage wins over a target price: 5 at a price of 200 gives 210, and -5 gives 190 with
    // the direction below. A percentage of 0 counts as none.
    const target = percent ? price * (1 + percent / 100) : Number(sent.targetPrice)
    // Written as a negation so that NaN, which a missing target price becomes, is refused too.
    if (!(target > 0)) throw refuse(500, 'The target price is missing.')
    const above = percent ? percent > 0 : sent.conditionType === 'ABOVE'
    const id = nextId++
    const row = {
      id,
      symbol: sent.symbol,
      market: sent.market,
      conditionType: above ? 'ABOVE' : 'BELOW',
      targetPrice: String(Number(target.toPrecision(8))),
      ...(sent.note && { note: sent.note }),
      recurring: sent.recurring === '1' ? 1 : 0,
      source: sent.source,
      is_triggered: 0,
      triggerCount: 0,
      ...(percent && { percentMove: String(percent), basePrice: Number(price.toPrecision(8)) }),
    }
    alerts.push({ person, id, row, coin, above, target })
    return { id }
  })

  exchange.every(1000, () => {
    for (const { row, coin, above, target } of alerts) {
      const price = exchange.prices.of(coin)
      // Reaching the target exactly is enough to fire. An alert that has fired is skipped from
      // then on, so its count goes up once.
      if (row.is_triggered || (above ? price < target : price > target)) continue
      row.is_triggered = '1'
      row.triggerCount = Number(row.triggerCount) + 1
    }
  })
}
