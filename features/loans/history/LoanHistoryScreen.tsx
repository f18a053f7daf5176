/*
 * Shows the loans of the account that are no longer running, page by page, behind a gate for
 * people who are signed out. Pressing a card stores the loan's id, which opens the sheet with its
 * events; closing the sheet clears the id again.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { isLiveLoan } from '#/features/loans/loanRecords'
import { LoansPage } from '#/features/loans/LoansPage'
import { HistoryCard } from './HistoryCard'
import { loanPagesQuery } from './historyQueries'
import { LoanHistorySheet } from './LoanHistorySheet'

export function LoanHistoryScreen() {
  const { t } = useTranslation()
  const title = t('markets.forex.history')
  return (
    <SignedOutGate variant="trade" headerTitle={title} title={t('loans.loginPrompt')}>
      <LoansPage title={title}>
        <PastLoans />
      </LoansPage>
    </SignedOutGate>
  )
}

/**
 * A component of its own, so that its query starts when it is mounted inside the gate, not with
 * the screen.
 */
function PastLoans() {
  const { t } = useTranslation()
  const query = useLongList(loanPagesQuery)
  const [opened, setOpened] = useState<number>()
  const loans = query.data?.pages.flatMap(({ rows }) => rows)
  // A loan added between two requests can push the last row of page 1 onto page 2. Such repeats
  // must go, since the id is also the row's key. `past` stays undefined until the first page is
  // in.
  const past = loans && withoutRepeats(loans, ({ id }) => String(id)).filter((loan) => !isLiveLoan(loan))
  return (
    <>
      <PagedList
        query={query}
        items={past}
        keyOf={({ id }) => String(id)}
        rowHeight={180}
        contentStyle={styles.content}
        empty={t('loans.noHistory')}
        failedText={t('loans.historyLoadError')}
        renderItem={(loan) => (
          <View style={styles.card}>
            <HistoryCard loan={loan} onPress={() => setOpened(loan.id)} />
          </View>
        )}
      />
      <LoanHistorySheet orderId={opened} onClose={() => setOpened(undefined)} />
    </>
  )
}

const styles = StyleSheet.create({
  content: { paddingTop: spacing.lg, paddingBottom: spacing.sm },
  card: { paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
})
