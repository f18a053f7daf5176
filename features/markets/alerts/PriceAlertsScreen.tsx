/*
 * Puts price alerts behind the sign-in gate and lays out two tabs, one to create an alert and one
 * to list them. The exchange is first asked whether it offers alerts, and the list is read only
 * after it says yes. That one list query feeds the tab label, the form's count and the list
 * itself, so the three agree. The form and the list can each switch to the other tab through a
 * callback.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { AlertForm } from './AlertForm'
import { AlertList } from './AlertList'
import { alertListQuery, alertsEnabledQuery } from './alertQueries'

export function PriceAlertsScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate headerTitle={t('priceAlerts.title')} title={t('priceAlerts.signIn')}>
      <Alerts />
    </SignedOutGate>
  )
}

/**
 * Kept apart from the gate so that the tab state and both queries belong to what the gate wraps.
 */
function Alerts() {
  const { t } = useTranslation()
  const [tab, setTab] = useState<'create' | 'list'>('create')
  const enabled = useQuery(alertsEnabledQuery)
  // While the first answer is pending, data is undefined and the comparison with true keeps this
  // read off.
  const list = useQuery({ ...alertListQuery, enabled: enabled.data === true })
  const count = list.data?.length ?? 0
  return (
    <Screen edges={['bottom']}>
      <QueryView alone query={enabled} isEmpty={(isOn) => !isOn} empty={t('priceAlerts.unavailable')}>
        {() => (
          <>
            <View style={styles.tabs}>
              <Segmented
                tinted
                options={[
                  { value: 'create', label: t('priceAlerts.newAlert') },
                  { value: 'list', label: `${t('priceAlerts.yours')} (${count})` },
                ]}
                value={tab}
                onChange={setTab}
              />
            </View>
            {/* Both stay mounted: what was typed survives a look at the list, and the list keeps its length. */}
            <View style={[styles.page, tab !== 'create' && styles.hidden]}>
              <AlertForm count={count} onList={() => setTab('list')} />
            </View>
            <View style={[styles.page, tab !== 'list' && styles.hidden]}>
              <AlertList list={list} onCreate={() => setTab('create')} />
            </View>
          </>
        )}
      </QueryView>
    </Screen>
  )
}

const styles = StyleSheet.create({
  tabs: { padding: spacing.lg, paddingBottom: spacing.sm },
  page: { flex: 1 },
  hidden: { display: 'none' },
})
