import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { IconChevronRight } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Body, Label, Num } from '#/core/ui/text'
import type { WalletRow } from './walletRules'

const mask = '●●●●'
/** Where the line breaks, an amount stays with its name, unless it needs a line of its own. */
const named = (name: string, amount: number) => {
  const text = fmtAmount(amount)
  return `${name}${text.length > 12 ? ' ' : '\u00a0'}${text}`
}

/** A number that goes on in a second line reads as another one: the longest that fits sets the size. */
const FITTING = 17
const sizeFor = (amounts: number[]) => {
  const longest = Math.max(...amounts.map((amount) => fmtAmount(amount).length))
  return longest > FITTING ? { fontSize: Math.max(9, (12 * FITTING) / longest) } : undefined
}

export function CoinRow({ row, hidden }: { row: WalletRow; hidden: boolean }) {
  const { t } = useTranslation()
  const parts = hidden
    ? `${mask} · ${mask}`
    : `${named(t('wallet.overview.colAvailable'), row.available)} · ${named(t('wallet.overview.colLocked'), row.frozen)}`
  const total = hidden ? mask : fmtAmount(row.total)
  const value = row.usdKnown ? `≈ $${fmtAmount(row.usdValue, 2)}` : '≈ —'
  return (
    <Pressable
      onPress={() => router.push(`/wallet/deposit?coin=${row.coin}`)}
      role="link"
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <CoinLogo coin={row.coin} size={36} />
      <View style={styles.name}>
        <Body style={styles.coin}>{row.coin}</Body>
        <Label style={hidden ? undefined : sizeFor([row.available, row.frozen])}>{parts}</Label>
      </View>
      <View style={styles.figures}>
        <Label style={styles.small}>{t('wallet.overview.totalBalance')}</Label>
        <Num fits size={total.length > 14 ? 12 : 14}>
          {total}
        </Num>
        <Label>{hidden ? mask : value}</Label>
      </View>
      <IconChevronRight size={16} color={colors.textMuted} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  pressed: { backgroundColor: colors.hover },
  name: { flex: 1, minWidth: 110, gap: 2 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  figures: { flexShrink: 1, alignItems: 'flex-end', gap: 1 },
  small: { fontSize: 10 },
})
