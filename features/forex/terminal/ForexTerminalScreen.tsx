/*
 * Puts the forex terminal together: one of three tabs, the bottom bar and the sheets above them. A
 * single terminal store is made when the screen mounts and handed to the parts that share state,
 * so a press in one part can switch the tab or open a sheet in another. HistoryTab is the one tab
 * that works without it.
 */
import { Stack, useLocalSearchParams } from 'expo-router'
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { StatusIcons } from '#/core/overlays/StatusIcons'
import { Screen } from '#/core/ui/Screen'
import { useInsets } from '#/core/ui/useInsets'
import { ModifySheet } from '#/features/forex/levels/ModifySheet'
import { TransferSheet } from '#/features/forex/transfer/TransferSheet'
import { BottomNavBar } from './BottomNavBar'
import { ink } from './ink'
import { HistoryTab } from './lists/HistoryTab'
import { TradeTab } from './lists/TradeTab'
import { ChartTab } from './order/ChartTab'
import { LeverageSheet } from './sheets/LeverageSheet'
import { LotSizeSheet } from './sheets/LotSizeSheet'
import { PendingOrderModal } from './sheets/PendingOrderModal'
import { SymbolPickerModal } from './sheets/SymbolPickerModal'
import { closeSheet, meetLink, openTerminal, useTerminal, type Terminal } from './terminalState'

export function ForexTerminalScreen() {
  const address = useLocalSearchParams()
  const { linkedAt } = address
  // The initializer runs only on the first render, so later changes to the address do not replace
  // the store or lose what the user has entered.
  const [terminal] = useState(() => openTerminal(address))
  // Runs after the first render and again when `linkedAt` changes, so a further link can reach a
  // terminal that is already open.
  useEffect(() => meetLink(terminal, linkedAt), [terminal, linkedAt])
  const tab = useTerminal(terminal, (state) => state.tab)
  const { top } = useInsets()
  // Only the chosen tab is mounted, so state kept inside a tab is lost on switching; what must
  // survive belongs in the terminal. The screen takes no edges of its own: the top inset is added
  // here, and the bottom one by the bar.
  return (
    <View style={styles.page}>
      <Stack.Screen options={{ headerShown: false }} />
      <StatusIcons onDark />
      <Screen edges={[]} style={[styles.body, { paddingTop: top }]}>
        {tab === 'chart' && <ChartTab terminal={terminal} />}
        {tab === 'trade' && <TradeTab terminal={terminal} />}
        {tab === 'history' && <HistoryTab />}
      </Screen>
      <BottomNavBar terminal={terminal} />
      <Sheets terminal={terminal} />
    </View>
  )
}

function Sheets({ terminal }: { terminal: Terminal }) {
  // This sheet opens by having a position rather than by a name in `sheet`, so closing it means
  // clearing the target.
  const modifyTarget = useTerminal(terminal, (state) => state.modifyTarget)
  const transferring = useTerminal(terminal, (state) => state.sheet === 'transfer')
  return (
    <>
      <SymbolPickerModal terminal={terminal} />
      <LotSizeSheet terminal={terminal} />
      <LeverageSheet terminal={terminal} />
      <PendingOrderModal terminal={terminal} />
      <ModifySheet
        aids
        position={modifyTarget}
        onClose={() => terminal.setState({ modifyTarget: undefined })}
      />
      <TransferSheet visible={transferring} onClose={closeSheet(terminal)} />
    </>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ink.bg },
  body: { backgroundColor: ink.bg },
})
