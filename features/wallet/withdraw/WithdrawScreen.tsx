/*
 * Puts the withdrawal page together behind a sign-in gate: selection, form, notes and recent
 * records scroll, and the pickers and the scanner lie over them. The state of the form lives in
 * useWithdraw, whose one result is handed to the parts; this page itself keeps only which sheet is
 * open. A part calls back to open a sheet, and what is chosen there goes into the form through
 * `pickCoin`, `pickNetwork`, `pickAddress` or `setAddress`. The parts then redraw from the changed
 * form.
 */
import { useQuery } from '@tanstack/react-query'
import { useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { addressFromScan } from '#/core/format/text'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { QrScanner } from '#/core/scanner/QrScanner'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Screen } from '#/core/ui/Screen'
import { depositCoinsQuery, FALLBACK_COINS, linkedCoin } from '#/features/wallet/depositCoins'
import { RecentWithdrawals } from './RecentWithdrawals'
import { useWithdraw } from './useWithdraw'
import { WithdrawDetails } from './WithdrawDetails'
import { FiatLink, NetworkDetails, WithdrawSecurity, WithdrawWarning } from './WithdrawNotes'
import { AddressBookModal, WithdrawCoinPickerModal, WithdrawNetworkPickerModal } from './withdrawPickers'
import { withdrawRecordsQuery } from './withdrawQueries'
import { WithdrawSelection } from './WithdrawSelection'

/**
 * The hooks that read the account are in Withdraw, inside the gate. Called here, they would run
 * before the gate has any say.
 */
export function WithdrawScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.withdraw.title')}
      title={t('wallet.withdraw.title')}
      message={t('wallet.withdraw.loginPrompt')}
    >
      <Withdraw />
    </SignedOutGate>
  )
}

function Withdraw() {
  const { t } = useTranslation()
  const link = useLocalSearchParams()
  const records = useAccountQuery(withdrawRecordsQuery)
  // The link decides only the coin to start with. useWithdraw uses it for initial state, so a
  // changed `coin` parameter has no effect on a page that is already mounted.
  const form = useWithdraw(linkedCoin(link.coin))
  // Until the list is read, or if reading it fails, the built-in list keeps the picker usable. The
  // picker gets the balances too, as a coin may be held that can no longer be deposited. Such a
  // coin may find no logo here.
  const coins = useQuery(depositCoinsQuery).data ?? FALLBACK_COINS
  // One value for all four sheets, so no two can be open at once; undefined means that none is.
  const [sheet, setSheet] = useState<'coin' | 'network' | 'addresses' | 'scanner'>()
  const close = () => setSheet(undefined)
  const { coin, network } = form

  return (
    <Screen edges={['bottom']}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Gathered queries={[form.networks, form.balances]}>
          <WithdrawSelection
            form={form}
            logo={coins.find(({ symbol }) => symbol === coin)?.logo}
            onCoin={() => setSheet('coin')}
            onNetwork={() => setSheet('network')}
          />
          <WithdrawDetails
            form={form}
            onAddressBook={() => setSheet('addresses')}
            onScan={() => setSheet('scanner')}
          />
          {network && <NetworkDetails coin={coin} limits={form.limits} />}
          <WithdrawWarning />
          <WithdrawSecurity />
          <FiatLink />
          <RecentWithdrawals query={records} />
        </Gathered>
      </ScrollView>

      <WithdrawCoinPickerModal
        visible={sheet === 'coin'}
        title={t('wallet.withdraw.coin')}
        searchPlaceholder={t('wallet.withdraw.searchCoinPlaceholder')}
        coins={coins}
        balances={form.balances.data}
        selected={coin}
        onClose={close}
        onSelect={form.pickCoin}
      />
      <WithdrawNetworkPickerModal
        visible={sheet === 'network'}
        title={t('wallet.withdraw.network')}
        networks={form.networks.data ?? []}
        selectedId={network?.network?.id}
        coin={coin}
        onClose={close}
        onSelect={form.pickNetwork}
      />
      <AddressBookModal
        visible={sheet === 'addresses'}
        addresses={form.addressBook}
        coin={coin}
        onClose={close}
        onSelect={form.pickAddress}
      />
      <QrScanner
        visible={sheet === 'scanner'}
        title={t('wallet.withdraw.scanAddress')}
        hint={t('wallet.withdraw.scanHint')}
        onClose={close}
        onScan={(text) => {
          // A scanned code may hold more than the bare address, so it is reduced before it enters
          // the form. Unlike the pickers' `onSelect`, this handler also has to close its sheet
          // itself.
          form.setAddress(addressFromScan(text))
          close()
        }}
      />
    </Screen>
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.md } })
