/*
 * Offers two bottom sheets, one to pick a coin and one to pick its deposit network. Both list
 * their options as `Choice` rows, and a press reports the pick to the parent and then closes the
 * sheet. The parent owns the visibility and the selection; the only state kept here is the coin
 * search.
 */
import { useState, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native'
import { IconSearch } from '#/core/icons/icons'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { BottomSheet } from '#/core/ui/BottomSheet'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Input } from '#/core/ui/Input'
import { Row } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import type { CoinOption } from './depositCoins'
import { minDeposit, networkLabel, type NetworkOption } from './networks'

interface CoinPickerProps {
  visible: boolean
  coins: CoinOption[]
  /**
   * Compared exactly with each coin's `symbol`, so it must be in the same case for the row to be
   * marked.
   */
  selected: string
  onClose: () => void
  onSelect: (symbol: string) => void
  title?: string
  searchHint?: string
  logos?: boolean
}

export function DepositCoinPickerModal(props: CoinPickerProps) {
  const { visible, coins, selected, onClose, onSelect, logos = true } = props
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  // Trimmed and lower-cased to match the lower-cased text of each coin. An empty search is
  // contained in every string, so it lists all coins. The line break between symbol and name keeps
  // a search from matching across the two: "btcb" doesn't find BTC, Bitcoin.
  const wanted = search.trim().toLowerCase()
  return (
    <BottomSheet visible={visible} onClose={onClose} title={props.title ?? t('wallet.deposit.coin')}>
      <Input
        compact
        value={search}
        onChangeText={setSearch}
        placeholder={props.searchHint ?? t('wallet.deposit.searchCoinPlaceholder')}
        autoCorrect={false}
        rightSlot={<IconSearch size={16} />}
      />
      <FlatList
        data={coins.filter((coin) => `${coin.symbol}\n${coin.name}`.toLowerCase().includes(wanted))}
        keyExtractor={(coin) => coin.symbol}
        windowSize={5}
        keyboardShouldPersistTaps="handled"
        renderItem={({ item: coin }) => (
          <Choice
            chosen={coin.symbol === selected}
            onPress={() => {
              // The search is cleared by hand because it lives in this component, not in the
              // sheet, and would still filter the list at the next opening while the component
              // stays mounted.
              onSelect(coin.symbol)
              setSearch('')
              onClose()
            }}
          >
            {logos && (
              <CoinLogo coin={coin.symbol} {...(coin.logo !== undefined && { logo: coin.logo })} size={30} />
            )}
            <Body style={[styles.name, coin.symbol === selected && styles.green]}>{coin.symbol}</Body>
            <Label style={styles.grows}>{coin.name}</Label>
          </Choice>
        )}
      />
    </BottomSheet>
  )
}

interface NetworkPickerProps {
  visible: boolean
  coin: string
  networks: NetworkOption[]
  /**
   * An id, not an option, so the mark follows the network even when the list is loaded afresh. It
   * is undefined while nothing is selected.
   */
  selected: number | undefined
  onClose: () => void
  onSelect: (id: number) => void
}

export function DepositNetworkPickerModal(props: NetworkPickerProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet visible={props.visible} onClose={props.onClose} title={t('wallet.deposit.network')}>
      <FlatList
        data={props.networks}
        keyExtractor={(option) => `${option.network?.id}`}
        windowSize={5}
        renderItem={({ item: option }) => {
          // An option may come without its `network`; the fallback leaves both values undefined
          // instead of throwing.
          const { id, confirmations } = option.network ?? {}
          // A suspended network remains in the list if the parent passes it, but struck through,
          // labelled and not pressable, so the user sees why it can't be used.
          const off = option.coinNetwork?.suspended === 1
          const minimum = minDeposit(option)
          // Each part is left out when it has nothing to say: a minimum of 0, or confirmations
          // that are 0 or absent. A minimum of 10 for USDT gives "Min: 10 USDT", and with both
          // parts missing no label is drawn.
          const details = [
            ...(minimum > 0 ? [`Min: ${minimum} ${props.coin}`] : []),
            ...(confirmations ? [t('wallet.deposit.confirmations', { count: confirmations })] : []),
          ]
          return (
            <Choice
              chosen={id === props.selected}
              disabled={off}
              onPress={() => {
                // Without an id there is nothing to report, so the sheet stays open and the
                // selection is unchanged.
                if (id === undefined) return
                props.onSelect(id)
                props.onClose()
              }}
            >
              <View style={styles.grows}>
                <Row style={styles.names}>
                  <Body style={[styles.name, id === props.selected && styles.green, off && styles.struck]}>
                    {networkLabel(option)}
                  </Body>
                  {off && <Pill text={t('wallet.deposit.off')} />}
                </Row>
                {details.length > 0 && <Label>{details.join('   ')}</Label>}
              </View>
            </Choice>
          )
        }}
      />
    </BottomSheet>
  )
}

interface ChoiceProps {
  chosen: boolean
  disabled?: boolean
  onPress: () => void
  children: ReactNode
}

/**
 * The row common to both pickers. `disabled` blocks the press as well as dimming the row, so
 * `onPress` needn't check it, and the chosen state is passed to screen readers besides being drawn
 * as a tick.
 */
function Choice({ chosen, disabled = false, onPress, children }: ChoiceProps) {
  return (
    <Pressable
      onPress={onPress}
      disabled={disabled}
      accessibilityRole="button"
      accessibilityState={{ selected: chosen, disabled }}
      style={({ pressed }) => [styles.choice, pressed && styles.pressed, disabled && styles.dimmed]}
    >
      {children}
      {chosen && <Text style={styles.tick}>✓</Text>}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 56,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
  },
  pressed: { backgroundColor: colors.hover },
  dimmed: { opacity: 0.5 },
  grows: { flex: 1 },
  names: { gap: spacing.sm },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  green: { color: colors.green },
  struck: { textDecorationLine: 'line-through' },
  tick: { color: colors.green, fontFamily: type.sansBold, fontSize: 15 },
})
