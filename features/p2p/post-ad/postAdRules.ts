import Big from 'big.js'
import { exactNumber, readList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { plain, positive, readAmount } from '#/core/format/amount'
import { inLatin } from '#/core/format/text'
import { hasId } from '#/features/p2p/market/adRecord'
import { isRefused, type PaymentMethod } from '#/features/p2p/payment-methods/paymentMethods'
import { canonPaymentType } from '#/features/p2p/payment-methods/paymentTypes'
import { normalizePaymentWindow } from './paymentWindows'

export type PriceMode = 'fixed' | 'floating'

/** The form as it stands; each way of pricing keeps its own text. */
export interface AdDraft {
  /** What the advertiser does with the coin. */
  side: 'buy' | 'sell'
  coin: string
  fiat: string
  priceMode: PriceMode
  price: string
  /** Per cent above the market price; below it with a minus. */
  margin: string
  total: string
  min: string
  max: string
  /** Minutes to pay in. */
  dealTime: number
  /** Payment methods, in the order in which the user ticked them. */
  methodIds: readonly string[]
  remark: string
  autoReply: string
  requireKyc: boolean
  minDays: string
  minTrades: string
  country: string
}

export const NEW_AD: AdDraft = {
  side: 'sell',
  coin: 'USDT',
  fiat: 'USD',
  priceMode: 'fixed',
  price: '',
  margin: '0',
  total: '',
  min: '',
  max: '',
  dealTime: 15,
  methodIds: [],
  remark: '',
  autoReply: '',
  requireKyc: false,
  minDays: '',
  minTrades: '',
  country: '',
}

export function draftOfAd(ad: ServerRecord): AdDraft {
  const floats = exactNumber(ad.priceType) === 2
  const count = (value: unknown) => ((exactNumber(value) ?? 0) > 0 ? readText(value) : '')
  return {
    side: exactNumber(ad.direction) === 0 ? 'buy' : 'sell',
    coin: readText(ad.currencyName ?? 'USDT'),
    fiat: readText(ad.fiatCurrency ?? 'USD'),
    priceMode: floats ? 'floating' : 'fixed',
    price: floats ? '' : asTyped(ad.price),
    margin: floats ? readText(ad.floatRatio ?? '0') : '0',
    total: asTyped(ad.totalAmount),
    min: asTyped(ad.minAmount),
    max: asTyped(ad.maxAmount),
    dealTime: normalizePaymentWindow(ad.dealTime),
    methodIds: readList(ad.paymentMethods)
      .map(({ id }) => readText(id))
      .filter(hasId),
    remark: readText(ad.remark),
    autoReply: readText(ad.autoReply),
    requireKyc: exactNumber(ad.requireKyc) === 1,
    minDays: count(ad.requireRegisteredDays),
    minTrades: count(ad.requireMinTrades),
    country: readText(ad.country),
  }
}

/** A price belongs to one coin and one currency: when either changes, it has to be typed anew. */
export function changedDraft(draft: AdDraft, part: Partial<AdDraft>): AdDraft {
  const next = { ...draft, ...part }
  return next.coin === draft.coin && next.fiat === draft.fiat ? next : { ...next, price: '' }
}

/** The exchange writes "1.00000000" where somebody has typed 1. */
function asTyped(value: unknown): string {
  const text = readText(value)
  return readAmount(text) ? plain(text) : text
}

/** Undefined for text that is no number: a margin of "2,5" must become neither 25 nor 0. */
export function readMargin(typed: string): Big | undefined {
  const text = inLatin(typed).trim()
  if (text === '') return new Big(0)
  const size = readAmount(text.replace(/^[-+]/, ''))
  return size && (text.startsWith('-') ? size.neg() : size)
}

/** For a field with a whole number: keeps up to five digits, without leading zeros. */
export const typedCount = (typed: string): string =>
  typed
    .replace(/\D/g, '')
    .replace(/^0+(?=\d)/, '')
    .slice(0, 5)

export interface AdSurroundings {
  isEdit: boolean
  /** The user's own payment methods, once they are known. */
  methods: readonly PaymentMethod[] | undefined
  /** The payment types of the currency, once they are known. */
  accepted: readonly string[] | undefined
  /** What the funding wallet holds of the coin, once that is known. */
  balance: Big | undefined
}

export type MethodState = 'eligible' | 'refused' | 'disabled' | 'typeOff'

/** Until the currency's types are known every usable method will do: the exchange checks it anyway. */
export function methodState(
  { usable, adminStatus, methodType }: PaymentMethod,
  accepted: AdSurroundings['accepted'],
): MethodState {
  if (!usable) return isRefused(adminStatus) ? 'refused' : 'disabled'
  const isAccepted = accepted?.some((type) => canonPaymentType(type) === canonPaymentType(methodType))
  return isAccepted === false ? 'typeOff' : 'eligible'
}

/** The ticked methods that the user still has: nobody can untick what they can't see. */
export const chosenMethods = (
  { methodIds }: AdDraft,
  methods: AdSurroundings['methods'],
): readonly string[] =>
  methods ? methodIds.filter((id) => methods.some((method) => method.id === id)) : methodIds

export type AdProblem =
  | { kind: 'errPrice' | 'margin' | 'errTotal' | 'errLimits' | 'errMinMax' | 'errNoPayment' }
  | { kind: 'errBalance'; balance: Big }
  | { kind: 'methods'; methods: Record<Exclude<MethodState, 'eligible'>, PaymentMethod[]> }

/** The first thing that keeps the ad from being posted. */
export function adProblem(draft: AdDraft, around: AdSurroundings): AdProblem | undefined {
  const { isEdit, methods = [], accepted, balance } = around
  if (draft.priceMode === 'fixed' && !positive(draft.price)) return { kind: 'errPrice' }
  if (draft.priceMode === 'floating' && !readMargin(draft.margin)) return { kind: 'margin' }
  const total = positive(draft.total)
  if (!isEdit && !total) return { kind: 'errTotal' }
  const [min, max] = [positive(draft.min), positive(draft.max)]
  if (!min || !max) return { kind: 'errLimits' }
  if (min.gte(max)) return { kind: 'errMinMax' }

  const chosen = chosenMethods(draft, around.methods)
  if (chosen.length === 0) return { kind: 'errNoPayment' }
  const inState = (state: MethodState) =>
    methods.filter((method) => chosen.includes(method.id) && methodState(method, accepted) === state)
  const unfit = { refused: inState('refused'), disabled: inState('disabled'), typeOff: inState('typeOff') }
  if (Object.values(unfit).some((list) => list.length > 0)) return { kind: 'methods', methods: unfit }
  if (!isEdit && draft.side === 'sell' && balance && total?.gt(balance))
    return { kind: 'errBalance', balance }
  return undefined
}

export type AdForm = Record<string, string | number | undefined>

const NONE = new Big(0)
const sum = (typed: string) => plain(readAmount(typed) ?? NONE)

/** What is sent of a form that has passed the checks. Side, coin and quantity of an ad never change. */
export function adForm(
  draft: AdDraft,
  {
    methods,
    needsIdentity,
    adId,
  }: Pick<AdSurroundings, 'methods'> & { needsIdentity: boolean; adId?: string },
): AdForm {
  const isEdit = adId !== undefined
  const floats = draft.priceMode === 'floating'
  // In an edit, a field that is left out keeps its old value.
  const orNothing = (text: string) => text || (isEdit ? '' : undefined)
  return {
    fiatCurrency: draft.fiat,
    priceType: floats ? 2 : 1,
    minAmount: sum(draft.min),
    maxAmount: sum(draft.max),
    dealTime: draft.dealTime,
    paymentMethodIds: chosenMethods(draft, methods).join(','),
    requireKyc: draft.requireKyc || needsIdentity ? 1 : 0,
    autoReply: draft.autoReply,
    remark: draft.remark,
    requireRegisteredDays: orNothing(draft.minDays),
    requireMinTrades: orNothing(draft.minTrades),
    country: orNothing(draft.country.trim()),
    ...(floats && { floatRatio: plain(readMargin(draft.margin) ?? NONE) }),
    price: floats ? 0 : sum(draft.price),
    ...(isEdit
      ? { adId }
      : {
          direction: draft.side === 'buy' ? 0 : 1,
          currencyName: draft.coin,
          totalAmount: sum(draft.total),
        }),
  }
}
