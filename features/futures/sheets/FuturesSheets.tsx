import { showInTab, useFuturesTab, type FuturesSheet } from '#/features/futures/tabState'
import { AssetModeSheet } from './AssetModeSheet'
import { FundAccountSheet } from './FundAccountSheet'
import { LeverageSheet } from './LeverageSheet'
import { MarginModeSheet } from './MarginModeSheet'
import { PairPicker } from './PairPicker'

/** One at a time. */
export function FuturesSheets({ coinM }: { coinM: boolean }) {
  const open = useFuturesTab((tab) => tab.sheet)
  const sheet = (name: FuturesSheet) => ({
    visible: open === name,
    onClose: () => showInTab({ sheet: undefined }),
  })
  return (
    <>
      <PairPicker coinM={coinM} {...sheet('pair')} />
      <LeverageSheet {...sheet('leverage')} />
      <AssetModeSheet {...sheet('assetMode')} />
      <MarginModeSheet {...sheet('marginMode')} />
      <FundAccountSheet {...sheet('funds')} />
    </>
  )
}
