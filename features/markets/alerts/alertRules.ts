/*
 * Turns typed text and server records into what the alert form sends and the list shows, using
 * pure functions. Symbols are compared through normalizeAlertSymbol, so the options, the search
 * and the form agree on one spelling. Records are read tolerantly, since a flag may arrive as a
 * boolean, a number or a string. alertState sorts the alerts, and alertPage builds on that to
 * decide what is visible.
 */
import { readText, type ServerRecord } from '#/core/answers/readAnswer'
import { plain, readAmount } from '#/core/format/amount'
import { inLatin } from '#/core/format/text'

export type AlertCondition = 'ABOVE' | 'BELOW'

const ALERT_QUOTES = ['USDT', 'USDC', 'BUSD', 'USD']
/**
 * Both bounds are inclusive and apply to the signed value: a fall of 99 gives -99 and passes, a
 * fall of 99.5 gives -99.5 and does not.
 */
const PERCENT_MIN = -99
const PERCENT_MAX = 1000

/**
 * Makes BTC/USDT, btc_usdt and btc-usdt all BTCUSDT. Text made only of separators and spaces
 * becomes empty, which has to be handled as no symbol.
 */
export const normalizeAlertSymbol = (text: string): string =>
  inLatin(text)
    .trim()
    .toUpperCase()
    .replace(/[/_\-\s]/g, '')

export function isUsdQuoted(symbol: string): boolean {
  const name = normalizeAlertSymbol(symbol)
  // The length check asks for something before the quote: BTCUSDT passes, USDT alone doesn't.
  return ALERT_QUOTES.some((quote) => name.endsWith(quote) && name.length > quote.length)
}

/**
 * Fifteen digits drop the noise of binary fractions: 0.30000000000000004 becomes 0.3.
 */
const shortest = (value: number) => Number(value.toPrecision(15))

/** The percentage for the server, negative for a fall; or what is wrong with the typed text. */
export function signedPercent(condition: AlertCondition, text: string): number | 'nan' | 'zero' | 'range' {
  const size = Number(readAmount(text.replace('%', '')) ?? NaN)
  if (!Number.isFinite(size)) return 'nan'
  const value = condition === 'BELOW' ? -size : size
  // Minus zero also equals 0, so a fall of 0 is caught here.
  if (value === 0) return 'zero'
  return value < PERCENT_MIN || value > PERCENT_MAX ? 'range' : shortest(value)
}

export type PriceAlertRecord = ServerRecord

const isTrue = (value: unknown) => value === true || value === 1
export const isRecurring = (alert: PriceAlertRecord): boolean => isTrue(alert.recurring)

/**
 * A repeating alert that has fired is rearming, not finished, and splitAlerts therefore keeps it
 * among the armed ones.
 */
export function alertState(alert: PriceAlertRecord): 'armed' | 'rearming' | 'triggered' {
  const triggered =
    alert.triggered === true ||
    [alert.isTriggered, alert.is_triggered].some((flag) => isTrue(flag) || flag === '1') ||
    readText(alert.status).toUpperCase() === 'TRIGGERED'
  if (!triggered) return 'armed'
  return isRecurring(alert) ? 'rearming' : 'triggered'
}

export function splitAlerts(alerts: PriceAlertRecord[]) {
  return {
    armed: alerts.filter((alert) => alertState(alert) !== 'triggered'),
    triggered: alerts.filter((alert) => alertState(alert) === 'triggered'),
  }
}

export function paginateAlerts(alerts: PriceAlertRecord[], limit: number) {
  // At least one row is taken even for a limit of 0, so alertPage must not call this for triggered
  // alerts when no room is left.
  const visible = alerts.slice(0, Math.max(1, limit))
  const remaining = alerts.length - visible.length
  return { visible, remaining, hasMore: remaining > 0 }
}

/** Armed alerts come first; triggered ones fill the room that is left. */
export function alertPage(alerts: PriceAlertRecord[], limit: number) {
  const { armed, triggered } = splitAlerts(alerts)
  const first = paginateAlerts(armed, limit)
  const room = limit - first.visible.length
  // With 3 armed, 20 triggered and a limit of 10, room is 7 and 13 stay hidden. With 10 armed
  // there is no room, and a single triggered alert is enough to make hasMore true.
  const second = room > 0 ? paginateAlerts(triggered, room) : { visible: [], hasMore: triggered.length > 0 }
  return {
    armed: first.visible,
    armedCount: armed.length,
    triggered: second.visible,
    triggeredCount: triggered.length,
    hasMore: first.hasMore || second.hasMore,
  }
}

/** The move that a percentage alert waits for, and the price from which it is measured. */
export function alertPercentInfo(alert: PriceAlertRecord): { pct: string; base: string } | undefined {
  const move = Number(alert.percentMove ?? NaN)
  const base = Number(alert.basePrice ?? NaN)
  // NaN is not above 0, so a missing or unreadable base price ends here too.
  if (!Number.isFinite(move) || move === 0 || !(base > 0 && base < Infinity)) return undefined
  return { pct: `${move > 0 ? '+' : '-'}${plain(shortest(Math.abs(move)))}%`, base: plain(shortest(base)) }
}

/** The target price as the server writes it, but 0.00000021 instead of 2.1e-7. */
export function alertTarget(alert: PriceAlertRecord): string {
  const target = readText(alert.targetPrice)
  return /^\d+(\.\d+)?e-\d\d?$/i.test(target) ? plain(target) : target
}

export function alertSourceKind(alert: PriceAlertRecord): 'telegram' | 'app' | undefined {
  const source = readText(alert.source).toUpperCase()
  if (source === 'TELEGRAM') return 'telegram'
  return source === 'MOBILE' ? 'app' : undefined
}

export function alertFiredCount(alert: PriceAlertRecord): number | undefined {
  const count = Number(alert.triggerCount)
  return isRecurring(alert) && count >= 1 ? count : undefined
}

export interface AlertPairOption {
  symbol: string
  /** The pair as the price list writes it; for a custom one the same as `symbol`. */
  displayLabel: string
  /** Made from what was typed, for a symbol that is not on the list. */
  isCustom?: true
}

export function buildAlertPairOptions(pairs: string[]): AlertPairOption[] {
  const options = new Map<string, AlertPairOption>()
  for (const displayLabel of pairs) {
    const symbol = normalizeAlertSymbol(displayLabel)
    // The first spelling of a symbol wins, and the map keeps the order of the price list.
    if (symbol !== '' && !options.has(symbol)) options.set(symbol, { symbol, displayLabel })
  }
  return [...options.values()]
}

export function filterAlertPairOptions(options: AlertPairOption[], search: string): AlertPairOption[] {
  const wanted = normalizeAlertSymbol(search)
  if (wanted === '') return options
  const found = options.filter(
    ({ symbol, displayLabel }) =>
      symbol.includes(wanted) || normalizeAlertSymbol(displayLabel).includes(wanted),
  )
  // A search for btc finds BTC/USDT but no symbol equal to BTC, so a custom BTC is added last. For
  // btcusdt the match is exact and nothing is added, which keeps the symbols unique.
  const exact = found.some(({ symbol }) => symbol === wanted)
  return exact ? found : [...found, { symbol: wanted, displayLabel: wanted, isCustom: true }]
}
