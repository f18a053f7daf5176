/*
 * Keeps all sheets of the futures tab mounted and opens the one named in the tab's state. As the
 * state holds a single name, no two sheets are visible together.
 */
import { showInTab, useFuturesTab, type FuturesSheet } from '#/features/futures/tabState'
import { AssetModeModal } from './AssetModeModal'
import { FundAccountModal } from './FundAccountModal'
import { FuturesPairPickerModal } from './FuturesPairPickerModal'
import { LeverageModal } from './LeverageModal'
import { MarginModeModal } from './MarginModeModal'

/** Shows the sheet that the futures tab's state names. */
export function FuturesSheets({ coinM }: { coinM: boolean }) {
  const open = useFuturesTab((tab) => tab.sheet)
  const sheet = (name: FuturesSheet) => ({
    visible: open === name,
    // Clears the name whichever sheet it is, so it closes the open sheet, not just this one.
    onClose: () => showInTab({ sheet: undefined }),
  })
  return (
    <>
      <FuturesPairPickerModal coinM={coinM} {...sheet('pair')} />
      <LeverageModal {...sheet('leverage')} />
      <AssetModeModal {...sheet('assetMode')} />
      <MarginModeModal {...sheet('marginMode')} />
      <FundAccountModal {...sheet('funds')} />
    </>
  )
}
