/*
 * Draws two dashboard cards: the latest orders and the latest wallet movements. Each card hands
 * its account query to `QueryView` together with what to show for an empty list, and draws one
 * line for each row it gets back. The rows have already been read into `RecentOrder` and
 * `RecentEntry`, so the lines only format them and needn't deal with the exchange's field names.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtExactPrice, pnlTone } from '#/core/format/numbers'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { fmtServerDate } from '#/features/account/accountTime'
import { HIDDEN } from '#/features/account/PortfolioCard'
import { SectionHeader } from '#/features/account/SectionHeader'
import { describeWalletLogType } from '#/features/wallet/history/walletLog'
import { recentEntriesQuery, recentOrdersQuery } from './dashboardQueries'
import type { RecentEntry, RecentOrder } from './dashboardRules'

/**
 * A row without an id is read with an empty text as its id. The key therefore falls back to the
 * index with `||`: `??` would keep the empty text, and two such rows would share one key.
 */
export function RecentOrders() {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <SectionHeader
        title={t('account.profile.recentOrders')}
        action={t('p2p.dashboard.viewAll')}
        onAction={() => router.push('/orders')}
      />
      <QueryView
        query={useAccountQuery(recentOrdersQuery)}
        empty={
          <Empty
            text={t('account.profile.noRecentOrders')}
            actionLabel={t('account.profile.startTrading')}
            onAction={() => router.push('/trade')}
          />
        }
      >
        {(orders) => orders.map((order, index) => <OrderLine key={order.id || index} order={order} />)}
      </QueryView>
    </Card>
  )
}

/**
 * The side is told by a word as well as by colour. `status` holds a text key and a tone, so the
 * word is looked up only here, in the current language. A price that nobody knows arrives as 0,
 * not as undefined.
 */
function OrderLine({ order: { symbol, isBuy, price, amount, status } }: { order: RecentOrder }) {
  const { t } = useTranslation()
  return (
    <Row style={styles.line}>
      <View style={styles.words}>
        <View style={styles.names}>
          <Body style={styles.name}>{symbol}</Body>
          <Body style={[styles.side, { color: isBuy ? colors.green : colors.red }]}>
            {t(isBuy ? 'account.profile.buy' : 'account.profile.sell')}
          </Body>
        </View>
        <Num size={12} weight="400" tone="muted">
          {bothInReadingOrder(fmtExactPrice(price), fmtAmount(amount), '·')}
        </Num>
      </View>
      <Pill text={t(status.label)} tone={status.tone} style={styles.pill} />
    </Row>
  )
}

/**
 * Takes `hidden` because its lines show how much went in or out of the wallet. The key falls back
 * to the index for the same reason as in `RecentOrders`.
 */
export function RecentTransactions({ hidden }: { hidden: boolean }) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <SectionHeader
        title={t('account.profile.recentTransactions')}
        action={t('p2p.dashboard.viewAll')}
        onAction={() => router.push('/wallet/history')}
      />
      <QueryView
        query={useAccountQuery(recentEntriesQuery)}
        empty={t('account.profile.noRecentTransactions')}
      >
        {(entries) =>
          entries.map((entry, index) => <EntryLine key={entry.id || index} entry={entry} hidden={hidden} />)
        }
      </QueryView>
    </Card>
  )
}

/**
 * A positive change gets its plus sign here; a negative one is handed to `fmtAmount` with its own
 * sign, and zero gets no plus. When hidden, the sum and its coin give way together and the tone
 * turns plain, while the kind and the time stay readable. `time` is still as the exchange sent it,
 * so a value that yields no date reads `--`.
 */
function EntryLine({ entry: { kind, time, change, coin }, hidden }: { entry: RecentEntry; hidden: boolean }) {
  return (
    <Row style={styles.line}>
      <View style={styles.words}>
        <Body numberOfLines={1} style={styles.name}>
          {describeWalletLogType(kind)}
        </Body>
        <Label>{fmtServerDate(time, true) ?? '--'}</Label>
      </View>
      <Num size={13} tone={hidden ? 'plain' : pnlTone(change)}>
        {hidden ? HIDDEN : `${change > 0 ? '+' : ''}${fmtAmount(change)} ${coin}`}
      </Num>
    </Row>
  )
}

/**
 * `words` takes up the free width, which keeps the status or the sum at the end of the line.
 * `names` may wrap, so a long symbol pushes the side to the next row instead of squeezing it.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  line: { gap: spacing.md },
  words: { flex: 1, gap: 4 },
  names: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: spacing.sm },
  name: { fontFamily: type.sansBold },
  side: { fontFamily: type.sansBold, fontSize: 12 },
  pill: { alignSelf: 'center' },
})
