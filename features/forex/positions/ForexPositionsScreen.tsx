/*
 * Shows a user's forex positions on one scrolling page, with a switch between the open ones and
 * the history. The page keeps the switch and the pull-to-refresh, while each list is a component
 * of its own. All of it sits inside a gate with its own title and message for users who are signed
 * out.
 */
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { Screen } from '#/core/ui/Screen'
import { HistoryList } from './HistoryList'
import { OpenList } from './OpenList'

export function ForexPositionsScreen() {
  const { t } = useTranslation()
  // Only the chosen list is mounted, so state kept inside a list is lost when the user switches.
  const [segment, setSegment] = useState<'open' | 'history'>('open')
  const title = t('markets.forexPositions.title')
  // Both queries are named whichever list is shown, so one pull also covers the list behind the
  // other tab.
  const refreshControl = usePullToRefresh([
    { queryKey: ['forex', 'positions'] },
    { queryKey: ['forex', 'history'] },
  ])
  return (
    <SignedOutGate
      variant="trade"
      headerTitle={title}
      title={t('markets.forexPositions.signedOut')}
      message={t('markets.forexPositions.login')}
    >
      <Screen edges={['bottom']}>
        <ScrollView refreshControl={refreshControl} contentContainerStyle={styles.page}>
          <Segmented
            options={[
              { value: 'open', label: t('markets.forexPositions.openTab') },
              { value: 'history', label: t('markets.forex.history') },
            ]}
            value={segment}
            onChange={setSegment}
          />
          {segment === 'open' ? <OpenList /> : <HistoryList />}
        </ScrollView>
      </Screen>
    </SignedOutGate>
  )
}

const styles = StyleSheet.create({ page: { gap: spacing.md, padding: spacing.lg } })
