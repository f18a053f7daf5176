import { useState } from 'react'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { coinOrdersQuery } from '#/features/options/optionQueries'
import type { OptionOrder } from '#/features/options/optionRecords'
import { OptionResultModal } from './OptionResultModal'
import { noteSettled, type Seen } from './resultRules'

/** Opens a dialog when an order settles while the user looks at its coin. Give it the coin as `key`, too. */
export function SettledOrders({ coin, since }: { coin: string; since: number }) {
  const { data, dataUpdatedAt } = useAccountQuery(coinOrdersQuery(coin))
  const [seen, setSeen] = useState<Seen>({ since, ids: undefined })
  const [result, setResult] = useState<OptionOrder>()
  const [open, setOpen] = useState(false)

  const next = noteSettled(seen, data?.completed ?? [], data ? dataUpdatedAt : -1)
  if (next.seen !== seen) setSeen(next.seen)
  if (next.result) {
    setResult(next.result)
    setOpen(true)
  }
  return result && <OptionResultModal order={result} visible={open} onClose={() => setOpen(false)} />
}
