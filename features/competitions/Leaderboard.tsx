/*
 * Shows the ranking of one competition, with the reader's own standing, a refresh button, and
 * chips for the order and for whose entries are listed. The entries come from a query by id, while
 * the choice belongs to the parent: a chip calls `onView`, and the new choice comes back as
 * `view`. Sorting and filtering work on the loaded entries, so a chip doesn't change what is
 * queried. A board without entries is caught by `QueryView`, and a filter that leaves none by
 * `Entries`.
 */
import { useQuery } from '@tanstack/react-query'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtCompact, fmtSignedPnl, plusIfPositive, pnlTone } from '#/core/format/numbers'
import { formatTime } from '#/core/format/time'
import { Chip } from '#/core/inputs/Chip'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation, type TFunction, type TextKey } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Body, Label, Num, Text } from '#/core/ui/text'
import { leaderboardQuery } from './competitionQueries'
import type { CompetitionLeaderboard, LeaderboardEntry } from './competitionRecords'
import { hasRank, sortEntries, type SortKey, type Whose } from './competitionRules'

/**
 * Both parts are independent of each other: a chip copies the current choice and replaces just its
 * own part, so sorting by volume keeps "mine" selected.
 */
export interface Choice {
  sort: SortKey
  whose: Whose
}

interface LeaderboardProps {
  id: string
  view: Choice
  onView: (view: Choice) => void
}

const clock = { timeStyle: 'short' } as const

export function Leaderboard({ id, view, onView }: LeaderboardProps) {
  const { t } = useTranslation()
  // A refetch keeps the earlier data in place, so status and entries stay readable meanwhile. Only
  // the refresh button reacts to `isFetching`: it is dimmed and can't be pressed a second time.
  const query = useQuery(leaderboardQuery(id))
  const { sort, whose } = view
  return (
    <View style={styles.column}>
      <Row style={styles.head}>
        <Label style={styles.status}>{query.data && statusOf(query.data, t)}</Label>
        {query.data && query.data.updatedMs > 0 && (
          <Label>
            {t('competitions.updated')} {formatTime(query.data.updatedMs, clock)}
          </Label>
        )}
        <Pressable
          role="button"
          aria-label={t('common.refresh')}
          aria-busy={query.isFetching}
          disabled={query.isFetching}
          hitSlop={8}
          onPress={() => void query.refetch()}
          style={fades([styles.again, query.isFetching && styles.waiting])}
        >
          <Text fixed style={styles.arrow}>
            ↻
          </Text>
        </Pressable>
      </Row>
      <Row style={styles.chips}>
        {sortKeys.map(({ value, key }) => (
          <Chip
            key={value}
            narrow
            label={t(key)}
            active={sort === value}
            onPress={() => onView({ ...view, sort: value })}
          />
        ))}
        <View style={styles.rule} />
        <Chip
          narrow
          label={t('common.all')}
          active={whose === 'all'}
          onPress={() => onView({ ...view, whose: 'all' })}
        />
        <Chip
          narrow
          label={t('social.competitions.leaderboard.filterMine')}
          active={whose === 'mine'}
          onPress={() => onView({ ...view, whose: 'mine' })}
        />
      </Row>
      <QueryView
        query={query}
        isEmpty={({ entries }) => entries.length === 0}
        empty={t('competitions.noEntries')}
      >
        {({ entries }) => <Entries entries={sortEntries(entries, sort, whose)} />}
      </QueryView>
    </View>
  )
}

/**
 * The order here is the order of the chips. `Leaderboard` reads the list only when it renders,
 * after the whole module has run, so it may stand below it.
 */
const sortKeys: { value: SortKey; key: TextKey }[] = [
  { value: 'rank', key: 'social.competitions.leaderboard.colRank' },
  { value: 'volume', key: 'home.pulse.markets.volume' },
  { value: 'pnl', key: 'trading.orders.cols.pnl' },
]

