/*
 * Shows a master account its sub-accounts, with a button to create one and the dialogs for acting
 * on them. Three queries feed it: the list, the names and the master's own coins. One form object
 * from useSubAccounts is handed to the cards and the dialogs, so a press on a card opens a dialog
 * or starts a request through state they share. What came of an action appears below the list once
 * no dialog is open.
 */
import { useQuery } from '@tanstack/react-query'
import { ScrollView, StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { isFirstRead, QueryView } from '#/core/ui/QueryView'
import { Empty, Loading, Outcome } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { SubAccountCard } from './SubAccountCard'
import { SubDialogs } from './SubDialogs'
import { masterCoinsQuery, subAccountsQuery, subNamesQuery } from './subQueries'
import type { SubAccount } from './subRules'
import { useSubAccounts } from './useSubAccounts'

export function MasterView() {
  const { t } = useTranslation()
  const form = useSubAccounts()
  const subs = useAccountQuery(subAccountsQuery)
  const names = useQuery(subNamesQuery)
  const spot = useAccountQuery(masterCoinsQuery)
  // Uses || rather than ??, so an empty name falls back to the numbered label just as a missing
  // one does, for example the translated word followed by "#4".
  const subAccountLabel = ({ id }: SubAccount) => names.data?.get(id) || `${t('subaccount.subLabel')} #${id}`
  // The list waits for the first read of names and coins, so cards don't appear under numbered
  // labels and then change. On an empty list every() is true, so having no sub-accounts and having
  // only removed ones both count as empty.
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        {isFirstRead(names) || isFirstRead(spot) ? (
          <Loading />
        ) : (
          <QueryView query={subs} isEmpty={(all) => all.every(({ isRemoved }) => isRemoved)}>
            {(all) => {
              // Only accounts that are not removed are counted, but the rows below get the whole
              // list: with two live and one removed, the count says 2 above three cards.
              const live = all.filter(({ isRemoved }) => !isRemoved).length
              return (
                <>
                  <Row between style={styles.head}>
                    <Label style={styles.count}>{t('subaccount.count', { n: live })}</Label>
                    <Button
                      size="sm"
                      title={t('subaccount.create')}
                      onPress={() => form.show({ kind: 'create' })}
                    />
                  </Row>
                  {live === 0 ? (
                    <Empty title={t('subaccount.noSubs')} text={t('subaccount.noneDesc')} />
                  ) : (
                    <FirstRows items={all}>
                      {(sub) => (
                        <SubAccountCard key={sub.id} sub={sub} name={subAccountLabel(sub)} form={form} />
                      )}
                    </FirstRows>
                  )}
                </>
              )
            }}
          </QueryView>
        )}
      </ScrollView>
      {form.dialog === undefined && (form.problem !== '' || form.success !== '') && (
        // Outside the scroll view: in sight however long the list is.
        <View style={styles.outcome}>
          <Outcome of={form} />
        </View>
      )}
      <SubDialogs form={form} subs={subs.data} spot={spot.data} />
    </>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  head: { gap: spacing.md },
  count: { flex: 1, fontSize: 13 },
  outcome: { paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
})
