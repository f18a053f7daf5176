import Big from 'big.js'
import { asRecord, exactNumber, readText } from '#/core/answers/readAnswer'
import type { CoinBalance } from '#/core/balances/wallets'
import { notBelowZero, plain, readDecimal } from '#/core/format/amount'
import type { StepUpKind } from '#/core/step-up/stepUpRules'
import { entryCoin, entryNetwork, type AddressBookEntry } from '#/features/wallet/addressBook'
import type { CoinOption } from '#/features/wallet/depositCoins'
import {
  goesBy,
  needsMemo,
  networkName,
  pickWithdrawNetwork,
  withdrawNetworkOpen,
  type NetworkOption,
} from '#/features/wallet/networks'

/** What the user confirms, and what is sent. */
export interface Withdrawal {
  coin: string
  networkId: number
  address: string
  amount: string
  /** Empty where no code was asked for. */
  emailCode: string
  totpCode: string
}

/** The chosen network while it is open, else the coin's default or first open one; nothing when none is open. */
export const keepOrPickNetwork = (list: NetworkOption[], chosen: number | undefined): number | undefined =>
  chosen !== undefined && list.some((option) => option.network?.id === chosen && withdrawNetworkOpen(option))
    ? chosen
    : pickWithdrawNetwork(list)

/** The network that an address was saved for; undefined when none is open by that name, or several share a standard. */
export function networkSavedFor(list: NetworkOption[], name: string): number | undefined {
  const named = list.filter((option) => withdrawNetworkOpen(option) && goesBy(option, name))
  return named.length === 1 ? pickWithdrawNetwork(named) : undefined
}

export interface WithdrawLimits {
  fee: Big
  /** 0: any amount. */
  minimum: Big
  /** As the exchange wrote it; missing without a limit. */
  maximum: string | undefined
  pattern: string
  name: string
  needsMemo: boolean
}

/** A maximum of this or more means that there is no limit. */
const UNLIMITED = 999_999_999

export function withdrawLimits(option: NetworkOption | undefined): WithdrawLimits {
  const { withdrawFee, minWithdrawAmount, maxWithdrawAmount } = option?.coinNetwork ?? {}
  const maximum = readText(maxWithdrawAmount).trim()
  const fee = readDecimal(withdrawFee)
  const least = readDecimal(minWithdrawAmount)
  return {
    fee,
    // Nothing would arrive of an amount below the fee.
    minimum: least.lt(fee) ? fee : least,
    maximum: (exactNumber(maximum) ?? UNLIMITED) < UNLIMITED ? maximum : undefined,
    pattern: readText(option?.network?.addressRegex),
    name: networkName(option),
    needsMemo: needsMemo(option),
  }
}

export interface AmountCheck {
  /** Undefined when the amount can't be sent. */
  amount?: Big
  problem?: 'amountExceedsBalance' | 'amountBelowMin' | 'amountAboveMax'
  /** The figure that the problem is about. */
  limit?: string
}

export function checkWithdrawAmount(
  amount: Big | undefined,
  available: Big | undefined,
  limits: WithdrawLimits,
): AmountCheck {
  if (!amount?.gt(0)) return {}
  const { fee, minimum, maximum } = limits
  if (available && amount.gt(available))
    return { problem: 'amountExceedsBalance', limit: available.toFixed(6, 0) }
  if (amount.lt(minimum)) return { problem: 'amountBelowMin', limit: plain(minimum) }
  if (maximum !== undefined && amount.gt(readDecimal(maximum)))
    return { problem: 'amountAboveMax', limit: maximum }
  return amount.gt(fee) ? { amount } : {}
}

/** The pattern may match any part of the address, unless it has anchors. An invalid pattern accepts every address. */
export function addressFits(address: string, pattern: string): boolean {
  if (address === '' || pattern === '') return true
  try {
    return new RegExp(pattern).test(address)
  } catch {
    return true
  }
}

/** What arrives, after the network's fee. */
export const amountReceived = (amount: Big, fee: Big): string => notBelowZero(amount.minus(fee)).toFixed(8, 0)

/** The networks that an address is saved for, as far as the book names any; undefined when it isn't saved. */
export function savedNetworks(address: string, book: AddressBookEntry[]): string[] | undefined {
  const wanted = address.trim().toLowerCase()
  const entries = book.filter((entry) => wanted !== '' && entry.address.trim().toLowerCase() === wanted)
  return entries.length > 0 ? [...new Set(entries.map(entryNetwork))].filter(Boolean) : undefined
}

export const addressesFor = (coin: string, book: AddressBookEntry[]): AddressBookEntry[] =>
  book.filter((entry) => entry.address !== '' && ['', coin.toUpperCase()].includes(entryCoin(entry)))

/** Looser than `stepUpKind`: flags count whatever the refusal's code, and `emailOtpRequired` in any truthy form. */
export function readWithdrawRefusal(error: unknown): StepUpKind | undefined {
  const flags = asRecord(asRecord(error).data)
  if (flags.emailMissing === true || flags.emailRequired === true) return 'emailMissing'
  if (flags.require2faForWithdraw === true) return 'require2fa'
  return flags.emailOtpRequired ? 'emailOtp' : undefined
}
export const isTooOften = (error: unknown): boolean => asRecord(error).code === 429

/** The largest balance first. Coins that can't be deposited any more are listed, too, while the user holds some. */
export function byBalance(coins: CoinOption[], balances: CoinBalance[]): CoinOption[] {
  const free = new Map(balances.map(({ coin, available }) => [coin.toUpperCase(), available]))
  const listed = new Set(coins.map(({ symbol }) => symbol))
  const others = [...free.keys()].filter((coin) => free.get(coin)!.gt(0) && !listed.has(coin))
  const none = new Big(0)
  const freeOf = ({ symbol }: CoinOption) => free.get(symbol) ?? none
  return [...coins, ...others.map((symbol) => ({ symbol, name: symbol }))].sort(
    (one, other) => freeOf(other).cmp(freeOf(one)) || (one.symbol < other.symbol ? -1 : 1),
  )
}
