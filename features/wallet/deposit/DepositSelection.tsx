/*
 * Draws the card where a user picks the coin to deposit and the network to send it over. It keeps
 * no state: the parent passes in the current coin and network, and a press on either selector only
 * calls back to the parent. The network half is wrapped in the query's loading and empty states,
 * while the coin half is drawn regardless of them.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { StyleSheet } from 'react-native'
import { Selector } from '#/core/inputs/Selector'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Divider } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Body, Label, Pill } from '#/core/ui/text'
import type { CoinOption } from '#/features/wallet/depositCoins'
import { networkLabel, type NetworkOption } from '#/features/wallet/networks'

interface DepositSelectionProps {
  coin: string
  known: CoinOption | undefined
  /**
   * Its data has no type here and isn't read: the query only drives the states of `QueryView`,
   * while what is shown comes from `option` and `hasNetworks`.
   */
  networks: UseQueryResult
  /**
   * Decides the empty state in place of the query's data, so the caller can count only the
   * networks it is willing to offer.
   */
  hasNetworks: boolean
  option: NetworkOption | undefined
  onCoin: () => void
  onNetwork: () => void
}

export function DepositSelection({
  coin,
  known,
  networks,
  hasNetworks,
  option,
  onCoin,
  onNetwork,
}: DepositSelectionProps) {
  const { t } = useTranslation()
  // With no current network the selector stays pressable and shows the prompt to select one, which
  // also becomes part of its accessible name.
  const name = option ? networkLabel(option) : t('wallet.deposit.selectNetwork')
  return (
    <Card>
      <Label>{t('wallet.deposit.coin')}</Label>
      <Selector name={`${t('wallet.deposit.coin')}: ${coin}`} onPress={onCoin}>
        <CoinLogo coin={coin} logo={known?.logo} size={30} />
        <Body style={styles.selected}>{coin}</Body>
        <Label style={styles.grows}>{known?.name}</Label>
      </Selector>
      <Divider style={styles.divider} />
      <Label>{t('wallet.deposit.network')}</Label>
      <QueryView
        query={networks}
        loading={<Loading pad={14} />}
        isEmpty={() => !hasNetworks}
        empty={<Body style={styles.none}>{t('wallet.deposit.noNetworks', { coin })}</Body>}
      >
        {() => (
          <Selector name={`${t('wallet.deposit.network')}: ${name}`} onPress={onNetwork}>
            <Body style={[styles.selected, styles.grows]}>{name}</Body>
            {option?.coinNetwork?.suspended === 1 && (
              <Pill text={t('wallet.deposit.off')} style={styles.off} />
            )}
          </Selector>
        )}
      </QueryView>
      <Label style={styles.helper}>⚠ {t('wallet.deposit.networkHelper')}</Label>
    </Card>
  )
}

const styles = StyleSheet.create({
  divider: { marginTop: spacing.xs, marginBottom: spacing.md },
  selected: { fontFamily: type.sansBold, fontSize: 16 },
  grows: { flex: 1 },
  off: { alignSelf: 'center' },
  none: { color: colors.textMuted, paddingVertical: spacing.md },
  helper: { color: colors.gold, lineHeight: 17 },
})
