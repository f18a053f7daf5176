/*
 * Turns server answers about deposits into what the screens show. Networks are read and filtered
 * first, and the current one is then looked up among those that remain. History rows are read into
 * one shape, from which `isCredited` and `recentStatus` judge progress.
 */
import { firstPresent, readNumber, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { TextKey } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'
import {
  depositNetworkOpen,
  isTestNetwork,
  pickDepositNetwork,
  readNetworks,
  type NetworkOption,
} from '#/features/wallet/networks'

export const shownNetworks = (list: unknown): NetworkOption[] =>
  readNetworks(list).filter((option) => depositNetworkOpen(option) && !isTestNetwork(option))

/** The chosen network, else the coin's default. When it closes, no other replaces it: the address may look the same. */
export const currentNetwork = (
  shown: NetworkOption[],
  chosen: number | undefined,
): NetworkOption | undefined => {
  // `??` lets a chosen id of 0 count as a choice. If 3 was chosen and only 1 and 2 are still
  // shown, the lookup below gives undefined, not the default.
  const id = chosen ?? pickDepositNetwork(shown)
  return shown.find((option) => option.network?.id === id)
}

export interface RecentDeposit {
  coin: string
  amount: number
  time: string
  hash: string
  status: string
  state: string
  confirmations: number
  required: number
}

/**
 * Several fields are accepted in snake case or camel case, so the code after this knows just one
 * set of names.
 */
export const readRecentDeposit = (row: ServerRecord): RecentDeposit => ({
  coin: readText(firstPresent(row, 'coin_name', 'coinName')),
  amount: readNumber(row.amount),
  time: readText(firstPresent(row, 'created_at', 'detected_at', 'createdAt')),
  hash: readText(firstPresent(row, 'tx_hash', 'txHash')),
  status: readText(row.status),
  state: readText(firstPresent(row, 'confirmation_state', 'confirmationState')),
  confirmations: readNumber(firstPresent(row, 'confirmations', 'confirmation_count', 'confirmationCount')),
  required: readNumber(firstPresent(row, 'required_confirmations', 'requiredConfirmations')),
})

/**
 * Either field is enough, and both comparisons are case-sensitive.
 */
export const isCredited = ({ status, state }: RecentDeposit): boolean =>
  status === 'credited' || state === 'CREDITED'

/** A `key` to look up, or a `text` to show as it is: an unknown status or, unless `inWords`, the confirmations. */
export function recentStatus(
  deposit: RecentDeposit,
  inWords: boolean,
): { key?: TextKey; text?: string; tone: NumTone } {
  const { status, state } = deposit
  // Tested first, so a row whose `status` is still confirming but whose `state` is CREDITED counts
  // as credited.
  if (isCredited(deposit)) return { key: 'wallet.deposit.statusCredited', tone: 'up' }
  // With 3 confirmations of 12 required, the short form reads "3/12".
  if (status === 'confirming' || state === 'CONFIRMING')
    return inWords
      ? { key: 'wallet.records.status.confirming', tone: 'gold' }
      : { text: `${deposit.confirmations}/${deposit.required}`, tone: 'gold' }
  // An empty status reads as pending; an unfamiliar one is shown untranslated, in a neutral tone.
  return status ? { text: status, tone: 'plain' } : { key: 'wallet.deposit.statusPending', tone: 'plain' }
}
