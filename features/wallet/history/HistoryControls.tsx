/*
 * Draws the controls that narrow the wallet history: search panel, quick tabs, wallet, coin and
 * category. The filters themselves live in the object from useHistory, and each control reads its
 * value there and reports changes to it. Quick tabs and category chips share one field, typeGroup,
 * so a choice in one shows in the other as far as it has a matching entry. Some buttons don't
 * filter at all but lead to other screens.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { IconSearch, IconTransfer } from '#/core/icons/icons'
import { Chip } from '#/core/inputs/Chip'
import { Chips } from '#/core/inputs/Chips'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { ListPickerModal } from '#/core/overlays/ListPickerModal'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { categories, walletFilters } from './historyFilters'
import { walletLabel } from './historyQueries'
import type { useHistory } from './useHistory'

interface HistoryControlsProps {
  history: ReturnType<typeof useHistory>
  /** True while any page is read. */
  busy: boolean
  /**
   * Kept apart from busy: the button is disabled during any read, but its spinner shows only for
   * this one.
   */
  refreshing: boolean
  onRefresh: () => void
}

/** The filters above the list, which don't scroll with it. */
export function HistoryControls({ history, busy, refreshing, onRefresh }: HistoryControlsProps) {
  const { t } = useTranslation()
  const { filters } = history
  // The search chip stays lit while a search is in force, even with its panel closed, so a
  // shortened list has a visible reason. In the row of categories, a second press on the chosen
  // one goes back to all, which is the empty string.
  return (
    <View style={styles.controls}>
      <Row style={styles.buttons}>
        <Chip
          label={t('wallet.history.search.toggle')}
          active={history.panelOpen || history.searching}
          icon={(color) => <IconSearch size={16} color={color} />}
          onPress={history.openPanel}
        />
        <Chip
          label={t('wallet.history.transfer')}
          name={t('wallet.history.transferFunds')}
          icon={(color) => <IconTransfer size={16} color={color} />}
          onPress={() => router.push('/wallet/transfer')}
        />
        <Pressable
          role="button"
          aria-label={t('wallet.history.refresh')}
          disabled={busy}
          hitSlop={4}
          onPress={onRefresh}
          style={fades(styles.refresh)}
        >
          {refreshing ? (
            <ActivityIndicator aria-hidden size="small" color={colors.green} />
          ) : (
            <Text style={styles.glyph}>↻</Text>
          )}
        </Pressable>
      </Row>
      <QuickTabs typeGroup={filters.typeGroup} onChange={history.setTypeGroup} />
      <Row style={styles.line}>
        <WalletFilter wallet={filters.wallet} onChange={history.setWallet} />
        <View style={styles.coin}>
          <SearchInput
            compact
            autoCapitalize="characters"
            maxLength={20}
            placeholder={t('wallet.history.coinPlaceholder')}
            value={history.coinText}
            onChangeText={history.setCoinText}
          />
        </View>
      </Row>
      <Chips
        options={[
          { value: '', label: t('wallet.history.category.all') },
          ...categories.map(({ key, group }) => ({
            value: group,
            label: t(`wallet.history.category.${key}`),
          })),
        ]}
        value={filters.typeGroup}
        onChange={(group) => history.setTypeGroup(group === filters.typeGroup ? '' : group)}
      />
    </View>
  )
}

type QuickTab = 'all' | 'deposit' | 'withdraw' | 'transfer'

/**
 * Mixes two kinds of tabs: "all" and "transfer" set the filter here, while "deposit" and
 * "withdraw" open the screen of records.
 */
function QuickTabs({ typeGroup, onChange }: { typeGroup: string; onChange: (group: string) => void }) {
  const { t } = useTranslation()
  const onQuickTab = (tab: QuickTab) => {
    // Returns no change to the filter, so the marked tab is still right when the user comes back.
    if (tab === 'deposit' || tab === 'withdraw') router.push(`/wallet/records?tab=${tab}`)
    else onChange(tab === 'all' ? '' : tab)
  }
  // Any group other than "transfer" marks "all", since the tabs have no entry for it. A category
  // chosen in the chips below therefore leaves "all" marked while the list is filtered.
  return (
    <Segmented<QuickTab>
      fitted
      options={[
        { value: 'all', label: t('wallet.history.tabAll') },
        { value: 'deposit', label: t('wallet.history.tabDeposits') },
        { value: 'withdraw', label: t('wallet.history.tabWithdrawals') },
        { value: 'transfer', label: t('wallet.history.tabTransfers') },
      ]}
      value={typeGroup === 'transfer' ? 'transfer' : 'all'}
      onChange={onQuickTab}
    />
  )
}

/**
 * Shows the chosen wallet on a chip and opens the list to change it. The empty string means all
 * wallets, and the chip is lit for any other value.
 */
function WalletFilter({ wallet, onChange }: { wallet: string; onChange: (wallet: string) => void }) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const label = t('wallet.history.walletFilter.label')
  // The label for all wallets comes first, and the values are widened to string so that the empty
  // one fits among them.
  const options = [
    { value: '', label: t('wallet.history.walletFilter.all') },
    ...walletFilters.map(({ value, key }) => ({ value: value as string, label: walletLabel(key) })),
  ]
  const chosen = options.find(({ value }) => value === wallet)?.label
  // The label serves twice: on the chip it is followed by the wallet's name, but as a title it
  // stands alone. The pattern cuts colons, the full-width one included, and spaces from its end,
  // so "Wallet: " becomes "Wallet".
  return (
    <>
      <Chip label={`${label} ${chosen} ▾`} active={wallet !== ''} onPress={() => setOpen(true)} />
      <ListPickerModal
        visible={open}
        title={label.replace(/[:：\s]+$/, '')}
        options={options}
        selected={wallet}
        onSelect={onChange}
        onClose={() => setOpen(false)}
      />
    </>
  )
}

/**
 * The automatic start margin pushes the refresh button to the far end of its row. The coin field
 * starts from a width of 110 and grows into what the wallet chip leaves; if even that doesn't fit,
 * it moves to a line of its own.
 */
const styles = StyleSheet.create({
  controls: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingTop: spacing.lg, paddingBottom: 10 },
  // On a narrow phone, or in a language of long words, the buttons take two lines.
  buttons: { flexWrap: 'wrap', gap: spacing.sm },
  line: { flexWrap: 'wrap', gap: spacing.sm },
  refresh: {
    width: 38,
    height: 38,
    marginStart: 'auto',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
  },
  glyph: { color: colors.textSecondary, fontSize: 18, lineHeight: 22 },
  coin: { flexGrow: 1, flexBasis: 110 },
})
