/*
 * Draws the top of the wallet page: wallet tabs, the card with the total and its shortcuts, and
 * the search row for coins. It keeps no wallet state of its own. The chosen tab, the search text
 * and both switches come in as props, and presses go back through callbacks, so the caller must
 * store the change and render again before anything looks different. The shortcuts are the
 * exception, as they navigate by themselves.
 */
import { router, type Href } from 'expo-router'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { fmtUsd } from '#/core/format/numbers'
import { SuspendedBanner } from '#/core/gates/suspended'
import {
  IconConvert,
  IconDeposit,
  IconEye,
  IconMarkets,
  IconTransfer,
  IconWithdraw,
} from '#/core/icons/icons'
import { SearchInput } from '#/core/inputs/SearchInput'
import { TickBox } from '#/core/inputs/TickBox'
import { ToggleButton } from '#/core/inputs/ToggleButton'
import { SubAccountLink } from '#/core/session/SubAccountLink'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Backdrop } from '#/core/ui/Backdrop'
import { fades } from '#/core/ui/fades'
import { Card, Disc, Divider, Row } from '#/core/ui/layout'
import { Label, Num, Text, Title } from '#/core/ui/text'
import { useChosenInSight } from '#/core/ui/useChosenInSight'
import { walletTabs, type WalletTab } from './walletRules'

/**
 * Order matters: the first entry is drawn as the primary action, in brand colours, and its `color`
 * would be ignored. `labelKey` serves as the React key, so it has to be unique here; two entries
 * already share an icon.
 */
const actions: { labelKey: TextKey; Icon: typeof IconDeposit; href: Href; color?: string }[] = [
  { labelKey: 'wallet.overview.deposit', Icon: IconDeposit, href: '/wallet/deposit' },
  { labelKey: 'wallet.overview.withdraw', Icon: IconWithdraw, href: '/wallet/withdraw' },
  { labelKey: 'wallet.overview.transfer', Icon: IconTransfer, href: '/wallet/transfer' },
  { labelKey: 'pay.title', Icon: IconTransfer, href: '/pay', color: colors.brand },
  { labelKey: 'wallet.overview.dust', Icon: IconConvert, href: '/wallet/dust' },
  { labelKey: 'wallet.transfer.history', Icon: IconMarkets, href: '/wallet/history' },
]

interface WalletHeaderProps {
  tab: WalletTab
  onTab: (tab: WalletTab) => void
  /** Undefined while the total isn't known. */
  total: { usd: number; approximate: boolean } | undefined
  /**
   * Masks the total and drops the note about its approximation. The tabs and the search row don't
   * depend on it.
   */
  hidden: boolean
  /**
   * Called for hiding and for showing again, without an argument: the caller flips the value.
   */
  onHide: () => void
  /**
   * The text exactly as typed. Trimming and upper case belong to the filter, because changing the
   * value here would alter the field under the user's fingers.
   */
  search: string
  onSearch: (text: string) => void
  hideZero: boolean
  /**
   * A flip as well, like `onHide`; the tick box shows whatever comes back in `hideZero`.
   */
  onHideZero: () => void
}

/**
 * The backdrop comes first so that the parts after it are painted above it. The forex wallet has
 * no coin list to filter, so its tab leaves the search row out. Since the text and the tick live
 * with the caller, they are still there when the user returns to a coin wallet.
 */
export function WalletHeader(props: WalletHeaderProps) {
  return (
    <View style={styles.header}>
      <Backdrop height={300} />
      <SuspendedBanner />
      <SubAccountLink />
      <WalletTabs tab={props.tab} onTab={props.onTab} />
      <TotalCard total={props.total} hidden={props.hidden} onHide={props.onHide} />
      {props.tab !== 'forex' && (
        <SearchRow
          search={props.search}
          onSearch={props.onSearch}
          hideZero={props.hideZero}
          onHideZero={props.onHideZero}
        />
      )}
      <Divider />
    </View>
  )
}

/**
 * Lays the wallets out in the order of `walletTabs`, so a wallet added there appears here without
 * further work.
 */
function WalletTabs({ tab, onTab }: Pick<WalletHeaderProps, 'tab' | 'onTab'>) {
  const { t } = useTranslation()
  // Used in two places: `row` goes to the scroll view and `item(value)` to the tab of that wallet.
  // Both are spread before the other props, so a prop of the same name written after them would
  // win and cut the hook off.
  const inSight = useChosenInSight(tab)
  return (
    <ScrollView
      {...inSight.row}
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.tabRow}
      contentContainerStyle={styles.tabs}
      role="tablist"
    >
      {walletTabs.map(({ value, labelKey }) => {
        // Drives the colours as well as `aria-selected`, so what is seen and what is read aloud
        // can't differ.
        const selected = value === tab
        return (
          <Pressable
            key={value}
            {...inSight.item(value)}
            onPress={() => onTab(value)}
            role="tab"
            aria-selected={selected}
            hitSlop={{ top: 6, bottom: 6 }}
            style={[styles.tab, selected && styles.selectedTab]}
          >
            <Text numberOfLines={1} tight style={[styles.tabLabel, selected && styles.selectedLabel]}>
              {t(labelKey)}
            </Text>
          </Pressable>
        )
      })}
    </ScrollView>
  )
}

