/*
 * Lets a signed-in user convert small balances into one target coin. The screen passes two gates,
 * loads the list of convertible coins and hands it to `DustContent`, which keeps the selection,
 * estimates the result and sends the conversion. The selected coins go from there to the summary
 * and to the action, so both work on the same set. The history sits outside the list's query view
 * and appears even if the list fails.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { TickBox } from '#/core/inputs/TickBox'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { listText, ofSubject } from '#/core/texts/words'
import { spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Empty, Outcome } from '#/core/ui/states'
import { Body, Label, Num } from '#/core/ui/text'
import { DustHistory } from './DustHistory'
import { convertDust, dustListQuery } from './dustQueries'
import { dustEstimate, toggleCoin, type DustItem, type DustList } from './dustRules'

export function DustScreen() {
  const { t } = useTranslation()
  return (
    <SuspendedSectionGate>
      <SignedOutGate variant="wallet" headerTitle={t('dust.title')} title={t('dust.signInTitle')}>
        <DustScreenInner />
      </SignedOutGate>
    </SuspendedSectionGate>
  )
}

/**
 * Its query starts only once the gates render this component, which is why it isn't called in
 * `DustScreen` itself.
 */
function DustScreenInner() {
  const list = useAccountQuery(dustListQuery)
  return (
    <Screen edges={['bottom']}>
      <ScrollView contentContainerStyle={styles.content}>
        <QueryView query={list} isEmpty={({ items }) => items.length === 0}>
          {(read) => <DustContent list={read} />}
        </QueryView>
        <DustHistory />
      </ScrollView>
    </Screen>
  )
}

function DustContent({ list }: { list: DustList }) {
  const { t } = useTranslation()
  const { items, targetCoin } = list
  const offered = items.map(({ coin }) => coin)
  // Undefined means that the user hasn't touched the selection, so everything offered is ticked.
  // Once it is an array, a coin that is newly offered starts unticked.
  const [chosen, setChosen] = useState<readonly string[]>()
  // The default parameter turns undefined into all offered coins. The filter drops coins that have
  // since left the list: with ADA and TRX chosen and only DOGE and LINK still offered, nothing is
  // selected.
  const selectedOf = (coins: readonly string[] = offered) => coins.filter((coin) => offered.includes(coin))
  const selected = selectedOf(chosen)
  // Must stay above the early returns below, since hooks have to run in the same order on each
  // render. While `busy`, the rows are disabled and the button shows that it is loading.
  const { busy, problem, success, run } = useAction({
    name: 'convert-dust',
    send: convertDust,
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('dust.failed'),
    successMs: 3500,
    // Up to three coins are named; four or more are given as a number, such as "4".
    title: (coins) =>
      ofSubject(t('dust.convert'), coins.length > 3 ? `${coins.length}` : listText(coins, t), t),
    successText: ({ converted, skipped }) => t('dust.done', { converted, skipped }),
    // Back to the untouched state, so whatever is offered next is ticked again. After a failure
    // the user's choice is kept.
    onSuccess: () => setChosen(undefined),
  })
  // Built once for two places: converting every coin empties the list, and the message must then
  // appear above the empty state instead of in the summary card.
  const outcome = <Outcome of={{ problem, success }} />
  // Comes before the check for items, so that a service that is switched off isn't reported as
  // having nothing to convert.
  if (!list.enabled) return <Empty title={t('dust.notEnabled')} text={t('dust.notEnabledDesc')} />
  if (items.length === 0)
    return (
      <>
        {outcome}
        <Empty
          title={t('dust.noDust')}
          text={t('dust.noDustDesc', { threshold: plain(list.thresholdUsd) })}
        />
      </>
    )
  // There is at least one item here, so an empty selection never counts as all. This affects only
  // the button's wording; the request names the selected coins either way.
  const all = selected.length === items.length
  // Each toggle starts from the newest state through the updater function, so two quick presses
  // before a render both count. It also filters that state first, which makes the first press on
  // an untouched list remove one coin from the full set.
  return (
    <>
      <Label>{t('dust.subtitle', { coin: targetCoin })}</Label>
      <Card style={styles.items}>
        {items.map((item, index) => (
          <View key={item.coin}>
            {index > 0 && <Divider />}
            <Item
              item={item}
              targetCoin={targetCoin}
              selected={selected.includes(item.coin)}
              disabled={busy}
              onPress={() => setChosen((now) => toggleCoin(selectedOf(now), item.coin))}
            />
          </View>
        ))}
      </Card>
      <Card style={styles.summary}>
        <Summary list={list} selected={selected} />
        {outcome}
        <Button
          title={t(all ? 'dust.convertAll' : 'dust.convert')}
          loading={busy}
          disabled={selected.length === 0}
          onPress={() => run(selected)}
        />
      </Card>
    </>
  )
}

interface ItemProps {
  item: DustItem
  targetCoin: string
  selected: boolean
  disabled: boolean
  onPress: () => void
}

/**
 * The whole row is the checkbox for touch and screen readers; `TickBox` only draws the mark.
 */
function Item({ item, targetCoin, selected, disabled, onPress }: ItemProps) {
  const { t } = useTranslation()
  return (
    <PressableRow
      role="checkbox"
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      style={styles.item}
    >
      <TickBox ticked={selected} />
      <View style={styles.held}>
        <Body style={styles.coin}>{item.coin}</Body>
        <Label>
          {fmtAmount(item.available)} · ${fmtAmount(item.usdValue)}
        </Label>
      </View>
      <View style={styles.yields}>
        <Label>{t('dust.youGet')}</Label>
        <Num tone="up">
          {fmtAmount(item.estTargetOut)} {targetCoin}
        </Num>
      </View>
    </PressableRow>
  )
}

function Summary({ list, selected }: { list: DustList; selected: readonly string[] }) {
  const { t } = useTranslation()
  // Recomputed from the selection on every render, so it follows each tick at once. These are
  // estimates from the loaded list, not amounts confirmed by the exchange.
  const { gross, fee, net } = dustEstimate(list, selected)
  // The rate is a fraction: 0.02 is shown as 2%.
  const pct = fmtAmount(list.feeRate * 100)
  const sum = (amount: number) => `${fmtAmount(amount)} ${list.targetCoin}`
  return (
    <>
      <LabelValueTable
        rows={[
          { label: t('dust.totalValue'), value: sum(gross) },
          { label: `${t('dust.fee')} (${pct}%)`, value: `− ${sum(fee)}` },
          { label: t('dust.youGet'), value: sum(net), tone: 'up' },
        ]}
      />
      <Label>{t('dust.feeNote', { pct })}</Label>
    </>
  )
}

/**
 * The card of items has no vertical padding because each row brings its own.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  items: { paddingVertical: 0 },
  item: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingVertical: spacing.md },
  held: { flex: 1, gap: 2 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  yields: { alignItems: 'flex-end', gap: 2 },
  summary: { gap: spacing.md },
})
