/*
 * Three sheets of the withdrawal form let the user choose a coin, a network or a saved address.
 * The first two hand most of their props on to pickers that are shared with other screens, and add
 * what is particular to withdrawing: the order by balance, closed networks, fee and minimum. The
 * third builds its own list from a query. None of them keeps state: what is visible or selected
 * comes in by props, and a choice goes back through callbacks.
 */
import { FlatList, StyleSheet, View } from 'react-native'
import { availableOf, type CoinBalance } from '#/core/balances/wallets'
import { plain, readDecimal } from '#/core/format/amount'
import { shortAddr } from '#/core/format/text'
import { IconChevronRight } from '#/core/icons/icons'
import { Choice, ListSheet } from '#/core/overlays/ListSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Body, Label, Pill } from '#/core/ui/text'
import { entryNetwork, type AddressBookEntry } from '#/features/wallet/addressBook'
import { CoinPicker, type CoinPickerProps } from '#/features/wallet/CoinPicker'
import { NetworkPicker } from '#/features/wallet/NetworkPicker'
import { withdrawNetworkOpen, type NetworkOption } from '#/features/wallet/networks'
import { addressesFor, byBalance } from './withdrawRules'

interface CoinPickerModalProps extends CoinPickerProps {
  /** Undefined while the balances aren't known. */
  balances: CoinBalance[] | undefined
  title: string
  searchPlaceholder: string
}

export function WithdrawCoinPickerModal(props: CoinPickerModalProps) {
  // `searchPlaceholder` is taken out because the picker calls it `searchHint`; the title goes on
  // with the rest. Unknown balances sort as an empty list, so the coins stand by symbol until the
  // balances arrive, with `--` as each note instead of a false zero. Notes are cut to four
  // decimals, not rounded: 1.23456 shows as 1.2345, never more than there is.
  const { coins, balances, searchPlaceholder, ...picker } = props
  return (
    <CoinPicker
      {...picker}
      logos
      searchHint={searchPlaceholder}
      coins={byBalance(coins, balances ?? [])}
      noteOf={(symbol) => (balances ? availableOf(balances, symbol).toFixed(4, 0) : '--')}
    />
  )
}

interface NetworkPickerModalProps {
  visible: boolean
  networks: NetworkOption[]
  selectedId: number | undefined
  coin: string
  onClose: () => void
  onSelect: (id: number) => void
  title: string
}

export function WithdrawNetworkPickerModal(props: NetworkPickerModalProps) {
  // The shared picker knows the selection as `selected` and takes no coin, so both are held back
  // from the props that go on.
  const { selectedId, coin, ...picker } = props
  const { t } = useTranslation()
  return (
    <NetworkPicker
      {...picker}
      selected={selectedId}
      isOff={(option) => !withdrawNetworkOpen(option)}
      detailsOf={(option) => {
        // A closed network can't be chosen, so its fee and minimum would only mislead.
        if (!withdrawNetworkOpen(option)) return ''
        const fee = readDecimal(option.coinNetwork?.withdrawFee)
        const minimum = readDecimal(option.coinNetwork?.minWithdrawAmount)
        // A minimum of 0 means any amount and isn't mentioned. With a fee of 1 and a minimum of
        // 10, the line for USDT ends in `1 USDT · Min: 10 USDT`.
        const least = minimum.gt(0) ? ` · Min: ${plain(minimum)} ${coin}` : ''
        return `${t('wallet.withdraw.networkFee')}: ${plain(fee)} ${coin}${least}`
      }}
    />
  )
}

interface AddressBookModalProps {
  visible: boolean
  addresses: Reading<AddressBookEntry[]>
  coin: string
  onClose: () => void
  onSelect: (address: string, network: string) => void
}

/**
 * The book is filtered by coin for the empty check as well as for the list, so a book that holds
 * only other coins' addresses shows the hint, not a blank sheet. Entries that name no coin are
 * listed for every coin. One address may be saved several times, which is why the index is part of
 * each key.
 */
export function AddressBookModal({ visible, addresses, coin, onClose, onSelect }: AddressBookModalProps) {
  const { t } = useTranslation()
  return (
    <ListSheet visible={visible} onClose={onClose} title={t('wallet.withdraw.addressBook')}>
      <View style={styles.inset}>
        <QueryView
          query={addresses}
          isEmpty={(book) => addressesFor(coin, book).length === 0}
          empty={
            <Empty
              title={t('wallet.withdraw.noSavedAddresses')}
              text={t('wallet.withdraw.savedAddressesHint')}
            />
          }
        >
          {(book) => (
            <FlatList
              data={addressesFor(coin, book)}
              style={styles.list}
              keyExtractor={(entry, index) => `${index} ${entry.address}`}
              windowSize={5}
              renderItem={({ item: entry }) => (
                <Choice
                  selected={false}
                  onPress={() => {
                    // The network is an empty string when the entry names none, so the receiver
                    // has to cope with that.
                    onSelect(entry.address, entryNetwork(entry))
                    onClose()
                  }}
                >
                  <View style={styles.grows}>
                    <Row style={styles.names}>
                      <Body numberOfLines={1} style={styles.name}>
                        {entry.notes || entry.coin.toUpperCase() || t('wallet.withdraw.savedAddress')}
                      </Body>
                      {entryNetwork(entry) !== '' && <Pill text={entryNetwork(entry)} />}
                    </Row>
                    <Label>{shortAddr(entry.address, 12, 8)}</Label>
                  </View>
                  <IconChevronRight />
                </Choice>
              )}
            />
          )}
        </QueryView>
      </View>
    </ListSheet>
  )
}

/**
 * The inset may shrink, which keeps a long list within the sheet. Long names shrink, too, and
 * leave room for the network's pill.
 */
const styles = StyleSheet.create({
  inset: { flexShrink: 1, paddingHorizontal: spacing.lg },
  // Pressed rows light up from edge to edge of the sheet.
  list: { marginHorizontal: -spacing.lg },
  grows: { flex: 1, gap: 2 },
  names: { gap: spacing.sm },
  name: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
})
