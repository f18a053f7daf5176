import { useQuery } from '@tanstack/react-query'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useQueryInFront } from '#/core/session/useQueryInFront'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { isFirstRead } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { SkeletonCard } from '#/core/ui/Skeleton'
import { Label, Text, Title } from '#/core/ui/text'
import { DepositCoinPickerModal } from '#/features/wallet/CoinPicker'
import { depositCoinsQuery, FALLBACK_COINS, linkedCoin } from '#/features/wallet/depositCoins'
import {
  confirmationsOf,
  minDeposit,
  networkName,
  tokenStandard,
  type NetworkOption,
} from '#/features/wallet/networks'
import { DepositAddressCard } from './DepositAddressCard'
import { DepositNetworkPickerModal } from './DepositNetworkPickerModal'
import { depositAddressQuery, depositNetworksQuery } from './depositQueries'
import { currentNetwork, shownNetworks } from './depositRules'
import { DepositSelection } from './DepositSelection'
import { DepositSteps } from './DepositSteps'
import { RecentDeposits } from './RecentDeposits'
import { SecurityTips } from './SecurityTips'

export function DepositScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.deposit.title')}
      title={t('wallet.deposit.title')}
      message={t('wallet.deposit.loginPrompt')}
    >
      <Deposit />
    </SignedOutGate>
  )
}

function Deposit() {
  const { t } = useTranslation()
  const link = useLocalSearchParams()
  const [coin, setCoin] = useState(() => linkedCoin(link.coin))
  const [chosen, setChosen] = useState<number>()
  const [picker, setPicker] = useState<'coin' | 'network'>()

  const coins = useQuery(depositCoinsQuery).data ?? FALLBACK_COINS
  const networks = useQueryInFront(depositNetworksQuery(coin))
  const shown = shownNetworks(networks.data)
  const option = currentNetwork(shown, chosen)
  const networkId = option?.network?.id
  // The default network is kept like a chosen one: the user may have set it already in the wallet that they send from.
  if (chosen === undefined && networkId !== undefined) setChosen(networkId)
  const answer = useQueryInFront({ ...depositAddressQuery(networkId), enabled: networkId !== undefined })
  const refused = answer.data?.kind === 'refused'

  const pickCoin = (next: string) => {
    setCoin(next)
    // Each coin begins with its own default: the network of the last one may be expensive here.
    if (next !== coin) setChosen(undefined)
  }

  return (
    <Screen edges={['bottom']}>
      <ScrollView contentContainerStyle={styles.content}>
        <PressableRow role="link" onPress={() => router.push('/fiat-deposit')} style={styles.fiat}>
          <Label>{t('wallet.deposit.noCryptoYet')}</Label>
          <Text style={styles.link}>{t('wallet.deposit.buyWithCard')} →</Text>
        </PressableRow>
        <DepositSteps current={option ? 3 : 2} />
        <DepositSelection
          coin={coin}
          known={coins.find((one) => one.symbol === coin)}
          networks={networks}
          hasNetworks={shown.length > 0}
          option={option}
          onCoin={() => setPicker('coin')}
          onNetwork={() => setPicker('network')}
        />
        {/* The skeleton is about as high as the cards that take its place. */}
        {isFirstRead(networks) && <SkeletonCard height={760} />}
        {option && <DepositAddressCard coin={coin} option={option} answer={answer} />}
        {option && !refused && <Warnings coin={coin} option={option} />}
        {option && !refused && <NetworkDetails coin={coin} option={option} />}
        <RecentDeposits />
        <SecurityTips coin={coin} />
      </ScrollView>
      <DepositCoinPickerModal
        visible={picker === 'coin'}
        coins={coins}
        selected={coin}
        onClose={() => setPicker(undefined)}
        onSelect={pickCoin}
      />
      <DepositNetworkPickerModal
        visible={picker === 'network'}
        coin={coin}
        networks={shown}
        selected={networkId}
        onClose={() => setPicker(undefined)}
        onSelect={setChosen}
      />
    </Screen>
  )
}

interface OnNetwork {
  coin: string
  option: NetworkOption
}

function Warnings({ coin, option }: OnNetwork) {
  const { t } = useTranslation()
  const minimum = minDeposit(option)
  const lines = [
    t('wallet.deposit.sendOnlyVia', { coin, network: networkName(option) }).replace(/<\/?b>/g, ''),
    t('wallet.deposit.wrongCoinLoss'),
    ...(minimum === undefined ? [] : [t('wallet.deposit.minimumDeposit', { amount: minimum, coin })]),
    t('wallet.deposit.confirmationsRequired', { count: confirmationsOf(option) }),
  ]
  return (
    <View style={styles.warning}>
      <Text style={styles.important}>⚠ {t('wallet.deposit.important')}</Text>
      {lines.map((line) => (
        <Text key={line} style={styles.warningLine}>
          • {line}
        </Text>
      ))}
    </View>
  )
}

function NetworkDetails({ coin, option }: OnNetwork) {
  const { t } = useTranslation()
  const minimum = minDeposit(option)
  return (
    <Card style={styles.card}>
      <Title style={styles.cardTitle}>{t('wallet.deposit.networkDetails')}</Title>
      <LabelValueTable
        rows={[
          { label: t('wallet.deposit.detailNetwork'), value: networkName(option) },
          {
            label: t('wallet.deposit.detailTokenStandard'),
            value: tokenStandard(option) ?? t('wallet.deposit.detailNative'),
          },
          { label: t('wallet.deposit.detailConfirmations'), value: `${confirmationsOf(option)}` },
          {
            label: t('wallet.deposit.detailMinDeposit'),
            value: minimum === undefined ? t('wallet.deposit.detailNoMinimum') : `${minimum} ${coin}`,
          },
        ]}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  fiat: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'center',
    columnGap: 6,
    minHeight: 44,
    padding: spacing.sm,
    borderRadius: radius.md,
    backgroundColor: colors.greenMuted,
  },
  link: { color: colors.green, fontFamily: type.sansBold, fontSize: 13 },
  warning: { gap: 6, padding: spacing.lg, borderRadius: radius.lg, backgroundColor: colors.goldMuted },
  important: { color: colors.text, fontFamily: type.sansBold, fontSize: 14 },
  warningLine: { color: colors.text, fontSize: 13, lineHeight: 18 },
  card: { gap: spacing.sm },
  cardTitle: { fontSize: 15 },
})
