/*
 * Lists the user's orders from token sales, one card for each. The outer component supplies the
 * gate and the frame, the inner one reads the orders, and a card draws from its own order alone.
 * The list and the pull to refresh name the same `ieoOrdersQuery`, so a pull renews the very rows
 * that are shown.
 */
import { ScrollView, StyleSheet, View } from 'react-native'
import { fmtAmount, fmtCoins } from '#/core/format/numbers'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Divider, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Body, Label, Pill } from '#/core/ui/text'
import { ieoOrdersQuery } from '#/features/launches/ieoQueries'
import type { IeoOrder } from '#/features/launches/ieoRecords'
import { fmtLaunchpadDateTime } from '#/features/launches/launchTime'

export function IeoSubscriptionsScreen() {
  const { t } = useTranslation()
  const title = t('launchpad.mySubscriptions')
  return (
    <SignedOutGate variant="rewards" headerTitle={title} title={t('launchpad.loginPrompt')}>
      <Screen edges={['bottom']}>
        <Subscriptions />
      </Screen>
    </SignedOutGate>
  )
}

/**
 * Stands apart from the screen so that its hooks belong to a component inside the gate, not to the
 * one that draws the gate. `QueryView` gets the texts for an empty and a failed read, and the row
 * function works on loaded orders. The count is taken from the whole list, not from what
 * `FirstRows` has drawn.
 */
function Subscriptions() {
  const { t } = useTranslation()
  const orders = useAccountQuery(ieoOrdersQuery)
  const refreshControl = usePullToRefresh([ieoOrdersQuery])
  return (
    <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
      <QueryView query={orders} empty={t('launchpad.noOrders')} failedText={t('launchpad.ordersError')}>
        {(rows) => (
          <>
            <Label>{t('launchpad.showingCount', { count: rows.length })}</Label>
            <FirstRows items={rows}>{(order) => <OrderCard key={order.id} order={order} />}</FirstRows>
          </>
        )}
      </QueryView>
    </ScrollView>
  )
}

/**
 * `settled` picks the pill and also rules the last line: a distribution date is shown only for a
 * pending order, and an empty one drops the line together with its divider. What was paid is
 * labelled in USDT, what was allocated in the project's coin. An order without a project name has
 * its coin as the heading, and again beneath it.
 */
function OrderCard({ order }: { order: IeoOrder }) {
  const { t } = useTranslation()
  const { coin, projectName, settled, lockedAmount, buyCount, createdAt, distributionDate } = order
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <CoinLogo coin={coin} size={36} />
        <View style={styles.names}>
          <Body numberOfLines={1} style={styles.name}>
            {projectName || coin}
          </Body>
          <Label>{coin}</Label>
        </View>
        {settled ? (
          <Pill tone="up" text={t('earn.launchpadOrders.distributed')} />
        ) : (
          <Pill tone="gold" text={t('common.pending')} />
        )}
      </Row>
      <FigureRow>
        <StackedFigure label={t('earn.launchpadOrders.paid')} value={`${fmtAmount(lockedAmount, 2)} USDT`} />
        <StackedFigure
          label={t('earn.launchpadOrders.allocated')}
          value={`${fmtCoins(buyCount, 4)} ${coin}`}
          tone="up"
        />
        <StackedFigure atEnd label={t('common.date')} value={fmtLaunchpadDateTime(createdAt)} tone="muted" />
      </FigureRow>
      {!settled && distributionDate !== '' && (
        <>
          <Divider />
          <Label>{t('launchpad.distributionOn', { date: fmtLaunchpadDateTime(distributionDate) })}</Label>
        </>
      )}
    </Card>
  )
}

/**
 * `names` takes the width that logo and pill leave over, so a long project name is cut to its one
 * line instead of pushing the pill out.
 */
const styles = StyleSheet.create({
  content: { gap: spacing.md, padding: spacing.lg },
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  names: { flex: 1, gap: 1 },
  name: { fontFamily: type.sansBold, fontSize: 15 },
})