/**
 * A disqualification hides the rank, even if the board still has one. Otherwise a rank of 7 ends
 * the text as "#7", and a reader without a rank gets an empty text. The reason follows after a dot
 * only when there is one, so no separator is left hanging.
 */
function statusOf(board: CompetitionLeaderboard, t: TFunction): string {
  if (!board.meDisqualified) return hasRank(board) ? `${t('competitions.myRank')}: #${board.myRank}` : ''
  const reason = board.meDisqualifiedReason
  return [
    t('social.competitions.featured.disqualified'),
    ...(reason ? [t('social.competitions.featured.disqualifiedReason', { reason })] : []),
  ].join(' · ')
}

/**
 * Two traders may share a rank, so the row's key adds the position: two with rank 3 in the third
 * and fourth rows get "3 2" and "3 3".
 */
function Entries({ entries }: { entries: LeaderboardEntry[] }) {
  const { t } = useTranslation()
  // An empty board never gets this far, so an empty list here means that the filter found no entry
  // of the reader. The text says that, and not that nobody takes part.
  if (entries.length === 0) return <Empty text={t('competitions.noMine')} />
  return (
    <View>
      <Row style={styles.entry}>
        <Label style={styles.rank}>{t('social.copyTrading.leaderboard.colRank')}</Label>
        <Label style={styles.name}>{t('p2p.myOrders.trader')}</Label>
        <Label style={styles.figure}>{t('home.pulse.markets.volume')}</Label>
        <Label style={styles.figure}>{t('trading.orders.cols.pnl')}</Label>
      </Row>
      <FirstRows items={entries}>
        {(entry, index) => <Entry key={`${entry.rank} ${index}`} entry={entry} />}
      </FirstRows>
    </View>
  )
}

/**
 * The number is the entry's own rank and not its place in the list, so sorted by volume the column
 * may read 4, 1, 9. Ranks up to 3 get the stronger tone and 4 the muted one. `plusIfPositive`
 * writes the plus of a profit separately, in front of the compact figure.
 */
function Entry({ entry: { rank, displayName, tradingVolume, pnl, isMe } }: { entry: LeaderboardEntry }) {
  const { t } = useTranslation()
  return (
    <Row style={[styles.entry, styles.line, isMe && styles.own]}>
      <Num tone={rank <= 3 ? 'plain' : 'muted'} style={styles.rank}>
        {String(rank)}
      </Num>
      <Body numberOfLines={1} style={styles.name}>
        {displayName}
        {isMe && ` ${t('competitions.you')}`}
      </Body>
      <Num size={13} style={styles.figure}>
        {fmtCompact(tradingVolume)}
      </Num>
      <Num size={13} tone={pnlTone(fmtSignedPnl(pnl).sign)} style={styles.figure}>
        {plusIfPositive(pnl)}
        {fmtCompact(pnl)}
      </Num>
    </Row>
  )
}

/**
 * The heading and the entries share `rank`, `name` and `figure`, which keeps their columns in
 * line: a width changed for one has to change for both. The fixed columns leave the rest to the
 * name, which can shrink and is cut to one line.
 */
const styles = StyleSheet.create({
  column: { gap: spacing.md },
  head: { gap: spacing.sm },
  status: { flex: 1, color: colors.textMuted },
  again: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center' },
  waiting: { opacity: 0.4 },
  arrow: { color: colors.green, fontFamily: type.sansBold, fontSize: 18 },
  chips: { flexWrap: 'wrap', gap: spacing.sm },
  rule: { width: 1, height: 22, backgroundColor: colors.border },
  entry: { gap: spacing.sm, paddingVertical: spacing.sm },
  line: { minHeight: 44, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  own: { backgroundColor: colors.greenMuted },
  rank: { width: 28, textAlign: 'center' },
  name: { flex: 1, minWidth: 0 },
  figure: { width: 76, textAlign: 'right' },
})
