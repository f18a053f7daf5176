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
import { InstrumentPicker } from './sheets/InstrumentPicker'
import { LeverageSheet } from './sheets/LeverageSheet'
import { LotSizeSheet } from './sheets/LotSizeSheet'
import { PendingOrderSheet } from './sheets/PendingOrderSheet'
import { closeSheet, meetLink, openTerminal, useTerminal, type Terminal } from './terminalState'

export function ForexTerminalScreen() {
  const address = useLocalSearchParams()
  const { linkedAt } = address
  const [terminal] = useState(() => openTerminal(address))
  useEffect(() => meetLink(terminal, linkedAt), [terminal, linkedAt])
  const tab = useTerminal(terminal, (state) => state.tab)
  const { top } = useInsets()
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
  const modifying = useTerminal(terminal, (state) => state.modifying)
  const transferring = useTerminal(terminal, (state) => state.sheet === 'transfer')
  return (
    <>
      <InstrumentPicker terminal={terminal} />
      <LotSizeSheet terminal={terminal} />
      <LeverageSheet terminal={terminal} />
      <PendingOrderSheet terminal={terminal} />
      <ModifySheet aids position={modifying} onClose={() => terminal.setState({ modifying: undefined })} />
      <TransferSheet visible={transferring} onClose={closeSheet(terminal)} />
    </>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ink.bg },
  body: { backgroundColor: ink.bg },
})
