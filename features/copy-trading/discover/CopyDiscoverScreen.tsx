/*
 * Lists the ranked traders page by page, with the first places on a podium in the header and the
 * others as rows below. The pages of one infinite query are joined, freed of repeats and split at
 * PODIUM_PLACES, so podium and rows come from the same list. The hooks sit in an inner component,
 * wrapped by SuspendedSectionGate. One useCopying result serves the podium, the rows and the
 * sheet.
 */
import { StyleSheet, View } from 'react-native'
import { SuspendedSectionGate } from '#/core/gates/suspended'
import { IconUsers } from '#/core/icons/icons'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Label, Title } from '#/core/ui/text'
import { CopyPage } from '#/features/copy-trading/CopyPage'
import { useFollowing } from '#/features/copy-trading/copyQueries'
import { useCopying } from '#/features/copy-trading/join/useCopying'
import { Podium, PODIUM_PLACES } from '#/features/copy-trading/Podium'
import { rankedTradersQuery } from './discoverQueries'
import { TraderRow } from './TraderRow'

export function CopyDiscoverScreen() {
  return (
    <SuspendedSectionGate>
      <CopyDiscoverScreenInner />
    </SuspendedSectionGate>
  )
}

function CopyDiscoverScreenInner() {
  const { t } = useTranslation()
  const query = useLongList(rankedTradersQuery)
  const copying = useCopying()
  const { refetch: readFollows } = useFollowing()
  const signedIn = useSignedIn()
  const ranked = query.data?.pages.flatMap(({ rows }) => rows)
  // A trader who slips down the ranking between two page requests can come back on the next page.
  // Repeats have to go before the ranks are counted, or one trader would take two places. Until
  // the first page is there, the result stays undefined rather than empty.
  const traders = ranked && withoutRepeats(ranked, ({ id }) => id)
  // Kept apart from rows, which is also empty when all traders fit on the podium. In that case the
  // list must show a blank View and not the text that there is nobody.
  const isAnybodyThere = traders !== undefined && traders.length > 0
  // Ranks go on where the podium ends. The index starts at 0, so with 3 podium places the first
  // row would get 0 + 3 + 1 = 4.
  const rows = traders
    ?.slice(PODIUM_PLACES)
    .map((trader, index) => ({ trader, rank: index + PODIUM_PLACES + 1 }))
  return (
    <CopyPage title={t('nav.header.items.copyTrading')}>
      <PagedList
        query={{
          ...query,
          // The follows are read again along with the traders. TanStack Query runs refetch even
          // for a disabled query, so signedIn is checked here; for a guest the entry is just
          // false, which Promise.all lets through.
          refetch: () => Promise.all([query.refetch(), signedIn && readFollows()]),
        }}
        items={rows}
        keyOf={({ rank, trader }) => `${rank} ${trader.id}`}
        renderItem={({ rank, trader }) => (
          <TraderRow
            rank={rank}
            trader={trader}
            followed={copying.followedIds.has(trader.id)}
            onCopy={copying.copy}
          />
        )}
        rowHeight={196}
        header={
          <View style={styles.header}>
            <Row style={styles.intro}>
              <IconUsers size={18} color={colors.brand} />
              <Label style={styles.introText}>{t('copyTrading.subtitle')}</Label>
            </Row>
            {isAnybodyThere && (
              <>
                <Title style={styles.heading}>★ {t('copyTrading.featured')}</Title>
                <Podium withCurves traders={traders} copying={copying} />
                <Row style={styles.intro}>
                  <IconUsers size={16} />
                  <Title style={styles.heading}>{t('copyTrading.allTraders')}</Title>
                </Row>
              </>
            )}
          </View>
        }
        loading={<SkeletonList rows={7} />}
        empty={isAnybodyThere ? <View /> : t('copyTrading.empty')}
      />
      {copying.sheet}
    </CopyPage>
  )
}

const styles = StyleSheet.create({
  header: { gap: spacing.md, padding: spacing.lg, paddingBottom: spacing.md },
  intro: { gap: spacing.sm },
  introText: { flex: 1 },
  heading: { fontSize: 16 },
})
