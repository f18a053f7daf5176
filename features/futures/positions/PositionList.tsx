import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import type { Reading } from '#/core/ui/QueryView'
import { pnlCardOf, type PnlCardData } from '#/features/futures/card/cardRules'
import { SharePnLModal } from '#/features/futures/card/SharePnLModal'
import { contractsQuery } from '#/features/futures/futuresQueries'
import { contractOf, type ContractSpec } from '#/features/futures/rules/contracts'
import { positionKey, type FuturesPosition } from '#/features/futures/rules/positions'
import { latestMark } from '#/market-data/futures/useFuturesStream'
import { CloseSheet } from './CloseSheet'
import type { FamilyChoice } from './FamilyChips'
import { FilteredList } from './FilteredList'
import { MarginSheet } from './MarginSheet'
import { PositionCard, type PositionSheet } from './PositionCard'
import { markSymbolOf } from './positionFigures'
import { ReverseConfirm } from './ReverseConfirm'

interface PositionListProps extends FamilyChoice {
  query: Reading<FuturesPosition[]>
  /** Also those that the list leaves out. */
  all: FuturesPosition[] | undefined
}

export function PositionList({ all, ...props }: PositionListProps) {
  const { t } = useTranslation()
  const contracts = useQuery(contractsQuery).data
  const [open, setOpen] = useState<{ sheet: PositionSheet; key: string }>()
  const position = open && all?.find((one) => positionKey(one) === open.key)
  /** As the position is now. */
  const openFor = (sheet: PositionSheet) => (open?.sheet === sheet ? position : undefined)
  // A sheet that outlived its position would open again for the next one in the same contract.
  if (open && open.sheet !== 'share' && all && !position) setOpen(undefined)
  const close = () => setOpen(undefined)
  const [card, setCard] = useState<PnlCardData>()

  function show(sheet: PositionSheet, position: FuturesPosition, contract: ContractSpec | undefined) {
    if (sheet === 'share') {
      const mark = latestMark(markSymbolOf(position, contract))
      setCard(pnlCardOf(position, contract, mark, useSession.getState().user))
    }
    setOpen({ sheet, key: positionKey(position) })
  }
  return (
    <>
      <FilteredList
        {...props}
        empty={t('markets.futures.positions.empty')}
        failedText={t('markets.futures.positions.failed')}
      >
        {(position) => {
          const contract = contractOf(position, contracts)
          return (
            <PositionCard
              key={positionKey(position)}
              position={position}
              contract={contract}
              onOpen={(sheet) => show(sheet, position, contract)}
            />
          )
        }}
      </FilteredList>
      <CloseSheet position={openFor('close')} onClose={close} />
      <MarginSheet position={openFor('margin')} onClose={close} />
      <ReverseConfirm position={openFor('reverse')} onClose={close} />
      <SharePnLModal visible={open?.sheet === 'share'} onClose={close} data={card} />
    </>
  )
}
