/*
 * Puts sending feedback and reading one's own earlier feedback on one page, behind a gate for
 * signed-out users. The section state chooses between form and list, and pressing a list entry
 * stores it for the sheet. Query and form state live above both sections, so switching between
 * them only swaps what is drawn.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { FeedbackForm } from './FeedbackForm'
import { FeedbackList } from './FeedbackList'
import type { FeedbackItem } from './feedbackRecords'
import { DEFAULT_FEEDBACK_SECTION, feedbackSectionOptions } from './feedbackRules'
import { FeedbackSheet } from './FeedbackSheet'
import { ownFeedbackQuery, useFeedback } from './useFeedback'

/**
 * The content is a component of its own so that its hooks, including the query for the user's
 * feedback, run only once the gate renders it.
 */
export function FeedbackScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      headerTitle={t('account.feedback.title')}
      title={t('feedback.loginTitle')}
      message={t('feedback.loginSubtitle')}
    >
      <Feedback />
    </SignedOutGate>
  )
}

function Feedback() {
  const { t } = useTranslation()
  const [section, setSection] = useState(DEFAULT_FEEDBACK_SECTION)
  // The item as it was when pressed; a refresh of the list doesn't replace it. Undefined means
  // that no item is chosen.
  const [open, setOpen] = useState<FeedbackItem>()
  // Runs in the 'send' section too, because the section switch shows the total. Until the first
  // answer that counts as 0.
  const own = useQuery(ownFeedbackQuery)
  // Called here and not in the form, which unmounts when the list is shown; state inside the form
  // would go with it.
  const feedback = useFeedback(section)
  return (
    <Screen edges={['bottom']}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        refreshControl={usePullToRefresh([ownFeedbackQuery])}
        contentContainerStyle={styles.content}
      >
        <Segmented
          options={feedbackSectionOptions(t, own.data?.total ?? 0)}
          value={section}
          onChange={setSection}
        />
        {section === 'send' ? (
          <FeedbackForm feedback={feedback} />
        ) : (
          <QueryView query={own} isEmpty={({ items }) => items.length === 0} empty={t('feedback.noFeedback')}>
            {({ items }) => <FeedbackList items={items} onOpen={setOpen} />}
          </QueryView>
        )}
      </ScrollView>
      <FeedbackSheet item={open} onClose={() => setOpen(undefined)} />
    </Screen>
  )
}

const styles = StyleSheet.create({ content: { padding: spacing.lg, gap: spacing.lg } })
