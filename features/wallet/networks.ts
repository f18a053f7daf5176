import { asRecord, readBareList, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { plain } from '#/core/format/amount'

/** One blockchain that a coin can come in or leave by, as the exchange lists it. */
export interface NetworkOption {
  network?: {
    id?: number
    name?: unknown
    displayName?: unknown
    isTestnet?: unknown
    is_testnet?: unknown
    enabled?: unknown
    confirmations?: unknown
    addressRegex?: unknown
    memoSupported?: unknown
  }
  coinNetwork?: {
    depositEnabled?: unknown
    withdrawEnabled?: unknown
    enabled?: unknown
    suspended?: unknown
    isDefaultNetwork?: unknown
    tokenStandard?: unknown
    minDepositAmount?: unknown
    withdrawFee?: unknown
    minWithdrawAmount?: unknown
    maxWithdrawAmount?: unknown
  }
}

export const readNetworks = (list: unknown) => readBareList(list) as NetworkOption[]

const isOn = (value: unknown) => value === 1 || value === true
const isOnOrText = (value: unknown) => isOn(value) || value === '1'

export function depositNetworkOpen(option?: NetworkOption): boolean {
  const { network, coinNetwork } = option ?? {}
  return (
    !!network &&
    !!coinNetwork &&
    typeof network.id === 'number' &&
    isOn(coinNetwork.depositEnabled) &&
    isOn(coinNetwork.enabled) &&
    isOn(network.enabled)
  )
}

/** Differs from `depositNetworkOpen`: `suspended` counts, `coinNetwork.enabled` doesn't, and flags may come as text. */
export function withdrawNetworkOpen(option?: NetworkOption): boolean {
  const { network, coinNetwork } = option ?? {}
  return (
    !!network &&
    !!coinNetwork &&
    isOnOrText(coinNetwork.withdrawEnabled) &&
    !isOnOrText(coinNetwork.suspended) &&
    isOnOrText(network.enabled)
  )
}

/** True for a network on which coins that are sent without a memo may be lost. */
export const needsMemo = (option?: NetworkOption): boolean => isOnOrText(option?.network?.memoSupported)

const pickNetwork = (list: unknown, isOpen: (option?: NetworkOption) => boolean): number | undefined => {
  const open = readNetworks(list).filter(isOpen)
  const id = (open.find((option) => option.coinNetwork?.isDefaultNetwork === 1) ?? open[0])?.network?.id
  return Number.isFinite(id) ? id : undefined
}
export const pickDepositNetwork = (list: unknown) => pickNetwork(list, depositNetworkOpen)
export const pickWithdrawNetwork = (list: unknown) => pickNetwork(list, withdrawNetworkOpen)

export const networkName = (option?: NetworkOption): string =>
  readText(option?.network?.displayName) || readText(option?.network?.name)

/** The standard, such as ERC20; a network's own coin has none. */
export function tokenStandard(option?: NetworkOption): string | undefined {
  const standard = readText(option?.coinNetwork?.tokenStandard)
  return ['', 'native', 'NULL'].includes(standard) ? undefined : standard
}

/** Addresses are saved for these networks under the names of their coins. */
const namedAfterCoin = new Map([
  ['SOL', 'Solana'],
  ['AVAX', 'Avalanche C-Chain'],
])

/** Whether a name, such as the one that an address was saved for, is this network's own or its standard. */
export function goesBy(option: NetworkOption | undefined, name: string): boolean {
  const { name: ownName, displayName } = option?.network ?? {}
  const own = [tokenStandard(option), ownName, displayName].map((one) => readText(one).toLowerCase())
  return [name, namedAfterCoin.get(name)].some((one) => one && own.includes(one.toLowerCase()))
}

export function networkLabel(option?: NetworkOption): string {
  const name = networkName(option)
  const standard = tokenStandard(option)
  if (!standard || name.toLowerCase().includes(standard.toLowerCase())) return name
  return `${name.split('(')[0]!.trim()} (${standard})`
}

const testNames = ['testnet', 'sepolia', 'shasta', 'signet']
export function isTestNetwork(option?: NetworkOption): boolean {
  const { isTestnet, is_testnet, name } = option?.network ?? {}
  return isTestnet === 1 || is_testnet === 1 || testNames.some((part) => readText(name).includes(part))
}

/** The smallest deposit as it is shown; nothing when any amount will do. */
export function minDeposit(option?: NetworkOption): string | undefined {
  const amount = readNumber(option?.coinNetwork?.minDepositAmount)
  return amount > 0 ? plain(amount) : undefined
}

export type AddressAnswer =
  | { kind: 'ok'; address: string; memo: string; memoSupported: boolean }
  | { kind: 'refused'; message: string }
  | { kind: 'error' }

export function readAddressAnswer(envelope: unknown): AddressAnswer {
  const { code, message, data }: ServerRecord = asRecord(envelope)
  const { address, memo, memoSupported } = asRecord(data)
  if (code === 0 && typeof address === 'string' && address.trim() !== '')
    return { kind: 'ok', address, memo: readText(memo), memoSupported: Boolean(memoSupported) }
  const reason = typeof message === 'string' ? message.trim() : ''
  return (code === 503 || code === 403) && reason ? { kind: 'refused', message: reason } : { kind: 'error' }
}

/** 12 for a network that doesn't say how many confirmations it needs. */
export const confirmationsOf = (option: NetworkOption): number =>
  readNumber(option.network?.confirmations) || 12
