/*
 * Draws a tappable line for a coin in the wallet list: logo and name, available and frozen
 * amounts, then the total with its dollar value. Amounts are formatted first, since the length of
 * their text decides the font size of the small figures. With `hidden` set, amounts give way to
 * the mask while the coin's name stays readable. A press opens the deposit page for that coin.
 */
import { router } from 'expo-router'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { IconChevronRight } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Num } from '#/core/ui/text'
import type { WalletRow } from './walletRules'

const mask = '●●●●'
/** How many digits fit into a line beside the total. A number that wraps reads as another one. */
const LINE = 16

export function CoinRow({ row, hidden }: { row: WalletRow; hidden: boolean }) {
  const { t } = useTranslation()
  // Counts the user's text enlargement up to 1.3; a phone set to 2 is reckoned as 1.3 here.
  const scale = Math.min(useWindowDimensions().fontScale, 1.3)
  const [available, frozen] = [fmtAmount(row.available), fmtAmount(row.frozen)]
  // Texts of their own: in one, a narrow line would end in the middle of a Japanese or Thai word.
  const parts = hidden
    ? [`${mask} · ${mask}`]
    : [
        `${t('wallet.overview.colAvailable')} ${available}\u00a0·`,
        `${t('wallet.overview.colLocked')} ${frozen}`,
      ]
  // The longer amount sets the size for both parts, so the two stay equally large. Its length is
  // weighted by the text scale: 16 characters at 1.3 count as 20.8.
  const longest = Math.max(available.length, frozen.length) * scale
  // Shrinks from 12 in proportion to the length: 20 characters at scale 1 give 12 * 16 / 20 = 9.6.
  // Dividing the floor of 9 by the scale cancels the enlargement, so long amounts stop shrinking
  // at about 9 as drawn. Short amounts yield false, which a style ignores.
  const fitting = longest > LINE && { fontSize: Math.max(9 / scale, (12 * LINE) / longest) }
  const total = hidden ? mask : fmtAmount(row.total)
  // A held coin without a price shows a dash, because its `usdValue` of 0 would read as worthless.
  const value = row.usdKnown ? `≈ $${fmtAmount(row.usdValue, 2)}` : '≈ —'
  return (
    <PressableRow
      onPress={() => router.push(`/wallet/deposit?coin=${row.coin}`)}
      role="link"
      style={styles.row}
      lit={colors.hover}
    >
      <CoinLogo coin={row.coin} size={36} />
      <View style={styles.name}>
        <Body style={styles.coin}>{row.coin}</Body>
        <Row style={styles.parts}>
          {parts.map((part) => (
            <Label key={part} style={!hidden && fitting}>
              {part}
            </Label>
          ))}
        </Row>
      </View>
      <View style={styles.figures}>
        <Label style={styles.small}>{t('wallet.overview.totalBalance')}</Label>
        <Num fits size={total.length > 14 ? 12 : 14}>
          {total}
        </Num>
        <Label>{hidden ? mask : value}</Label>
      </View>
      <IconChevronRight size={16} color={colors.textMuted} />
    </PressableRow>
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
  name: { flex: 1, minWidth: 110, gap: 2 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  parts: { flexWrap: 'wrap', columnGap: 4 },
  figures: { flexShrink: 1, alignItems: 'flex-end', gap: 1 },
  small: { fontSize: 10 },
})
