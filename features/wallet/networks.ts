import { asRecord, readNumber, readText, type ServerRecord } from '#/core/format/lenient'

/** One blockchain that a coin can come in or leave by, as the exchange lists it. */
export interface NetworkOption {
  network?: {
    id?: number
    name?: string
    displayName?: string
    isTestnet?: number
    is_testnet?: number
    enabled?: unknown
    confirmations?: number
    addressRegex?: string
    memoSupported?: number
  }
  coinNetwork?: {
    depositEnabled?: unknown
    withdrawEnabled?: unknown
    enabled?: unknown
    suspended?: unknown
    isDefaultNetwork?: unknown
    tokenStandard?: string
    minDepositAmount?: unknown
    withdrawFee?: unknown
    minWithdrawAmount?: unknown
    maxWithdrawAmount?: unknown
  }
}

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

/** Not the mirror of the deposit rule: a suspended coin cannot leave, and the answers are written differently. */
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

const pickNetwork = (list: unknown, isOpen: (option?: NetworkOption) => boolean): number | undefined => {
  const open = Array.isArray(list) ? (list as NetworkOption[]).filter(isOpen) : []
  const id = (open.find((option) => option.coinNetwork?.isDefaultNetwork === 1) ?? open[0])?.network?.id
  return Number.isFinite(id) ? id : undefined
}
export const pickDepositNetwork = (list: unknown) => pickNetwork(list, depositNetworkOpen)
export const pickWithdrawNetwork = (list: unknown) => pickNetwork(list, withdrawNetworkOpen)

export const networkName = ({ network }: NetworkOption): string => network?.displayName || network?.name || ''

/** Such as ERC20; a network's own coin has none. */
export function tokenStandard({ coinNetwork }: NetworkOption): string | undefined {
  const standard = coinNetwork?.tokenStandard
  return standard && standard !== 'native' && standard !== 'NULL' ? standard : undefined
}

export function networkLabel(option: NetworkOption): string {
  const name = networkName(option)
  const standard = tokenStandard(option)
  if (!standard || name.toLowerCase().includes(standard.toLowerCase())) return name
  return `${name.split('(')[0]!.trim()} (${standard})`
}

const testNames = ['testnet', 'sepolia', 'shasta', 'signet']
export function isTestNetwork({ network }: NetworkOption): boolean {
  return (
    network?.isTestnet === 1 ||
    network?.is_testnet === 1 ||
    testNames.some((name) => (network?.name ?? '').includes(name))
  )
}

export const minDeposit = (option?: NetworkOption): number =>
  readNumber(option?.coinNetwork?.minDepositAmount)

export type AddressAnswer =
  | { kind: 'ok'; address: string; memo: string; memoSupported: boolean }
  | { kind: 'refused'; message: string }
  | { kind: 'auth' | 'error' }

export function readAddressAnswer(envelope: unknown): AddressAnswer {
  const { code, message, data }: ServerRecord = asRecord(envelope)
  if (code === 4000) return { kind: 'auth' }
  const { address, memo, memoSupported } = asRecord(data)
  if (code === 0 && typeof address === 'string' && address.trim() !== '')
    return { kind: 'ok', address, memo: readText(memo), memoSupported: Boolean(memoSupported) }
  const reason = typeof message === 'string' ? message.trim() : ''
  return (code === 503 || code === 403) && reason ? { kind: 'refused', message: reason } : { kind: 'error' }
}

/** Not every network says how many confirmations it needs. */
export const confirmationsOf = ({ network }: NetworkOption): number => network?.confirmations || 12
