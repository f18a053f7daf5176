/*
 * Shows the orders of one extra market as a long, paged list. The query delivers pages of
 * display-ready rows, which are flattened, freed of repeated keys and drawn one entry each. Rows
 * carry translation keys rather than words for side, status and cell labels, so these are put into
 * the current language at render.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { readNumber } from '#/core/answers/readAnswer'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Cell, Cells } from '#/core/ui/Cells'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Body, Label, Pill, Text } from '#/core/ui/text'
import { Entry } from '#/features/orders/Entry'
import { NoOrders } from '#/features/orders/NoOrders'
import type { ExtraMarket, OrderScope } from '#/features/orders/orderMarkets'
import { extraOrdersQuery } from './extraQueries'
import type { ExtraRow } from './extraRows'

/** Forex positions, options, stocks, conversions and P2P orders. */
export function OrdersExtraList({ market, scope }: { market: ExtraMarket; scope: OrderScope }) {
  // The id is part of the query key, so a change of user fetches again instead of reusing P2P rows
  // whose side was worked out for someone else.
  const userId = useSession(({ user }) => readNumber(user?.id))
  const query = useLongList(extraOrdersQuery(market, scope, userId))
  // Stays undefined until there is data, which lets the list tell "not loaded" from "loaded, but
  // no rows".
  const rows = query.data?.pages.flatMap((page) => page.rows)
  return (
    <PagedList
      query={query}
      items={rows && withoutRepeats(rows, ({ key }) => key)}
      keyOf={({ key }) => key}
      renderItem={(row) => <ExtraEntry row={row} />}
      rowHeight={96}
      loading={<SkeletonList avatar={false} rows={7} />}
      empty={<NoOrders market={market} scope={scope} />}
    />
  )
}

/**
 * Draws whatever parts the row has: side, status and arrow are left out when missing. Duration
 * arrives as bare seconds, "60" for example, and is put into words here; a "--" stays as it is.
 */
function ExtraEntry({ row }: { row: ExtraRow }) {
  const { t } = useTranslation()
  const { title, side, status, cells, time, href } = row
  const content = (
    <Entry>
      <Row style={styles.heading}>
        <Body style={styles.title}>{title}</Body>
        {side && <Pill text={t(`wallet.orders.side.${side.text}`)} tone={side.up ? 'up' : 'down'} />}
        {status && (
          <Text style={[styles.status, { color: colors[status.color] }]}>
            {t(`wallet.orders.status.${status.text}`)}
          </Text>
        )}
      </Row>
      <Cells>
        {cells.map(({ label, value, tone }) => (
          <Cell
            key={label}
            label={t(`wallet.orders.col.${label}`)}
            tone={tone}
            words={label === 'memo'}
            style={label === 'memo' && styles.memo}
          >
            {label === 'dur' && value !== '--' ? t('common.duration.seconds', { seconds: value }) : value}
          </Cell>
        ))}
      </Cells>
      <Row between>
        <Label>{time}</Label>
        {href && <Text style={styles.arrow}>›</Text>}
      </Row>
    </Entry>
  )
  // The arrow inside the content depends on `href` too, so a row shows it exactly when it can be
  // pressed.
  if (!href) return content
  return (
    <PressableRow role="link" onPress={() => router.push(href)}>
      {content}
    </PressableRow>
  )
}

const styles = StyleSheet.create({
  heading: { gap: spacing.sm },
  title: { fontFamily: type.sansBold, fontSize: 15 },
  status: { marginStart: 'auto', fontSize: 13, fontFamily: type.sansBold },
  memo: { flexGrow: 2 },
  arrow: { color: colors.gold, fontSize: 18, lineHeight: 18 },
})
