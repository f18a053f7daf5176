/*
 * Shows the forex account of a signed-in user: its main figures, trading statistics, ways to
 * transfer, history and trading, and a card to change the leverage. One query feeds them all and
 * is passed down as a loaded `ForexAccount`, so the parts below do no loading of their own. The
 * query is read again every 8 seconds, and single figures in it may still be undefined.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { fmtUsd, pnlTone } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Label, Num, Pill } from '#/core/ui/text'
import { accountQuery } from '#/features/forex/forexQueries'
import type { ForexAccount } from '#/features/forex/forexRecords'
import { fmtProfit, winRateText } from '#/features/forex/forexRules'
import { TransferSheet } from '#/features/forex/transfer/TransferSheet'
import { levelText, levelTone } from './accountRules'
import { LeverageCard } from './LeverageCard'

/**
 * The query lives in `Account`, beneath the gate. Called up here, its hook would run for guests,
 * too.
 */
export function ForexAccountScreen() {
  const { t } = useTranslation()
  const title = t('markets.forexAccount.title')
  return (
    <SignedOutGate
      variant="trade"
      headerTitle={title}
      title={title}
      message={t('markets.forexAccount.login')}
    >
      <Screen edges={['bottom']}>
        <Account />
      </Screen>
    </SignedOutGate>
  )
}

/**
 * Whether the transfer sheet is open is kept here, and the sheet stands outside `QueryView`, so it
 * doesn't depend on what the query is showing at the moment.
 */
function Account() {
  const { t } = useTranslation()
  const query = useAccountQuery(accountQuery)
  const [transferring, setTransferring] = useState(false)
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <QueryView query={query} failedText={t('markets.forexAccount.loadFailed')}>
        {(account) => (
          <>
            <Summary account={account} />
            <Statistics account={account} />
            <Row style={styles.buttons}>
              <Button
                variant="outline"
                title={t('wallet.transfer.title')}
                onPress={() => setTransferring(true)}
                style={styles.button}
              />
              <Button
                variant="outline"
                title={t('markets.forex.history')}
                onPress={() => router.push('/forex/positions')}
                style={styles.button}
              />
              <Button
                title={t('markets.forexAccount.trade')}
                onPress={() => router.push('/forex')}
                style={styles.button}
              />
            </Row>
            <LeverageCard current={account.leverage} />
          </>
        )}
      </QueryView>
      <TransferSheet choosesCoin visible={transferring} onClose={() => setTransferring(false)} />
    </ScrollView>
  )
}

/**
 * An unread margin level shows as "--" in a muted tone, and 0, which means no position, as a muted
 * dash. Otherwise the colour follows the level: 152.34 reads "152.3%" in the up tone, 120 is
 * muted, and exactly 100 is already down.
 */
function Summary({ account }: { account: ForexAccount }) {
  const { t } = useTranslation()
  return (
    <Card style={styles.summary}>
      <View>
        <Label>{t('markets.forex.equity')}</Label>
        <Num fits size={30}>
          {fmtUsd(account.equity)}
        </Num>
      </View>
      <Row style={styles.pair}>
        <Figure name={t('common.balance')} value={fmtUsd(account.balance)} />
        <Figure name={t('markets.forexAccount.freeMargin')} value={fmtUsd(account.freeMargin)} />
      </Row>
      <Divider />
      <Row between>
        <Label>{t('markets.forex.marginLevel')}</Label>
        <Num tone={levelTone(account.marginLevel)}>{levelText(account.marginLevel)}</Num>
      </Row>
      <Row between>
        <Label>{t('markets.forex.leverage')}</Label>
        <Pill tone="gold" text={`${account.leverage}x`} />
      </Row>
    </Card>
  )
}

function Statistics({ account }: { account: ForexAccount }) {
  const { t } = useTranslation()
  // Text and sign come from one call, so the colour can't disagree with the figure.
  const profit = fmtProfit(account.totalPnl)
  // The names also serve as React keys below, so no two may be translated alike. For the number of
  // trades, `??` keeps a true 0 as "0" and leaves "--" for a count that could not be read.
  const tiles = [
    { name: t('markets.forexAccount.usedMargin'), value: fmtUsd(account.usedMargin) },
    { name: t('markets.forexAccount.totalPnl'), value: profit.text, tone: pnlTone(profit.sign) },
    { name: t('markets.forexAccount.winRate'), value: winRateText(account, '0.0%') },
    { name: t('trading.futuresReport.colTrades'), value: String(account.totalTrades ?? '--') },
  ]
  return (
    <View style={styles.tiles}>
      {tiles.map((tile) => (
        <Card key={tile.name} style={styles.tile}>
          <Figure {...tile} />
        </Card>
      ))}
    </View>
  )
}

/**
 * Used in pairs by `Summary` and singly in the tiles of `Statistics`. Its `flex: 1` gives the two
 * of a pair equal widths.
 */
function Figure({ name, value, tone }: { name: string; value: string; tone?: 'up' | 'down' | undefined }) {
  return (
    <View style={styles.figure}>
      <Label>{name}</Label>
      <Num fits size={16} tone={tone}>
        {value}
      </Num>
    </View>
  )
}

/**
 * Tiles start at 40% of the width and grow: two fit in a row, a third would need 120% and wraps,
 * so the four form two rows.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.md, padding: spacing.lg },
  summary: { gap: spacing.md },
  pair: { gap: spacing.md },
  figure: { flex: 1, gap: 4 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  tile: { flexGrow: 1, flexBasis: '40%', padding: spacing.md },
  buttons: { gap: spacing.sm },
  button: { flex: 1 },
})
