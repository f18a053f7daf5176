import Big from 'big.js'
import { asRecord, entryOf, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import { fmtAmount } from '#/core/format/numbers'
import type { TextKey } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'

/** Who sees to the payment: the partner Banxa, or whatever other way the exchange chooses. */
export type GatewayMode = 'banxa' | 'manual'

export interface FiatCurrency {
  code: string
  name: string
  symbol: string
}

/** Stand in for the exchange's own list while there is none. */
export const FALLBACK_FIAT_CURRENCIES: readonly FiatCurrency[] = [
  { code: 'USD', name: 'US Dollar', symbol: '$' },
  { code: 'EUR', name: 'Euro', symbol: '€' },
  { code: 'GBP', name: 'British Pound', symbol: '£' },
  { code: 'INR', name: 'Indian Rupee', symbol: '₹' },
  { code: 'JPY', name: 'Japanese Yen', symbol: '¥' },
]

export const readFiatCurrency = ({ code, name, symbol }: ServerRecord): FiatCurrency => ({
  code: readText(code),
  name: readText(name),
  symbol: readText(symbol),
})

export interface BanxaStatus {
  offered: boolean
  supportedFiat: string[]
  supportedCrypto: string[]
}

export function readBanxaStatus(answer: unknown): BanxaStatus {
  const { enabled, supportedFiat, supportedCrypto } = asRecord(answer)
  const texts = (list: unknown) => (Array.isArray(list) ? list.map(readText).filter(Boolean) : [])
  return {
    offered: enabled === true,
    supportedFiat: texts(supportedFiat),
    supportedCrypto: texts(supportedCrypto),
  }
}

/** The currencies to pay with or to be paid in: those that the partner takes, or all if it takes none of them. */
export function fiatChoices(
  all: readonly FiatCurrency[],
  mode: GatewayMode,
  status: BanxaStatus | undefined,
): readonly FiatCurrency[] {
  if (mode === 'manual') return all
  const taken = all.filter(({ code }) => status?.supportedFiat.includes(code))
  return taken.length > 0 ? taken : all
}

export const coinChoices = (
  usual: readonly string[],
  mode: GatewayMode,
  status: BanxaStatus | undefined,
): readonly string[] => (mode === 'banxa' && status?.supportedCrypto.length ? status.supportedCrypto : usual)

export interface FiatOrder {
  orderNo: string
  gateway: string
  direction: string
  fiatCurrency: string
  fiatAmount: number
  cryptoCurrency: string
  cryptoAmount: number | undefined
  exchangeRate: number | undefined
  feeAmount: number | undefined
  status: string
  createdAt: string
}

export function mapFiatOrder(row: ServerRecord): FiatOrder {
  const { value, text } = reader(row)
  const number = (...names: string[]) => {
    const figure = value(...names)
    return figure === undefined ? undefined : readNumber(figure)
  }
  return {
    orderNo: text(['order_no', 'orderNo']),
    gateway: text(['gateway_name', 'gatewayName']),
    direction: readText(row.direction),
    fiatCurrency: text(['fiat_currency', 'fiatCurrency']),
    fiatAmount: number('fiat_amount', 'fiatAmount') ?? 0,
    cryptoCurrency: text(['crypto_currency', 'cryptoCurrency']),
    cryptoAmount: number('crypto_amount', 'cryptoAmount'),
    exchangeRate: number('exchange_rate'),
    feeAmount: number('fee_amount'),
    status: readText(row.status),
    createdAt: text(['created_at', 'createdAt']),
  }
}

export interface Badge {
  key: TextKey
  tone: NumTone
}
/** PENDING and PAID are named differently for a purchase and for a sale. */
export function badgesWith(
  texts: 'wallet.fiatDeposit.statusBadge' | 'wallet.fiatWithdraw.statusBadge',
  own: Record<'PENDING' | 'PAID', Badge>,
): (status: string) => Badge | undefined {
  const all: Record<string, Badge> = {
    PROCESSING: { key: `${texts}.processing`, tone: 'gold' },
    COMPLETED: { key: `${texts}.completed`, tone: 'up' },
    FAILED: { key: `${texts}.failed`, tone: 'down' },
    REJECTED: { key: `${texts}.rejected`, tone: 'down' },
    CANCELLED: { key: `${texts}.cancelled`, tone: 'plain' },
    ...own,
  }
  return (status) => entryOf(all, status)
}

export const gatewayName = ({ gateway }: FiatOrder): string => gateway.replaceAll('_', ' ')
export const fiatText = ({ fiatAmount, fiatCurrency }: FiatOrder): string =>
  `${fmtAmount(fiatAmount, 2)} ${fiatCurrency}`

/** The price of one coin. For one near 1, two decimals would be off by up to half a percent. */
export const rateText = (rate: number): string => fmtAmount(rate, rate < 10 ? 4 : 2)

/** `dollars`: coins that are worth a dollar, and get two decimals; all others get eight. */
export function coinText({ cryptoAmount, cryptoCurrency }: FiatOrder, dollars: readonly string[]): string {
  if (cryptoAmount === undefined) return cryptoCurrency
  return `${new Big(cryptoAmount).toFixed(dollars.includes(cryptoCurrency) ? 2 : 8)} ${cryptoCurrency}`
}
