/*
 * Lists the competitions and opens the leaderboard of a pressed one in a sheet from below. The
 * query's result goes through `QueryView`, which shows the skeleton or the empty text in place of
 * cards. A press on a card stores its competition in `selected`, and this state alone decides
 * whether the sheet is open and what it shows.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { IconFutures } from '#/core/icons/icons'
import { FirstRows } from '#/core/lists/FirstRows'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Label } from '#/core/ui/text'
import { CompetitionCard } from './CompetitionCard'
import { competitionsQuery } from './competitionQueries'
import type { CompetitionItem } from './competitionRecords'
import { Leaderboard, type Choice } from './Leaderboard'

export function CompetitionsScreen() {
  const { t } = useTranslation()
  const competitions = useQuery(competitionsQuery)
  // Query keys match by their beginning, so this covers each query whose key starts with
  // "competitions", not just the list.
  const refreshControl = usePullToRefresh([{ queryKey: ['competitions'] }])
  // Holds the competition as it was when pressed; the sheet takes its title from it, and the
  // leaderboard loads its own data by the id. Undefined closes the sheet.
  const [selected, select] = useState<CompetitionItem>()
  // Kept here because the leaderboard is taken down when the sheet closes. Sorting by volume in
  // one competition thus still holds when the next one is opened.
  const [view, setView] = useState<Choice>({ sort: 'rank', whose: 'all' })
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('nav.header.items.competitions') }} />
      <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.content}>
        <Row style={styles.intro}>
          <IconFutures color={colors.green} />
          <Label style={styles.text}>{t('competitions.subtitle')}</Label>
        </Row>
        <QueryView query={competitions} loading={<SkeletonList flush />} empty={t('competitions.empty')}>
          {(all) => (
            <FirstRows items={all}>
              {(one) => <CompetitionCard key={one.id} competition={one} onOpen={() => select(one)} />}
            </FirstRows>
          )}
        </QueryView>
      </ScrollView>
      <BottomSheet visible={selected !== undefined} onClose={() => select(undefined)} title={selected?.name}>
        {selected && <Leaderboard id={selected.id} view={view} onView={setView} />}
      </BottomSheet>
    </Screen>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  intro: { gap: spacing.sm, alignItems: 'flex-start' },
  text: { flex: 1, lineHeight: 17 },
})
