import type { ServerRecord } from '#/core/answers/readAnswer'
import { reader } from '#/core/answers/rowReader'
import { isCoinMargined } from './contracts'
import { shouldOverrideMobileSingleTicketLiq } from './liquidation'
import { normalizePosition, type FuturesPosition } from './positions'

/** What tickets take from the list of contracts. */
export interface ListedContract {
  symbol: string | undefined
  marginAdjustEnabled: boolean
}

/**
 * One list out of two: the exchange nets cross tickets into one position for each contract and side, and leaves
 * isolated tickets alone.
 */
export function mergePositions(
  nettedRows: readonly ServerRecord[],
  ticketRows: readonly ServerRecord[],
  contracts: Readonly<Record<string, ListedContract>>,
): FuturesPosition[] {
  const tickets = ticketRows.map((row) => readTicket(row, contracts))
  const crossTickets = tickets.filter(({ marginModel }) => marginModel !== 1)
  return [
    ...nettedRows.map(normalizePosition).map((position) => withTickets(position, crossTickets)),
    ...tickets.filter(({ marginModel }) => marginModel === 1),
  ]
}

function readTicket(row: ServerRecord, contracts: Readonly<Record<string, ListedContract>>): FuturesPosition {
  const ticket = normalizePosition(row)
  const contract = contracts[String(ticket.contractId)]
  return {
    ...ticket,
    // The `type` of the row is that of the order that opened the ticket.
    contractType: isCoinMargined(ticket.settleCoin, reader(row).value('contractType', 'contract_type'))
      ? 1
      : 0,
    netted: false,
    pairSymbol: ticket.pairSymbol ?? contract?.symbol,
    marginAdjustEnabled: contract?.marginAdjustEnabled ?? false,
  }
}

function withTickets(position: FuturesPosition, crossTickets: FuturesPosition[]): FuturesPosition {
  const mine = crossTickets.filter(
    ({ contractId, direction }) => contractId === position.contractId && direction === position.direction,
  )
  const added = mine.reduce((sum, { addedMargin }) => sum + addedMargin, 0)
  const [first] = mine
  const takesTicketPrice =
    first !== undefined &&
    shouldOverrideMobileSingleTicketLiq(
      position.liquidationPriceKind,
      mine.length,
      first.addedMargin,
      first.liquidationPrice,
    )
  return {
    ...position,
    addedMargin: added > 0 ? added : position.addedMargin,
    liquidationPrice: takesTicketPrice ? first.liquidationPrice : position.liquidationPrice,
  }
}
