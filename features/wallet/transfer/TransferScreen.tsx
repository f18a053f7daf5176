/*
 * Lays out the form that moves a coin from one wallet to another, inside SignedOutGate. The pair,
 * coin, typed amount and sending live in useTransfer; the form's one state of its own is which
 * picker is open. A tap on a selector opens its picker, the choice made there goes to a handler
 * from the hook, and the new pair, coin and check come back with the next render. That one check
 * drives the summary, the disabled button and the hint, so these agree with each other.
 */
import type Big from 'big.js'
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconInfo } from '#/core/icons/icons'
import { AmountField } from '#/core/inputs/AmountField'
import { writingProblem } from '#/core/inputs/amountReason'
import { Selector } from '#/core/inputs/Selector'
import { SwapButton } from '#/core/inputs/SwapButton'
import { ListPickerModal } from '#/core/overlays/ListPickerModal'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Divider, Labelled, Row } from '#/core/ui/layout'
import { isUnread, RetryUnread } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Outcome } from '#/core/ui/states'
import { Body, Label, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { isForexPair, sheetKinds, type TransferKind } from './transferRules'
import { useTransfer } from './useTransfer'

/**
 * The form is a component of its own so that its hooks, and with them the wallet requests, start
 * only once the gate renders it.
 */
export function TransferScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="wallet"
      headerTitle={t('wallet.transfer.title')}
      title={t('wallet.transfer.title')}
      message={t('wallet.transfer.loginPrompt')}
    >
      <TransferForm />
    </SignedOutGate>
  )
}

/**
 * `as const` keeps the literal type, so `t` is given a known key such as
 * 'wallet.transfer.wallet.spot' and not just a string. A kind added to transferKinds needs a text
 * under this prefix.
 */
const kindLabel = (kind: TransferKind) => `wallet.transfer.wallet.${kind}` as const

function TransferForm() {
  const { t } = useTranslation()
  // The link's parameters only fill the first state of the hook: if they change while the form is
  // mounted, the chosen wallets and coin stay. A parameter may also be an array or absent, which
  // startPair and startCoin answer with their defaults.
  const form = useTransfer(useLocalSearchParams())
  // One value for three pickers, so two can never be open together; undefined means that all are
  // closed.
  const [sheet, setSheet] = useState<'from' | 'to' | 'coin'>()
  // `balance` is zero while `held.data` is undefined, so the note beside the amount asks `held`
  // first and shows '--' or '…' in place of a false zero. Its toFixed(6, 0) cuts off and does not
  // round up: 1.2345678 reads 1.234567, never more than may be moved.
  const { pair, coin, check, balance, held } = form
  const forex = isForexPair(pair)
  const closeSheet = () => setSheet(undefined)

  // The summary needs only `check.amount`, which is also set when the amount is over the balance,
  // so it can stand above a disabled button; an 'invalid' check leaves it out. In the pickers at
  // the end, the note about forex depends on the opposite side: with forex paying, the 'to' picker
  // lists spot alone and says why.
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen
        options={{
          // The navigation header draws this link, so it stays in place while the form scrolls.
          headerRight: () => (
            <View style={styles.headerLink}>
              <TextLink title={t('wallet.transfer.history')} onPress={() => router.push('/wallet/history')} />
            </View>
          ),
        }}
      />
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Card style={styles.card}>
          <SelectField label={t('wallet.transfer.from')} onPress={() => setSheet('from')}>
            {t(kindLabel(pair.from))}
          </SelectField>
          <SwapButton name={t('wallet.transfer.swap')} onPress={form.handleSwap} />
          <SelectField label={t('wallet.transfer.to')} onPress={() => setSheet('to')}>
            {t(kindLabel(pair.to))}
          </SelectField>
          {forex && (
            <View style={styles.note}>
              <IconInfo size={16} color={colors.textSecondary} />
              <Label style={styles.noteText}>{t('wallet.transfer.forexOnlySpot')}</Label>
            </View>
          )}
          <Divider style={styles.divider} />
          <SelectField label={t('wallet.transfer.coin')} logo={coin} onPress={() => setSheet('coin')}>
            {coin}
          </SelectField>
          <AmountField
            label={t('wallet.transfer.amount')}
            value={form.typed}
            onChangeText={form.type}
            isSent={form.sending}
            max={balance}
            note={`${t('wallet.transfer.available')} ${isUnread(held) ? '--' : held.data ? balance.toFixed(6, 0) : '…'} ${coin}`}
          />
          <RetryUnread queries={[held]} />
          {check.amount && (
            <View style={styles.summary}>
              <Row between>
                <Label>{t('wallet.transfer.summaryTransfer')}</Label>
                <Num>
                  {withSixDecimals(check.amount)} {coin}
                </Num>
              </Row>
              <Row style={styles.way}>
                <Label>{t(kindLabel(pair.from))}</Label>
                <Label style={styles.arrow}>→</Label>
                <Label>{t(kindLabel(pair.to))}</Label>
              </Row>
            </View>
          )}
          <Outcome of={form} />
          <Button
            title={form.sending ? t('wallet.transfer.processing') : t('wallet.transfer.transfer')}
            loading={form.sending}
            disabled={check.problem !== undefined}
            onPress={form.submit}
          />
          {/* No hint until the balance is known: only then can the amount be judged. */}
          {!form.sending && held.data !== undefined && <Hint form={form} />}
        </Card>
        <Label style={styles.footer}>
          {forex ? t('wallet.transfer.forexNote') : t('wallet.transfer.internalNote')}
        </Label>
      </ScrollView>
      {(['from', 'to'] as const).map((side) => (
        <ListPickerModal
          key={side}
          visible={sheet === side}
          title={t(`wallet.transfer.${side}`)}
          options={sheetKinds(pair, side).map((kind) => ({ value: kind, label: t(kindLabel(kind)) }))}
          selected={pair[side]}
          onClose={closeSheet}
          onSelect={side === 'from' ? form.onPickFrom : form.onPickTo}
          footerNote={
            pair[side === 'from' ? 'to' : 'from'] === 'forex' ? t('wallet.transfer.forexOnlySpot') : undefined
          }
        />
      ))}
      <ListPickerModal
        visible={sheet === 'coin'}
        title={t('wallet.transfer.coin')}
        options={coinOptions(form)}
        selected={coin}
        showCoinLogo
        onClose={closeSheet}
        onSelect={form.pickCoin}
      />
    </Screen>
  )
}

