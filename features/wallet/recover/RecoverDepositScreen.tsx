/*
 * Lets a user report a deposit that hasn't arrived, by coin, network and transaction hash, and
 * shows what the exchange found. All form state lives in useRecover; the parts of the screen get
 * that one form object and call its functions, so coin, network and outcome can't drift apart.
 * Only the visibility of the coin picker is kept here. Below the form stand an explanation and the
 * recent deposits.
 */
import { useQuery } from '@tanstack/react-query'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { AmountField } from '#/core/inputs/AmountField'
import { TextField } from '#/core/inputs/fields'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { Selector } from '#/core/inputs/Selector'
import { pasteText } from '#/core/platform/clipboard'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Loading, Outcome } from '#/core/ui/states'
import { Body, Label, Text, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { RecoverCoinPickerModal } from '#/features/wallet/CoinPicker'
import { RecentDeposits } from '#/features/wallet/deposit/RecentDeposits'
import { depositCoinsQuery, FALLBACK_COINS } from '#/features/wallet/depositCoins'
import { networkLabel, type NetworkOption } from '#/features/wallet/networks'
import type { RecoverResult } from './recoverQueries'
import { useRecover } from './useRecover'

/**
 * The form sits in its own component, so that its queries start only when the gate renders it.
 */
export function RecoverDepositScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.recover.title')}
      title={t('wallet.recover.title')}
      message={t('wallet.recover.loginPrompt')}
    >
      <Recover />
    </SignedOutGate>
  )
}

function Recover() {
  const { t } = useTranslation()
  const form = useRecover(useLocalSearchParams())
  // The fallback list serves while the coins load and also when they can't be loaded, so the
  // picker has something to offer in both cases.
  const coins = useQuery(depositCoinsQuery).data ?? FALLBACK_COINS
  const [choosing, setChoosing] = useState(false)
  // The coin may come from a link and needn't be on the list; its name is then left blank while
  // the symbol still shows. Taps are handled while the keyboard is open, so a button needs no
  // second tap.
  return (
    <Screen edges={['bottom']}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Body style={styles.intro}>{t('wallet.recover.subtitle')}</Body>
        <Card>
          <Label>{t('markets.forex.coin')}</Label>
          <Selector name={`${t('markets.forex.coin')}: ${form.coin}`} onPress={() => setChoosing(true)}>
            <Body style={styles.strong}>{form.coin}</Body>
            <Label style={styles.grows}>{coins.find(({ symbol }) => symbol === form.coin)?.name}</Label>
          </Selector>
          <Divider style={styles.divider} />
          <Label>{t('wallet.recover.network')}</Label>
          <Networks form={form} />
        </Card>
        <Transaction form={form} />
        <HowItWorks coin={form.coin} />
        <RecentDeposits forRecovery />
      </ScrollView>
      <RecoverCoinPickerModal
        visible={choosing}
        coins={coins}
        selected={form.coin}
        onClose={() => setChoosing(false)}
        onSelect={form.pickCoin}
      />
    </Screen>
  )
}

/**
 * Derived from the hook, so a change of what it returns is checked in each part that uses it.
 */
type Form = ReturnType<typeof useRecover>

/**
 * The pills are drawn only from a list that has loaded; loading and a coin without networks have
 * their own views. Which pill is checked follows from the network id that useRecover settled on,
 * not from a state of the pills.
 */
function Networks({ form }: { form: Form }) {
  const { t } = useTranslation()
  return (
    <QueryView
      query={form.networks}
      loading={<Loading pad={11} />}
      empty={<Body style={styles.muted}>{t('wallet.deposit.noNetworks', { coin: form.coin })}</Body>}
    >
      {(options) => (
        <RadioGroup label={t('wallet.recover.network')} style={styles.pills}>
          {options.map((option) => (
            <NetworkPill
              key={`${option.network?.id} ${networkLabel(option)}`}
              option={option}
              selected={option.network?.id === form.networkId}
              onPick={form.pickNetwork}
            />
          ))}
        </RadioGroup>
      )}
    </QueryView>
  )
}

function NetworkPill(props: { option: NetworkOption; selected: boolean; onPick: (id: number) => void }) {
  const { option, selected, onPick } = props
  // Only the exact value 1 turns a network off; an option without coinNetwork counts as open. A
  // suspended network stays visible but is faded, struck through and can't be pressed.
  const off = option.coinNetwork?.suspended === 1
  const id = option.network?.id
  // The id is compared with undefined and not tested for truth, so an id of 0 would still be
  // picked. The pill is at least 34 high, and 5 more above and below make 44 to touch.
  return (
    <Pressable
      onPress={() => id !== undefined && onPick(id)}
      disabled={off}
      hitSlop={{ top: 5, bottom: 5 }}
      role="radio"
      aria-checked={selected}
      style={[styles.pill, selected && styles.selectedPill, off && styles.faded]}
    >
      <Text style={[styles.pillLabel, selected && styles.selectedLabel, off && styles.struck]}>
        {networkLabel(option)}
      </Text>
    </Pressable>
  )
}

