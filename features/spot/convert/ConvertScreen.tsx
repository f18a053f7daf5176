/*
 * Lets a signed-in user convert one coin into another and see earlier conversions. The useConvert
 * hook owns the coins, the typed amount, the quote and the sending; the form shows them and passes
 * taps back, keeping only which picker is open. What is typed returns from the hook as a check,
 * which feeds the estimate, the preview, the hint and the button's disabled state. Pressing the
 * button asks for confirmation before anything is sent.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { availableOf, type CoinBalance } from '#/core/balances/wallets'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Input } from '#/core/inputs/Input'
import { Selector } from '#/core/inputs/Selector'
import { SwapButton } from '#/core/inputs/SwapButton'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { fades } from '#/core/ui/fades'
import { Card, Row, useNameId } from '#/core/ui/layout'
import { isUnread } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Outcome } from '#/core/ui/states'
import { Body, Label, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { CoinPickerModal, type CoinOption } from './CoinPickerModal'
import { ConvertHistory } from './ConvertHistory'
import { targetCoinsQuery } from './convertQueries'
import { eightDecimals, FALLBACK_COINS } from './convertRules'
import { ConvertHint, ConvertPreview, QuoteBox } from './QuoteBox'
import { useConvert } from './useConvert'

/**
 * The form is a component of its own so that its hooks, which read balances and request rates, run
 * only when the gate renders its children.
 */
export function ConvertScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.convert.title')}
      title={t('wallet.convert.title')}
      message={t('wallet.convert.loginPrompt')}
    >
      <Convert />
    </SignedOutGate>
  )
}

function Convert() {
  const { t } = useTranslation()
  // Ties the amount field to the "from" caption above it, which stands outside the input.
  const nameId = useNameId()
  const form = useConvert()
  const { from, to, check, action } = form
  // One value serves both pickers, so they can't be open together; undefined closes both.
  const [picking, setPicking] = useState<'from' | 'to'>()
  // Until the list arrives, or when it can't be read, the six built-in coins are offered, so the
  // target picker is not empty.
  const { data: targets = FALLBACK_COINS } = useQuery(targetCoinsQuery)
  // Undefined until the balances are read. The target coins are then listed without amounts, and
  // the source picker has the chosen coin alone.
  const held = form.balances.data
  // There once the typed amount is valid, but 0 while no good quote exists, which is shown as a
  // muted 0.00. An amount of 2 at a rate of 0.5 gives 1.
  const estimate = check.conversion?.estimate
  const close = () => setPicking(undefined)

  return (
    <Screen edges={['bottom']}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Card style={styles.card}>
          <Row between style={styles.caption}>
            <Label id={nameId}>{t('wallet.convert.from')}</Label>
            <Available form={form} />
          </Row>
          <CoinField label={t('wallet.convert.from')} coin={from} onPress={() => setPicking('from')} />
          <Input
            value={form.typed}
            onChangeText={form.type}
            isSent={action.busy}
            placeholder="0.00"
            keyboardType="decimal-pad"
            aria-label={t('common.amount')}
            aria-labelledby={nameId}
            rightSlot={
              <TextLink
                role="button"
                title={t('wallet.convert.max')}
                disabled={!form.available?.gt(0)}
                onPress={form.fillMax}
              />
            }
          />
          <SwapButton name={`${to} → ${from}`} onPress={form.swap} />
          <Label style={styles.caption}>{t('wallet.convert.to')}</Label>
          <CoinField label={t('wallet.convert.to')} coin={to} onPress={() => setPicking('to')} />
          <View style={styles.receive}>
            <Num fits size={18} tone={estimate?.gt(0) ? 'plain' : 'muted'}>
              {estimate?.gt(0) ? eightDecimals(estimate) : '0.00'}
            </Num>
          </View>
          {from !== to && <QuoteBox form={form} />}
          {from !== to && check.conversion && <ConvertPreview conversion={check.conversion} />}
          <Outcome of={action} />
          <Button
            title={
              action.busy ? t('wallet.convert.converting') : t('wallet.convert.convertCoins', { from, to })
            }
            loading={action.busy}
            disabled={check.problem !== undefined}
            onPress={form.ask}
          />
          {!action.busy && <ConvertHint form={form} />}
        </Card>
        <Label style={styles.note}>{t('wallet.convert.zeroFeeNote')}</Label>
        <ConvertHistory />
      </ScrollView>
      <CoinPickerModal
        visible={picking === 'from'}
        title={t('wallet.convert.from')}
        options={heldCoins(held, from)}
        selected={from}
        onSelect={form.chooseFrom}
        onClose={close}
      />
      <CoinPickerModal
        visible={picking === 'to'}
        title={t('wallet.convert.to')}
        options={targets.map((coin) => ({ coin, amount: held && availableOf(held, coin) }))}
        selected={to}
        onSelect={form.chooseTo}
        onClose={close}
      />
    </Screen>
  )
}

/** The coins that the user holds, by name. The chosen coin is always there: first when none of it is held. */
function heldCoins(held: CoinBalance[] = [], from: string): CoinOption[] {
  // The filter makes a new array, so sorting in place leaves the query's cached balances in their
  // order.
  const options = held
    .filter(({ available }) => available.gt(0))
    .map(({ coin, available }) => ({ coin, amount: available }))
    .sort((one, other) => one.coin.localeCompare(other.coin))
  // After a swap the source may be a coin the user has none of, and the picker still needs a row
  // for its selected value. With BTC and ETH held and SOL chosen, the list is SOL, BTC, ETH.
  const isListed = options.some(({ coin }) => coin === from)
  return isListed ? options : [{ coin: from, amount: undefined }, ...options]
}

/**
 * The balance line has three forms: a button that reads again after a failure, "…" while the
 * amount is not known, and the amount itself.
 */
function Available({ form }: { form: ReturnType<typeof useConvert> }) {
  const { t } = useTranslation()
  const { balances, available, from } = form
  if (isUnread(balances))
    return (
      <Pressable role="button" hitSlop={12} onPress={() => void balances.refetch()} style={fades()}>
        <Label style={styles.failed}>{t('wallet.convert.balanceLoadFailed')}</Label>
      </Pressable>
    )
  // Rounding mode 0 cuts digits off, so the figure is not higher than the real balance:
  // 0.123456789 becomes 0.12345678. toFixed avoids exponents, writing 0.0000001 and not 1e-7.
  const amount = available?.round(8, 0).toFixed() ?? '…'
  return <Label>{t('wallet.convert.available', { amount, coin: from })}</Label>
}

/**
 * The key gives each coin a fresh logo, so no state of the previous coin's image carries over. The
 * spoken name joins caption and coin, as in "From: BTC".
 */
function CoinField({ label, coin, onPress }: { label: string; coin: string; onPress: () => void }) {
  return (
    <Selector framed name={`${label}: ${coin}`} onPress={onPress}>
      <CoinLogo key={coin} coin={coin} size={26} />
      <Body style={styles.coin}>{coin}</Body>
    </Selector>
  )
}

/**
 * The captions' negative margin brings them 6 points closer to their field than the card's gap
 * would.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  card: { gap: spacing.md },
  caption: { gap: spacing.sm, marginBottom: -6 },
  failed: { color: colors.red },
  coin: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
  receive: {
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  note: { textAlign: 'center', paddingHorizontal: spacing.lg },
})
