import { queryOptions } from '@tanstack/react-query'
import { ifReadable } from '#/core/actions/unconfirmed'
import { needList, readList, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { accountList } from '#/core/api/accountQuery'
import { apiGet, apiPost } from '#/core/api/client'
import { queryClient } from '#/core/api/queryClient'
import { everyRow, FULL_PAGE } from '#/core/lists/everyRow'
import { mapContractSpec, type ContractSpec } from './rules/contracts'
import { normalizeEntrust } from './rules/entrusts'
import { mergePositions, type ListedContract } from './rules/positionsMerge'

/** By symbol: "BTC/USDT", or "BTCUSD" when coin-margined. */
export type Contracts = Readonly<Record<string, ContractSpec>>

export const contractsQuery = queryOptions({
  queryKey: ['futures', 'contracts'],
  queryFn: async (): Promise<Contracts> => {
    const contracts: Record<string, ContractSpec> = {}
    for (const row of readList(await apiGet('/tx/coin/symbol-thumb-v2'))) {
      const name = readText(row.symbol) || readText(row.name)
      if (name && readText(row.id)) contracts[name] = mapContractSpec(row)
    }
    return contracts
  },
  staleTime: 300_000,
})

/** What the requests behind the list of positions last answered. */
interface PositionParts {
  netted: ServerRecord[] | undefined
  tickets: ServerRecord[] | undefined
  contracts: Record<string, ListedContract>
}

const allTickets = { contractCoinId: -1, pageSize: 200 }

/**
 * Open positions, USDT-margined and coin-margined. Somebody whose position vanishes from the list may open it a second
 * time. So a part that can't be read stays as it was; if the list were empty then, the query fails.
 */
export const positionsQuery = queryOptions({
  queryKey: ['futures', 'positions'],
  queryFn: async ({ client, queryKey }): Promise<PositionParts> => {
    // Nobody waits longer than a second for the contracts: they only add names and the "Add" button to positions.
    const contracts = ifReadable(client.fetchQuery(contractsQuery).then(listContracts), 1000)
    const [netted, tickets] = await Promise.allSettled([
      apiGet('/tx/futures-close/positions-netted').then(needList),
      everyRow((pageNo) => apiPost('/tx/futures/position-list', { ...allTickets, pageNo })),
    ])
    const before = client.getQueryData<PositionParts>(queryKey)
    const parts: PositionParts = {
      netted: netted.status === 'fulfilled' ? netted.value : before?.netted,
      tickets: tickets.status === 'fulfilled' ? tickets.value : before?.tickets,
      contracts: (await contracts) ?? before?.contracts ?? {},
    }
    const failures = [netted, tickets].filter((part) => part.status === 'rejected')
    if (failures.length === 2 || (failures[0] && showPositions(parts).length === 0)) throw failures[0]!.reason
    return parts
  },
  select: showPositions,
  refetchInterval: 5_000,
  meta: {
    money: true,
    follows: (parts: PositionParts) =>
      showPositions(parts)
        .map(({ id, volume }) => `${id} ${volume}`)
        .join(),
  },
})

/**
 * For `busyUntilRead` of what changes a position: the next change is worked out from its size and levels. Ends with the
 * read that `moneyMoved` has begun.
 */
export const readPositions = () => queryClient.fetchQuery(positionsQuery)

export function showPositions({ netted = [], tickets = [], contracts }: PositionParts) {
  return mergePositions(netted, tickets, contracts)
}

/** By contract id, which is what positions refer to. */
const listContracts = (contracts: Contracts): Record<string, ListedContract> =>
  Object.fromEntries(
    Object.entries(contracts).map(([name, { id, marginAdjustEnabled }]) => [
      id,
      { symbol: name.toUpperCase(), marginAdjustEnabled },
    ]),
  )

export const entrustsQuery = accountList({
  queryKey: ['futures', 'entrusts'],
  ask: () =>
    everyRow((pageNo) => apiGet(`/tx/futures/current-entrust?pageNo=${pageNo}&pageSize=${FULL_PAGE}`)),
  read: normalizeEntrust,
  refetchInterval: 5_000,
  follows: JSON.stringify,
})

/** Rows as the exchange sends them: `readHistoryEntry` reads them. */
export const historyQuery = accountList({
  queryKey: ['futures', 'history'],
  ask: () => apiGet(`/tx/futures/history?pageNo=1&pageSize=${FULL_PAGE}`),
  read: (row) => row,
})