/**
 * The hash field shows the text as typed or pasted; taking the hash out of it is left to
 * useRecover.
 */
function Transaction({ form }: { form: Form }) {
  const { t } = useTranslation()
  async function pasteTxHash() {
    const text = await pasteText()
    // When the clipboard yields no text, what was typed before stays.
    if (text !== '') form.typeHash(text.trim())
  }
  // The details appear only with a success message and a result, since a successful answer may
  // carry no data. The button waits for a hash and a network; the amount is optional and doesn't
  // hold it back.
  return (
    <Card style={styles.card}>
      <Title style={styles.heading}>{t('wallet.recover.transactionDetails')}</Title>
      <TextField
        label={t('wallet.recover.txHash')}
        value={form.hash}
        onChangeText={form.typeHash}
        placeholder={t('wallet.recover.txHashPlaceholder')}
        autoCorrect={false}
        rightSlot={
          <TextLink role="button" title={t('wallet.recover.paste')} onPress={() => void pasteTxHash()} />
        }
      />
      <AmountField
        label={`${t('common.amount')} ${t('p2p.merchantApply.optional')}`}
        value={form.amount}
        onChangeText={form.typeAmount}
      />
      <Label>{t('wallet.recover.amountHelper')}</Label>
      <Outcome of={form} />
      {form.success !== '' && form.result && <Found result={form.result} />}
      <Button
        title={form.busy ? t('wallet.recover.verifying') : t('wallet.recover.recoverDeposit')}
        loading={form.busy}
        disabled={!form.ready}
        onPress={form.doRecover}
      />
    </Card>
  )
}

/**
 * Shows just what the exchange told: each unknown value becomes an empty text, and rows with an
 * empty text are dropped.
 */
function Found({ result }: { result: RecoverResult }) {
  const { t } = useTranslation()
  const { amount, coin, network, confirmations } = result
  // An amount of 0 is a known amount and keeps its row; only undefined leaves it out.
  const rows = [
    {
      label: t('wallet.transfer.amount'),
      value: amount === undefined ? '' : `${fmtAmount(amount)} ${coin}`,
      tone: 'up' as const,
    },
    { label: t('wallet.recover.network'), value: network },
    { label: t('wallet.deposit.detailConfirmations'), value: confirmations },
  ]
  return <LabelValueTable rows={rows.filter(({ value }) => value !== '')} />
}

function HowItWorks({ coin }: { coin: string }) {
  const { t } = useTranslation()
  // The step numbers are literal types, so each text key from step1 to step4 can be checked by the
  // compiler. The coin is encoded because it becomes part of a link.
  return (
    <View style={styles.how}>
      <Body style={styles.strong}>{t('wallet.recover.howItWorks')}</Body>
      {([1, 2, 3, 4] as const).map((step) => (
        <Label key={step} style={styles.line}>
          • {t(`wallet.recover.step${step}`)}
        </Label>
      ))}
      <Label style={styles.line}>{t('wallet.recover.onlyAcceptedNote')}</Label>
      <TextLink
        title={t('wallet.recover.checkDepositAddress')}
        onPress={() => router.push(`/wallet/deposit?coin=${encodeURIComponent(coin)}`)}
      />
    </View>
  )
}

/**
 * When a pill is selected or off, its extra styles come later in the style list and so override
 * the plain border and text colours.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  intro: { color: colors.textSecondary, lineHeight: 20 },
  card: { gap: spacing.md },
  divider: { marginTop: spacing.xs, marginBottom: spacing.md },
  strong: { fontFamily: type.sansBold, fontSize: 15 },
  grows: { flex: 1 },
  muted: { color: colors.textMuted },
  heading: { fontSize: 15 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, paddingTop: spacing.sm },
  pill: {
    minHeight: 34,
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
    justifyContent: 'center',
  },
  selectedPill: { backgroundColor: colors.green, borderColor: colors.green },
  faded: { opacity: 0.5 },
  pillLabel: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 13 },
  selectedLabel: { color: colors.onBrand },
  struck: { textDecorationLine: 'line-through' },
  how: { gap: spacing.sm, padding: spacing.lg, borderRadius: radius.lg, backgroundColor: colors.surface },
  line: { lineHeight: 18 },
})