/** At least six decimals, and all that are sent. */
const withSixDecimals = (amount: Big) => (amount.eq(amount.toFixed(6)) ? amount.toFixed(6) : plain(amount))

function coinOptions({ coins, coin: chosen, held }: ReturnType<typeof useTransfer>) {
  // The list is empty for the forex wallet and also until the balances are read. One USDT row then
  // keeps the picker from opening blank.
  const listed = coins.length > 0 ? coins : [{ coin: 'USDT', available: undefined }]
  // With 120 free in futures and a limit of 80, the chosen coin reads 80, while the rows of other
  // coins show what is free without a limit, since the limit is asked for the chosen coin alone.
  return listed.map(({ coin, available }) => {
    // Not all that is free may leave the wallet: the chosen coin has the same sum as beside the amount.
    const sum = coin === chosen ? held.data : available
    // An unknown sum leaves the row without a second line, but a sum of zero is a Big object,
    // hence truthy, and is shown. toFixed() without an argument writes all digits: 0.0000001 does
    // not become 1e-7.
    return { value: coin, label: coin, sub: sum && fmtAmount(sum.toFixed()) }
  })
}

/**
 * `children` has to be a string, as it is also put into the selector's name, for instance 'label:
 * USDT'; an element would turn into '[object Object]' there.
 */
function SelectField(props: { label: string; logo?: string; onPress: () => void; children: string }) {
  const { label, logo, onPress, children } = props
  // The key mounts a new CoinLogo for each coin, so no state of the former logo is carried over.
  // The wallet fields pass no logo and get none.
  return (
    <Labelled label={label}>
      <Selector framed name={`${label}: ${children}`} onPress={onPress}>
        {logo !== undefined && <CoinLogo key={logo} coin={logo} size={26} />}
        <Body style={styles.selected}>{children}</Body>
      </Selector>
    </Labelled>
  )
}

/**
 * Shows at most one hint, for the problem found by checkTransfer. The form renders it only when
 * the balance has been read and nothing is being sent.
 */
function Hint({ form }: { form: ReturnType<typeof useTransfer> }) {
  const { t } = useTranslation()
  const { problem } = form.check
  if (problem === 'sameWallet')
    return <Label style={styles.hint}>{t('wallet.transfer.helperSameWallet')}</Label>
  // The text names the paying wallet, because it is the balance of `pair.from` that the amount
  // exceeds.
  if (problem === 'overBalance')
    return (
      <Label style={[styles.hint, styles.over]}>
        {t('wallet.transfer.helperOverBalance', { wallet: t(kindLabel(form.pair.from)) })}
      </Label>
    )
  // If the amount is written wrongly, the field itself says so.
  if (problem === 'invalid' && form.typed !== '' && writingProblem(form.typed, t) === undefined)
    return <Label style={styles.hint}>{t('wallet.transfer.helperEnterAmount')}</Label>
  // Reached with an amount that can be sent, with an empty field, and with an amount whose writing
  // the field already complains about.
  return null
}

/**
 * `flex: 1` on `selected` and `noteText` gives the text the room left beside the logo or icon, so
 * a long one wraps inside the row.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  card: { gap: spacing.md },
  selected: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
  note: {
    flexDirection: 'row',
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  noteText: { flex: 1 },
  divider: { marginVertical: spacing.xs },
  headerLink: { paddingHorizontal: spacing.lg },
  summary: { gap: 6, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  way: { flexWrap: 'wrap', columnGap: 4 },
  arrow: { color: colors.green },
  hint: { textAlign: 'center' },
  over: { color: colors.red },
  footer: { textAlign: 'center', paddingHorizontal: spacing.lg },
})
