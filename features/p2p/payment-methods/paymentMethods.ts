import type { QueryClient } from '@tanstack/react-query'
import { exactNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiGet } from '#/core/api/client'

/** One account of the user's own on which money of a trade arrives. */
export interface PaymentMethod {
  id: string
  methodType: string
  accountName: string
  /** For types without an account number, the e-mail address or phone number. */
  accountNumber: string
  bankName: string
  bankBranch: string
  swiftCode: string
  routingNumber: string
  qrCodeUrl: string
  /** The user's own name for the account. */
  label: string
  currency: string
  isDefault: boolean
  /** PENDING, APPROVED, REJECTED, BLOCKED, or nothing. */
  adminStatus: string
  blockedReason: string
  /** Trades may be paid to this account. */
  usable: boolean
}

export const isRefused = (adminStatus: string) => adminStatus === 'REJECTED' || adminStatus === 'BLOCKED'

export function mapMethod(row: ServerRecord): PaymentMethod {
  const adminStatus = readText(row.adminStatus).toUpperCase()
  const isOn = exactNumber(row.status ?? 1) === 1
  return {
    id: readText(row.id),
    methodType: readText(row.methodType),
    accountName: readText(row.accountName),
    accountNumber: readText(row.accountNumber),
    bankName: readText(row.bankName),
    bankBranch: readText(row.bankBranch),
    swiftCode: readText(row.swiftCode),
    routingNumber: readText(row.routingNumber),
    qrCodeUrl: readText(row.qrCodeUrl),
    label: readText(row.label),
    currency: readText(row.currency),
    isDefault: row.isDefault === true || Boolean(exactNumber(row.isDefault)),
    adminStatus,
    blockedReason: readText(row.blockedReason),
    usable: !isRefused(adminStatus) && isOn,
  }
}

/** Screens that list payment methods share this query: a method added on one is there on all. */
export const paymentMethodsQuery = accountList({
  queryKey: ['p2p', 'payment-methods'],
  ask: () => apiGet('/uc/p2p/payment-methods'),
  read: mapMethod,
})

/** The `refresh` of every action that changes payment methods. */
export const methodsChanged = (cache: QueryClient): Promise<unknown> =>
  Promise.all(
    [paymentMethodsQuery.queryKey, MERCHANT_REQUIREMENTS].map((queryKey) =>
      cache.invalidateQueries({ queryKey }),
    ),
  )

/** Key of the requirements for merchants. A payment method is one of them, so `methodsChanged` reads them again. */
export const MERCHANT_REQUIREMENTS = ['p2p', 'merchant-requirements']
