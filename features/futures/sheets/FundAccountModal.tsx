/*
 * Shows the ways to bring money into the futures account and leads to the wallet screen for the
 * one tapped. The coin comes from the contract of the futures tab, so the wallet screen's address
 * already names the coin that this contract takes as margin. Nothing is moved here: a tap closes
 * the sheet and then navigates.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { IconChevronRight, IconDeposit, IconTransfer } from '#/core/icons/icons'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label } from '#/core/ui/text'
import { marginCoinOf } from '#/features/futures/rules/contracts'
import { useTabContract } from '#/features/futures/tabQueries'

/**
 * Each path must end in `coin=`, since the coin is appended to it as it stands. The path is also
 * the row's key, so no two entries may share one. `as const` keeps the texts' keys as literals
 * instead of plain strings.
 */
const ways = [
  {
    Icon: IconTransfer,
    title: 'wallet.overview.transfer',
    hint: 'markets.futures.sheets.transferHint',
    path: '/wallet/transfer?from=spot&to=futures&coin=',
  },
  {
    Icon: IconDeposit,
    title: 'wallet.overview.deposit',
    hint: 'markets.futures.sheets.depositHint',
    path: '/wallet/deposit?coin=',
  },
] as const

export function FundAccountModal({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  const coin = marginCoinOf(useTabContract())
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('markets.futures.sheets.fundTitle')}>
      <Label style={styles.info}>{t('markets.futures.sheets.fundInfo')}</Label>
      {ways.map(({ Icon, title, hint, path }) => (
        <PressableRow
          key={path}
          role="link"
          onPress={() => {
            // The sheet's visibility is held by the parent, and navigating doesn't change it.
            // Without this call the state would still say open behind the new screen.
            onClose()
            // With USDT this gives `/wallet/transfer?from=spot&to=futures&coin=USDT`. Encoding
            // keeps a character such as `&` in a coin's name from starting a new parameter.
            router.push(`${path}${encodeURIComponent(coin)}`)
          }}
          style={styles.row}
          lit={colors.hover}
        >
          <Icon size={20} color={colors.brand} />
          <View style={styles.words}>
            <Body style={styles.title}>{t(title)}</Body>
            <Label style={styles.hint}>{t(hint)}</Label>
          </View>
          <IconChevronRight />
        </PressableRow>
      ))}
    </BottomSheet>
  )
}

const styles = StyleSheet.create({
  info: { letterSpacing: 0, paddingBottom: spacing.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 60,
    marginHorizontal: -spacing.sm,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
  },
  words: { flex: 1, gap: 2 },
  title: { fontFamily: type.sansBold, fontSize: 15 },
  hint: { letterSpacing: 0 },
})
