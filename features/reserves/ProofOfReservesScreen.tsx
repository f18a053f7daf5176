/*
 * Shows the latest reserves snapshot: when it was taken, its Merkle root, and a table of what is
 * held and owed in each coin. `ProofOfReservesScreen` runs `snapshotQuery` and leaves the states
 * of the request to `QueryView`. The mapped answer then goes to `Snapshot`, which gives each table
 * row to `Coin`. Coverage arrives as a number that is already worked out, and only its text and
 * tone are chosen here. A button leads on to the page where users check their own balances.
 */
import { useQuery } from '@tanstack/react-query'
import { router, Stack } from 'expo-router'
import { Fragment, type ComponentProps } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { formatTime, mediumMoment, parseUtcMs } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Body, Label, Num, Span } from '#/core/ui/text'
import { HashLine } from './HashLine'
import { snapshotQuery } from './reserveQueries'
import { coverageText, coverageTone, type ReserveCoin, type ReserveSnapshot } from './reserveRules'

/**
 * The query gives null while no snapshot is published. `QueryView` gets a text for that case, and
 * the child checks for null itself before it draws `Snapshot`.
 */
export function ProofOfReservesScreen() {
  const { t } = useTranslation()
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('por.title') }} />
      <ScrollView contentContainerStyle={styles.content}>
        <QueryView query={useQuery(snapshotQuery)} empty={t('por.preparing')}>
          {(snapshot) => snapshot && <Snapshot snapshot={snapshot} />}
        </QueryView>
      </ScrollView>
    </Screen>
  )
}

/**
 * Without coins the table keeps its head and shows a sentence below it. The coin's name is the key
 * of its row, so a snapshot should list each coin once.
 */
function Snapshot({ snapshot: { takenAt, merkleRoot, coins } }: { snapshot: ReserveSnapshot }) {
  const { t } = useTranslation()
  // A time that can't be read is NaN here, and is shown as a dash instead of being passed to
  // `formatTime`.
  const ms = parseUtcMs(takenAt)
  return (
    <>
      <Body style={styles.text}>{t('por.intro')}</Body>
      <Card style={styles.card}>
        <Row between>
          <Label>{t('por.takenAt')}</Label>
          <Body style={styles.amount}>{Number.isNaN(ms) ? '—' : formatTime(ms, mediumMoment)}</Body>
        </Row>
        <Divider />
        <HashLine label={t('por.merkleRoot')} hash={merkleRoot} />
      </Card>
      <Card style={styles.card}>
        <Row style={styles.row}>
          <Head style={styles.coin}>{t('earn.loans.asset')}</Head>
          <Head style={styles.amount}>{t('por.reserves')}</Head>
          <Head style={styles.amount}>{t('por.liabilities')}</Head>
          <Label style={styles.coverageHead}>{t('por.coverage')}</Label>
        </Row>
        {coins.length === 0 && <Body style={styles.text}>{t('por.noAssets')}</Body>}
        {coins.map((row) => (
          <Fragment key={row.coin}>
            <Divider />
            <Coin row={row} />
          </Fragment>
        ))}
      </Card>
      <Label style={styles.note}>{t('por.footnote')}</Label>
      <Button
        variant="outline"
        title={t('por.verifyMine')}
        onPress={() => router.push('/proof-of-reserves/verify')}
      />
    </>
  )
}

/** The head of a column. Its text gets smaller before a long word breaks. */
const Head = (words: ComponentProps<typeof Label>) => <Label numberOfLines={1} fits {...words} />

/**
 * Uses the same `row`, `coin` and `amount` styles as the head of the table, so a change to one of
 * them moves both. The star marks reserves that may be higher because a source was out of reach.
 */
function Coin({ row }: { row: ReserveCoin }) {
  // The amounts are texts, so a '0' is shown as it is and only an empty one turns into a dash.
  // Coverage may be undefined or infinite, which `coverageText` and `coverageTone` both handle.
  const { coin, reserves, liabilities, coverage, isComplete } = row
  return (
    <Row style={styles.row}>
      <View style={styles.coin}>
        <Num fits size={13} weight="500">
          {coin}
        </Num>
      </View>
      <Num fits size={12} weight="500" style={styles.amount}>
        {reserves || '—'}
        {!isComplete && <Span style={styles.star}> *</Span>}
      </Num>
      <Num fits size={12} weight="500" tone="muted" style={styles.amount}>
        {liabilities || '—'}
      </Num>
      <Num fits size={12} weight="700" tone={coverageTone(coverage)} style={styles.coverage}>
        {coverageText(coverage)}
      </Num>
    </Row>
  )
}

/**
 * The two amount columns share what the narrow ones leave free. `amount` also places the
 * snapshot's time in the upper card, so changes to it show there too.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.lg },
  text: { color: colors.textSecondary, lineHeight: 21 },
  card: { gap: spacing.md },
  row: { gap: spacing.xs },
  // Narrow, since amounts have up to eight decimals, but wide enough to tell USDT from USDC.
  coin: { width: 44 },
  amount: { flex: 1, textAlign: 'right' },
  coverage: { width: 44, textAlign: 'right' },
  // Beside the narrow figures there is room for a longer word.
  coverageHead: { minWidth: 44, textAlign: 'right' },
  star: { color: colors.gold },
  note: { lineHeight: 18 },
})