/**
 * Reduces the total to one text first, then derives the font size from that text. A missing total,
 * an approximate one and a masked one therefore all pass through the same `Num`.
 */
function TotalCard({ total, hidden, onHide }: Pick<WalletHeaderProps, 'total' | 'hidden' | 'onHide'>) {
  const { t } = useTranslation()
  // An unknown total becomes '--' and never a zero amount, which would look like an empty wallet.
  // An approximate total of 7018 gets '≈ ' in front of its formatted dollars.
  const known = total ? `${total.approximate ? '≈ ' : ''}${fmtUsd(total.usd)}` : '--'
  // Masking comes last and covers '--' too. The mask has a fixed length, so it doesn't give away
  // how large the amount is, and its 6 characters keep the font at 32; beyond 15 characters it
  // drops to 25.
  const amount = hidden ? '●●●●●●' : known
  return (
    <Card style={styles.totalCard}>
      <Row style={styles.caption}>
        <Title style={styles.heading}>{t('wallet.overview.totalBalance')}</Title>
        <ToggleButton label={t('wallet.overview.toggleBalances')} on={hidden} onPress={onHide} hitSlop={14}>
          <IconEye size={18} color={colors.textSecondary} off={hidden} />
        </ToggleButton>
      </Row>
      <Num size={amount.length > 15 ? 25 : 32} style={styles.total}>
        {amount}
      </Num>
      {total?.approximate && !hidden && <Label>{t('wallet.overview.totalApproxNote')}</Label>}
      <View style={styles.actions}>
        {actions.map(({ labelKey, Icon, href, color }, index) => {
          const primary = index === 0
          return (
            <Pressable
              key={labelKey}
              onPress={() => router.push(href)}
              role="button"
              aria-label={t(labelKey)}
              style={fades(styles.action)}
            >
              <Disc size={44} color="transparent" style={[styles.circle, primary && styles.primaryCircle]}>
                <Icon size={20} color={primary ? colors.onBrand : (color ?? colors.text)} />
              </Disc>
              <Text tight fits style={[styles.actionLabel, primary && styles.primaryLabel]}>
                {t(labelKey)}
              </Text>
            </Pressable>
          )
        })}
      </View>
    </Card>
  )
}

/**
 * Passes the typed text up unchanged. The whole line of box and label is one checkbox, so a tap on
 * the words counts as well.
 */
function SearchRow(props: Pick<WalletHeaderProps, 'search' | 'onSearch' | 'hideZero' | 'onHideZero'>) {
  const { t } = useTranslation()
  return (
    <Row style={styles.searchRow}>
      <View style={styles.search}>
        <SearchInput
          compact
          clears
          value={props.search}
          onChangeText={props.onSearch}
          placeholder={t('common.search')}
          autoCapitalize="characters"
        />
      </View>
      <Pressable
        onPress={props.onHideZero}
        hitSlop={10}
        role="checkbox"
        aria-checked={props.hideZero}
        style={styles.check}
      >
        <TickBox ticked={props.hideZero} />
        <Label>{t('wallet.overview.hideZero')}</Label>
      </Pressable>
    </Row>
  )
}

/**
 * Several negative margins undo a padding. The tab row takes back the header's side padding to
 * reach the screen edges, and its -5 above and below offsets the 5 of padding in `tabs`. Change
 * either number of such a pair together with the other.
 */
const styles = StyleSheet.create({
  header: { paddingHorizontal: spacing.lg, paddingTop: spacing.md, gap: spacing.md },
  // Short words fill the row; in languages with longer ones it scrolls.
  // The row is higher than its tabs: their `hitSlop` counts only inside the scroll view.
  tabRow: { marginHorizontal: -spacing.lg, marginVertical: -5 },
  tabs: { flexGrow: 1, paddingHorizontal: spacing.md, paddingVertical: 5 },
  tab: {
    flexGrow: 1,
    height: 34,
    paddingHorizontal: 6,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  selectedTab: { backgroundColor: colors.brand },
  tabLabel: { fontFamily: type.displayMedium, fontSize: 12, color: colors.textSecondary },
  selectedLabel: { color: colors.onBrand },
  totalCard: { gap: spacing.xs },
  caption: { gap: spacing.sm },
  heading: {
    color: colors.textSecondary,
    fontFamily: type.displayMedium,
    fontSize: 12,
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
  total: { letterSpacing: -0.3 },
  actions: { flexDirection: 'row', gap: 3, marginTop: spacing.md, marginHorizontal: -spacing.md },
  // A long word gets more room than a short one.
  action: { flexGrow: 1, flexShrink: 1, minWidth: 44, alignItems: 'center', gap: 6 },
  circle: { borderWidth: 1, borderColor: colors.border },
  primaryCircle: { backgroundColor: colors.brand, borderColor: colors.brand },
  actionLabel: { fontFamily: type.sans, fontSize: 11, color: colors.textSecondary, textAlign: 'center' },
  primaryLabel: { fontFamily: type.sansBold, color: colors.brand },
  searchRow: { gap: spacing.md },
  search: { flex: 1 },
  check: { flexDirection: 'row', alignItems: 'center', gap: 6 },
})
