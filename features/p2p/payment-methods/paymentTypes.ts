import { readText } from '#/core/answers/readAnswer'
import { codeInWords } from '#/features/p2p/readRecord'

const OUTER_BLANKS = /^[^!-\uffff]+|[^!-\uffff]+$/g

/**
 * Ads, orders and methods write one payment type in many ways: "Bank Transfer", "BANK-TRANSFER", "bank". Two are the
 * same when this makes the same code of them.
 */
export function canonPaymentType(type: unknown): string {
  const code = readText(type)
    .replace(OUTER_BLANKS, '')
    .toUpperCase()
    .replace(/[ \t\n\v\f\r-]+/g, '_')
  return code === 'BANK' ? 'BANK_TRANSFER' : code
}

/** The same in every language: most are proper names. */
export const MARKET_PAY_LABELS: Readonly<Record<string, string>> = {
  BANK_TRANSFER: 'Bank Transfer',
  SEPA: 'SEPA',
  SWIFT: 'SWIFT',
  PAYPAL: 'PayPal',
  ALIPAY: 'Alipay',
  WECHAT: 'WeChat Pay',
  WECHAT_PAY: 'WeChat Pay',
  WISE: 'Wise',
  REVOLUT: 'Revolut',
  VENMO: 'Venmo',
  CASH_APP: 'Cash App',
  CASHAPP: 'Cash App',
  ZELLE: 'Zelle',
  UPI: 'UPI',
  IMPS: 'IMPS',
  PAYTM: 'Paytm',
  PIX: 'Pix',
  TELEGRAM: 'Telegram',
  SKRILL: 'Skrill',
  NETELLER: 'Neteller',
  PAYONEER: 'Payoneer',
}

/** The name of a payment type, as people read it. */
export function marketPayLabel(type: unknown): string {
  const code = canonPaymentType(type)
  return MARKET_PAY_LABELS[code] ?? (codeInWords(code) || 'Payment')
}
