/*
 * Draws the filtered list of position cards and keeps at most one sheet open over it, to close a
 * position, change its margin or reverse it. A card reports which sheet was pressed, and that
 * choice is held here with the position. Each render looks the position up again in `all`, and
 * only the matching sheet receives it.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from '#/core/texts/i18n'
import type { Reading } from '#/core/ui/QueryView'
import { contractsQuery } from '#/features/futures/futuresQueries'
import { contractOf } from '#/features/futures/rules/contracts'
import { latestOf, positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import { CloseSheet } from './CloseSheet'
import { FilteredList, type ListFilter } from './FilteredList'
import { MarginSheet } from './MarginSheet'
import { PositionCard, type PositionSheet } from './PositionCard'
import { ReverseConfirm } from './ReverseConfirm'

interface PositionListProps extends ListFilter {
  query: Reading<FuturesPosition[]>
  /** All positions, also those that the list hides. */
  all: FuturesPosition[] | undefined
}

export function PositionList({ all, ...props }: PositionListProps) {
  const { t } = useTranslation()
  const contracts = useQuery(contractsQuery).data
  const [open, setOpen] = useState<{ sheet: PositionSheet; position: FuturesPosition }>()
  // Searching `all` instead of the shown rows lets a sheet stay open when a filter hides its card.
  const current = open && latestOf(open.position, all)
  // The sheets that were not asked for get undefined, which keeps `ReverseConfirm` closed, for
  // instance.
  const openFor = (sheet: PositionSheet) => (open?.sheet === sheet ? current : undefined)
  const close = () => setOpen(undefined)
  // A sheet that outlived its position would open again for the next one in the same contract.
  if (open && !current) close()
  return (
    <>
      <FilteredList
        {...props}
        empty={t('markets.futures.positions.empty')}
        failedText={t('markets.futures.positions.failed')}
      >
        {(position) => {
          // The contracts may still be loading, and the cards are drawn without waiting for them.
          const contract = contractOf(position, contracts)
          return (
            <PositionCard
              key={positionKey(position)}
              position={position}
              contract={contract}
              onOpen={(sheet) => setOpen({ sheet, position })}
            />
          )
        }}
      </FilteredList>
      <CloseSheet position={openFor('close')} onClose={close} />
      <MarginSheet position={openFor('margin')} onClose={close} />
      <ReverseConfirm position={openFor('reverse')} onClose={close} />
    </>
  )
}
