/*
 * Lists the price alerts in two sections, armed and triggered, and lets the user delete them. The
 * query result comes from the parent; `alertPage` cuts it down to the current limit and supplies
 * the totals, and each row turns its record into readable details. A deletion runs in the row
 * itself and then refreshes the alerts, so rows disappear through new query data and not through
 * local state.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { entryOf, readText } from '#/core/answers/readAnswer'
import { TouchRest } from '#/core/overlays/TouchRest'
import { useTranslation, type TFunction, type TextKey } from '#/core/texts/i18n'
import { inSentence } from '#/core/texts/words'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Label, Pill, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { alertListQuery, deleteAlert, refreshAlerts } from './alertQueries'
import {
  alertFiredCount,
  alertPage,
  alertPercentInfo,
  alertSourceKind,
  alertState,
  alertTarget,
  isRecurring,
  type PriceAlertRecord,
} from './alertRules'

/**
 * Both the first limit and what each press on "load more" adds: 10, then 20, then 30.
 */
const PAGE_STEP = 10

interface AlertListProps {
  list: UseQueryResult<PriceAlertRecord[]>
  onCreate: () => void
}

export function AlertList({ list, onCreate }: AlertListProps) {
  const { t } = useTranslation()
  const [limit, setLimit] = useState(PAGE_STEP)
  const refreshControl = usePullToRefresh([alertListQuery])
  // Missing data counts as an empty list, so the page can be worked out before the first answer.
  // The titles and the empty state use the page's totals and not the lengths of its lists, which
  // the limit may have shortened.
  const page = alertPage(list.data ?? [], limit)
  // When an alert fires or goes, the next one moves into its place, below a finger that is about to press "Delete".
  const order = [page.armed, page.triggered].map((alerts) => alerts.map(({ id }) => readText(id)).join())
  // The comma and the space keep the sections apart in this text. With 3 and 5 armed and 9
  // triggered it is "3,5 9"; when 5 fires it can become "3 5,9", a change that one plain list of
  // ids would hide.
  return (
    <TouchRest top={order.join(' ')}>
      <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
        <QueryView
          query={list}
          isEmpty={() => page.armedCount + page.triggeredCount === 0}
          empty={
            <Empty text={t('priceAlerts.none')} actionLabel={t('priceAlerts.newAlert')} onAction={onCreate} />
          }
        >
          {() => (
            <>
              <Section title={`${t('priceAlerts.armed')} (${page.armedCount})`} alerts={page.armed} />
              <Section
                title={`${t('priceAlerts.triggered')} (${page.triggeredCount})`}
                alerts={page.triggered}
              />
              {page.hasMore && (
                <Button
                  variant="outline"
                  title={t('wallet.history.loadMore')}
                  onPress={() => setLimit(limit + PAGE_STEP)}
                />
              )}
            </>
          )}
        </QueryView>
      </ScrollView>
    </TouchRest>
  )
}

function Section({ title, alerts }: { title: string; alerts: PriceAlertRecord[] }) {
  // An empty section leaves out its title too, so no "(0)" heading stands over nothing.
  if (alerts.length === 0) return null
  return (
    <View style={styles.section}>
      <Label>{title}</Label>
      {alerts.map((alert) => (
        <AlertRow key={readText(alert.id)} alert={alert} />
      ))}
    </View>
  )
}

/**
 * The keys are in lower case, as `marketText` lowers the code before it looks it up.
 */
const markets: Record<string, TextKey> = {
  spot: 'content.fees.colSpot',
  futures: 'wallet.history.walletType.contract',
}
function marketText(market: string, t: TFunction): string {
  // A record without a market counts as spot. A code that isn't in the table is shown as it is in
  // lower case, so "MARGIN" would read "margin".
  const code = market.toLowerCase() || 'spot'
  const key = entryOf(markets, code)
  return key ? inSentence(t(key)) : code
}

function AlertRow({ alert }: { alert: PriceAlertRecord }) {
  const { t } = useTranslation()
  const rearming = alertState(alert) === 'rearming'
  const source = alertSourceKind(alert)
  const percent = alertPercentInfo(alert)
  const fired = alertFiredCount(alert)
  // Whatever isn't "ABOVE", in capitals or not, is worded as below, an empty condition included.
  const above = readText(alert.conditionType).toUpperCase() === 'ABOVE'
  // Parts that don't apply are falsy and get filtered out, so no stray separators appear. An alert
  // that fired 3 times, with no percentage and no note, gives three parts: price, market and
  // "fired" text. A count of 0 drops out as well.
  const details = [
    t(above ? 'priceAlerts.abovePrice' : 'priceAlerts.belowPrice', { price: alertTarget(alert) }),
    marketText(readText(alert.market), t),
    percent && t('priceAlerts.percentFrom', percent),
    fired && (fired === 1 ? t('priceAlerts.firedOnce') : t('priceAlerts.firedTimes', { n: fired })),
    readText(alert.note),
  ].filter(Boolean)

  // The id in the name tells the deletion of one row from that of another. `busy` disables the
  // link, and it is meant to last until the refresh is done, so a row on its way out can't be
  // pressed again.
  const { busy, run } = useAction({
    name: `delete-price-alert ${readText(alert.id)}`,
    asToast: true,
    // The id comes from the row's own alert, which is why `run` is given nothing.
    send: () => deleteAlert(readText(alert.id)),
    refresh: refreshAlerts,
    busyUntilRefreshed: true,
    safeToRepeat: true,
    failureText: '',
    // A failure needs no message: the alert stays on the list.
    onFailure: () => '',
  })

  return (
    <Card style={styles.alert}>
      <View style={styles.what}>
        <Row style={styles.names}>
          <Title style={styles.symbol}>{readText(alert.symbol)}</Title>
          {rearming && <Pill tone="gold" text={t('priceAlerts.rearming')} />}
          {isRecurring(alert) && <Pill text={t('priceAlerts.repeats')} />}
          {source && (
            <Pill text={t(source === 'telegram' ? 'priceAlerts.sourceTelegram' : 'priceAlerts.sourceApp')} />
          )}
        </Row>
        <Label>{details.join(' · ')}</Label>
        {rearming && <Label style={styles.muted}>{t('priceAlerts.rearmingNote')}</Label>}
      </View>
      <TextLink
        danger
        role="button"
        title={t('common.delete')}
        aria-label={`${t('common.delete')}: ${readText(alert.symbol)}`}
        disabled={busy}
        onPress={() => run(undefined)}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingTop: spacing.sm, gap: spacing.md },
  section: { gap: spacing.sm },
  alert: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  what: { flex: 1, gap: 6 },
  names: { flexWrap: 'wrap', gap: 6 },
  symbol: { fontSize: 15 },
  muted: { color: colors.textMuted },
})
