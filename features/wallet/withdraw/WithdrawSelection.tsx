/*
 * Shows the coin with its available balance, and the network, each as a button that opens a
 * picker. Nothing is chosen here: the callbacks ask the screen to open a sheet, and the choice
 * comes back through `form`. Only the network part waits for the networks query, so the coin can
 * be changed while the networks are still loading.
 */
import { StyleSheet } from 'react-native'
import { Selector } from '#/core/inputs/Selector'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Divider } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Body, Label, Pill } from '#/core/ui/text'
import { isTestNetwork, networkLabel } from '#/features/wallet/networks'
import type { WithdrawForm } from './useWithdraw'

/**
 * `logo` is undefined for a coin that isn't in the screen's list.
 */
interface WithdrawSelectionProps {
  form: WithdrawForm
  logo: string | undefined
  onCoin: () => void
  onNetwork: () => void
}

export function WithdrawSelection({ form, logo, onCoin, onNetwork }: WithdrawSelectionProps) {
  const { t } = useTranslation()
  // `available` is cut off after four places, not rounded up: 0.12349 reads 0.1234. While it is
  // undefined, `--` is shown instead of a zero.
  const { coin, network, networks, available } = form
  // Serves both as the visible text and as part of the button's name, so the two can't drift
  // apart.
  const name = network ? networkLabel(network) : t('wallet.withdraw.selectNetwork')
  // Used in two cases: the list of networks is empty, or it has entries but useWithdraw found none
  // to use. In the second case the selector stays above it, so the picker can still be opened.
  const none = <Body style={styles.none}>{t('wallet.withdraw.noNetworks', { coin })}</Body>
  return (
    <Card>
      <Label>{t('wallet.withdraw.coin')}</Label>
      <Selector name={`${t('wallet.withdraw.coin')}: ${coin}`} onPress={onCoin}>
        <CoinLogo key={coin} coin={coin} logo={logo} size={30} />
        <Body style={[styles.selected, styles.grows]}>{coin}</Body>
        <Label>{t('wallet.withdraw.balanceShort', { amount: available?.toFixed(4, 0) ?? '--' })}</Label>
      </Selector>
      <Divider style={styles.divider} />
      <Label>{t('wallet.withdraw.network')}</Label>
      <QueryView query={networks} loading={<Loading pad={14} />} empty={none}>
        {() => (
          <>
            <Selector name={`${t('wallet.withdraw.network')}: ${name}`} onPress={onNetwork}>
              <Body style={[styles.selected, styles.grows]}>{name}</Body>
              {isTestNetwork(network) && <Pill tone="gold" text={t('wallet.deposit.test')} />}
            </Selector>
            {/* All networks are closed. */}
            {!network && none}
          </>
        )}
      </QueryView>
    </Card>
  )
}

const styles = StyleSheet.create({
  divider: { marginTop: spacing.xs, marginBottom: spacing.md },
  selected: { fontFamily: type.sansBold, fontSize: 16 },
  grows: { flex: 1 },
  none: { color: colors.textMuted, paddingVertical: spacing.md },
})
