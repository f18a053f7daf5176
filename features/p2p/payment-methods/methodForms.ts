import { inLatin, maskEmail } from '#/core/format/text'
import { isEmail } from '#/core/inputs/codes'
import type { PaymentMethod } from './paymentMethods'

/** What the exchange keeps of an account. */
const stored = [
  'accountName',
  'accountNumber',
  'bankName',
  'bankBranch',
  'swiftCode',
  'routingNumber',
] as const
/** An e-mail address and a phone number are kept as the account's number. */
export type MethodField = (typeof stored)[number] | 'email' | 'phone'

export interface PaymentMethodFormType {
  value: string
  /** In the order of the form. */
  fields: readonly MethodField[]
  /** Required besides the account holder's name, which every type needs. */
  required: readonly MethodField[]
}

const byEmail = { fields: ['accountName', 'email'], required: ['email'] } as const
const byEmailOrPhone = { fields: ['accountName', 'email', 'phone'], required: ['email'] } as const
const byPhone = { fields: ['accountName', 'phone'], required: ['phone'] } as const
const byNumber = { fields: ['accountName', 'accountNumber'], required: ['accountNumber'] } as const
const bankTransfer = {
  value: 'Bank Transfer',
  fields: stored,
  required: ['accountNumber', 'bankName'],
} as const

export const PAYMENT_METHOD_TYPES: readonly PaymentMethodFormType[] = [
  bankTransfer,
  { value: 'PayPal', ...byEmail },
  { value: 'Wise', ...byEmail },
  { value: 'Revolut', ...byEmailOrPhone },
  { value: 'Zelle', ...byEmailOrPhone },
  { value: 'Cash App', ...byPhone },
  { value: 'Venmo', ...byPhone },
  { value: 'Alipay', ...byNumber },
  { value: 'WeChat', ...byNumber },
  { value: 'Telegram', ...byNumber },
]

/** A type that this form doesn't know has the fields of a bank transfer. */
export const formTypeOf = (name: string): PaymentMethodFormType =>
  PAYMENT_METHOD_TYPES.find(({ value }) => value === name) ?? bankTransfer

export const METHOD_CURRENCIES =
  'USD EUR GBP CNY JPY KRW AUD CAD CHF HKD SGD TRY BRL INR AED NGN VND THB MYR PHP'.split(' ')

export interface MethodDraft {
  methodType: string
  values: Partial<Record<MethodField, string>>
  label: string
  currency: string
  qrCodeUrl: string
}

export function draftOf(method: PaymentMethod | undefined): MethodDraft {
  if (!method)
    return { methodType: bankTransfer.value, values: {}, label: '', currency: 'USD', qrCodeUrl: '' }
  const { label, currency, qrCodeUrl, accountNumber } = method
  const methodType = method.methodType || bankTransfer.value
  const { fields } = formTypeOf(methodType)
  const values: MethodDraft['values'] = Object.fromEntries(stored.map((name) => [name, method[name]]))
  const other = (['email', 'phone'] as const).find((name) => fields.includes(name))
  if (other) Object.assign(values, { accountNumber: '', [other]: accountNumber })
  return { methodType, values, label, currency: currency || 'USD', qrCodeUrl }
}

/** Keeps only the account holder's name of `values`: another type has other fields and another QR code. */
export const withType = (draft: MethodDraft, methodType: string): MethodDraft =>
  methodType === draft.methodType
    ? draft
    : { ...draft, methodType, values: { accountName: draft.values.accountName ?? '' }, qrCodeUrl: '' }

const words: readonly MethodField[] = ['accountName', 'bankName', 'bankBranch']
function valueOf({ values }: MethodDraft, field: MethodField): string {
  const typed = values[field] ?? ''
  return (words.includes(field) ? typed : inLatin(typed)).trim()
}

export const missingField = (draft: MethodDraft): MethodField | undefined =>
  (['accountName', ...formTypeOf(draft.methodType).required] as const).find(
    (field) => valueOf(draft, field) === '',
  )

/** The account's number, or the e-mail address or phone number in its place: a required one before an optional one. */
function accountNumberOf(draft: MethodDraft): string {
  const { fields, required } = formTypeOf(draft.methodType)
  const places = (['accountNumber', 'email', 'phone'] as const).filter((name) => fields.includes(name))
  const filled = places.filter((name) => valueOf(draft, name) !== '')
  const chosen = filled.find((name) => required.includes(name)) ?? filled[0]
  return chosen ? valueOf(draft, chosen) : ''
}

/**
 * The request that saves a method. What the user has emptied goes out as an empty text: left out, it would stay, and
 * people would go on paying by an old QR code or to an old bank.
 */
export function methodRequest(draft: MethodDraft, before: PaymentMethod | undefined): Record<string, string> {
  const details = stored.map((name) => [
    name,
    // What the type's form doesn't show is sent as it was: `withType` has emptied what belonged to another type.
    name === 'accountNumber' ? accountNumberOf(draft) : valueOf(draft, name),
  ])
  const now = {
    label: draft.label.trim(),
    qrCodeUrl: draft.qrCodeUrl,
    ...Object.fromEntries(details),
  } as Record<'label' | 'qrCodeUrl' | (typeof stored)[number], string>
  const names = Object.keys(now) as (keyof typeof now)[]
  return {
    methodType: draft.methodType,
    currency: draft.currency,
    ...(before && { id: before.id }),
    ...Object.fromEntries(
      names.filter((name) => now[name] !== '' || before?.[name]).map((name) => [name, now[name]]),
    ),
  }
}

/** Keeps the number from somebody who looks over the shoulder. */
export const maskedNumber = (number: string): string =>
  number.length > 4 ? `****${number.slice(-4)}` : number

/** Tells accounts apart: of most e-mail addresses the last four characters are the same. */
export const numberHint = (number: string): string =>
  isEmail(number) ? maskEmail(number) : maskedNumber(number)

/** One line to choose an account by. The number stands first, where it is never cut off: often only that differs. */
export const methodLine = ({ accountNumber, bankName, label, accountName }: PaymentMethod): string =>
  [numberHint(accountNumber), bankName, label || accountName].filter(Boolean).join(' · ')
