/*
 * Shows the history of gift cards as one long, paged list. The pages of the query are joined and
 * cleared of repeats, and PagedList then draws the rows, the header and the empty state. A row's
 * type decides its emoji, label, sign and the tone of its amount, while its status separately
 * decides the tone of the pill. The rows are styled by position, so that together they look like a
 * single card.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { entryOf } from '#/core/answers/readAnswer'
import { fmtAmount } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Empty } from '#/core/ui/states'
import { Body, Label, Num, type NumTone, Pill, Text } from '#/core/ui/text'
import { cardHistoryQuery } from '#/features/gift-cards/giftCardQueries'
import type { GiftCardHistoryRow } from '#/features/gift-cards/giftCardRecords'
import { historyTone } from '#/features/gift-cards/giftCardRules'

/** `head` stands above the rows and scrolls with them. */
export function HistoryList({ head }: { head: ReactNode }) {
  const { t } = useTranslation()
  const query = useLongList(cardHistoryQuery)
  // Stays undefined until the query has data. The pages are flattened first, so the index in
  // `renderItem` runs through the whole list and the rounded corners fall on its two ends, not on
  // those of every page.
  const rows = query.data && withoutRepeats(query.data.pages.flat(), ({ id }) => id)
  return (
    <PagedList
      query={query}
      spinner={colors.gold}
      items={rows}
      keyOf={({ id }) => id}
      renderItem={(row, index) => (
        <View style={[styles.row, index === 0 && styles.first, index + 1 === rows?.length && styles.last]}>
          <HistoryRow row={row} />
        </View>
      )}
      rowHeight={88}
      header={<View style={styles.head}>{head}</View>}
      empty={
        <Empty
          icon={<Text style={styles.large}>📋</Text>}
          title={t('giftCards.history.noHistoryTitle')}
          text={t('giftCards.history.noHistorySubtitle')}
        />
      }
      contentStyle={styles.content}
    />
  )
}

/**
 * Looked up by the type the server sends. The amount in a row carries no sign of its own here, so
 * the sign is put before it: 5 USDT received reads "+5 USDT", and the same sum sent reads "-5
 * USDT".
 */
const kinds: Record<string, { emoji: string; key: TextKey; sign: string; tone: NumTone }> = {
  received: { emoji: '📥', key: 'wallet.history.type.received', sign: '+', tone: 'up' },
  sent: { emoji: '✈️', key: 'earn.giftCards.myCards.sent', sign: '-', tone: 'gold' },
  expired: { emoji: '⏰', key: 'earn.redeem.expired', sign: '-', tone: 'muted' },
}

/**
 * Returns a fragment, so the line and the date are direct children of the list's row view and take
 * its gap. The date is left out when the row has no time.
 */
function HistoryRow({ row }: { row: GiftCardHistoryRow }) {
  const { t } = useTranslation()
  const kind = entryOf(kinds, row.type)
  // A type missing from the table borrows the look of 'expired' but not its label: the raw type is
  // written instead, so the row doesn't claim that the card expired.
  const { emoji, sign, tone } = kind ?? kinds.expired!
  return (
    <>
      <Row between style={styles.line}>
        <Text aria-hidden style={styles.emoji}>
          {emoji}
        </Text>
        <View style={styles.names}>
          <Body style={styles.kind}>{kind ? t(kind.key) : row.type}</Body>
          <Label numberOfLines={1}>{row.counterparty}</Label>
        </View>
        <View style={styles.figures}>
          <Num fits tone={tone}>
            {sign}
            {fmtAmount(row.amount)} {row.coin}
          </Num>
          <Pill tone={historyTone(row)} text={row.status || '—'} style={styles.pill} />
        </View>
      </Row>
      {row.time !== '' && <Label style={styles.date}>{writeDay(row.time)}</Label>}
    </>
  )
}

/**
 * `row` has no top border, because the bottom border of the row above already separates them;
 * `first` puts it back for the top row. A lone row gets both `first` and `last`, and so is rounded
 * at all four corners.
 */
const styles = StyleSheet.create({
  head: { paddingBottom: spacing.sm },
  content: { padding: spacing.lg },
  large: { fontSize: 34 },
  // All rows together look like one card.
  row: {
    gap: 4,
    padding: spacing.md,
    backgroundColor: colors.card,
    borderColor: colors.border,
    borderWidth: StyleSheet.hairlineWidth,
    borderTopWidth: 0,
  },
  first: {
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
  },
  last: { borderBottomLeftRadius: radius.lg, borderBottomRightRadius: radius.lg },
  line: { gap: spacing.md },
  emoji: { width: 28, color: colors.textSecondary, fontSize: 20, textAlign: 'center' },
  names: { flex: 1, minWidth: 0, gap: 2 },
  kind: { fontFamily: type.sansBold },
  figures: { alignItems: 'flex-end', gap: 4, flexShrink: 1 },
  pill: { alignSelf: 'flex-end', borderRadius: radius.full },
  date: { fontSize: 11 },
})
