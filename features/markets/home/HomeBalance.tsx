/*
 * Shows the total balance under a caption with a toggle that masks it. The balance and price hooks
 * live in Total, which is mounted only while the figure is visible, so a hidden balance does not
 * follow prices from here.
 */
import { StyleSheet, View } from 'react-native'
import { useTotalBalance } from '#/core/balances/balances'
import { fmtUsd } from '#/core/format/numbers'
import { IconEye } from '#/core/icons/icons'
import { ToggleButton } from '#/core/inputs/ToggleButton'
import { usePrefs } from '#/core/session/prefs'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { usePrices } from '#/market-data/spotPrices'

/** The total balance, which the user can hide. */
export function HomeBalance() {
  const { t } = useTranslation()
  const hidden = usePrefs((prefs) => prefs.balanceHidden)
  // The mask is six dots whatever the amount, so its length gives nothing away.
  return (
    <View style={styles.balance}>
      <Row style={styles.caption}>
        <Label>{t('wallet.overview.totalBalance')}</Label>
        <ToggleButton
          label={t('wallet.overview.toggleBalances')}
          on={hidden}
          onPress={() => usePrefs.getState().toggleBalanceHidden()}
          hitSlop={14}
        >
          <IconEye size={17} off={hidden} color={colors.textSecondary} />
        </ToggleButton>
      </Row>
      {hidden ? <Num size={28}>●●●●●●</Num> : <Total />}
    </View>
  )
}

function Total() {
  // An unknown total shows '--', never a zero that could pass for an empty account. A known but
  // approximate one gets '≈ ' in front.
  const { totalUsd, approx, known } = useTotalBalance(usePrices().bySymbol)
  return (
    <Num fits size={28}>
      {known ? `${approx ? '≈ ' : ''}${fmtUsd(totalUsd)}` : '--'}
    </Num>
  )
}

const styles = StyleSheet.create({
  balance: { gap: 2 },
  caption: { gap: spacing.sm },
})
