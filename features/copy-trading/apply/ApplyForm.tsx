/*
 * Lets a user apply to become a lead trader, or apply again after a rejection. The draft lives in
 * local state and is changed by the fields and pair chips; submitting checks it first and then
 * either refuses with a text or posts it. The requirements decide whether the form can be sent at
 * all. After a successful post, the requirements and the user's own profile are loaded anew and
 * the parent is told through `onSent`.
 */
import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Labelled, Row } from '#/core/ui/layout'
import { Body, Label, Text } from '#/core/ui/text'
import { IntroductionField } from '#/features/copy-trading/IntroductionField'
import {
  ownProfileQuery,
  requirementsQuery,
  type LeadTraderRequirements,
  type OwnTraderProfile,
} from '#/features/copy-trading/leadQueries'
import {
  checkApplication,
  isEligible,
  LEAD_PAIRS,
  startApplication,
  togglePair,
  type Application,
} from './applyRules'
import { EligibilityCard } from './EligibilityCard'

interface ApplyFormProps {
  /**
   * Undefined until known; the eligibility card is then left out while the rest of the form still
   * shows.
   */
  requirements: LeadTraderRequirements | undefined
  /** An application that was rejected. */
  before: OwnTraderProfile | undefined
  onSent: () => void
}

export function ApplyForm({ requirements, before, onSent }: ApplyFormProps) {
  const { t } = useTranslation()
  // The initial draft is made only on the first render. If `before` arrives or changes later, the
  // fields keep what they hold, so the parent should mount the form once the profile is known.
  const [draft, setDraft] = useState(() => startApplication(before))
  // Builds on the latest state instead of the `draft` of this render, so two changes in quick
  // succession don't overwrite each other.
  const change = (part: Partial<Application>) => setDraft((now) => ({ ...now, ...part }))
  const eligible = isEligible(requirements)

  // Works on the draft passed to `run`, not on the current state, so typing after the press
  // doesn't alter what is sent.
  const send = useAction({
    name: 'apply-trader',
    // Outer spaces are removed only here, so they stay in the fields while the user types. The
    // pairs travel as one string with commas between them.
    send: ({ nickname, pairs, introduction }: Application) =>
      apiPost('/uc/apply-trader', {
        nickname: nickname.trim(),
        coins: pairs.join(','),
        avatar: '',
        introduction: introduction.trim(),
      }),
    // Both queries describe the user's standing as a lead trader, which the application changes.
    // The action gets one promise that settles after both are refreshed.
    refresh: (cache) =>
      Promise.all(
        [requirementsQuery, ownProfileQuery].map(({ queryKey }) => cache.invalidateQueries({ queryKey })),
      ),
    failureText: t('copyTrading.apply.failed'),
    title: () => t('copyTrading.apply.title'),
    // No text is needed while the user is still on this screen, because `onSent` lets the parent
    // react. Somebody who has moved on is told that the application is pending.
    successText: (_answer, _sent, isHere) => (isHere ? undefined : t('copyTrading.apply.pendingTitle')),
    onSuccess: onSent,
  })
  // The first problem found stops the submission before any request is made.
  function submit() {
    const problem = checkApplication(draft)
    // The problem is itself the last part of a text key, so each value that `checkApplication` can
    // return needs a text under 'copyTrading.apply'.
    if (problem) send.refuse(t(`copyTrading.apply.${problem}`))
    else send.run(draft)
  }

  // With 'handled', a tap on a chip or the submit button works at once while the keyboard is open;
  // by default the first tap would only close the keyboard.
  return (
    <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      <Body style={styles.lead}>{t('copyTrading.apply.subtitle')}</Body>
      {requirements && <EligibilityCard requirements={requirements} />}
      <Form
        of={send}
        button={send.busy ? t('auth.l3Upload.submitting') : t('copyTrading.apply.submit')}
        disabled={!eligible}
        onSubmit={submit}
      >
        <TextField
          label={t('copyTrading.apply.nickname')}
          placeholder={t('copyTrading.apply.nicknamePh')}
          maxLength={50}
          value={draft.nickname}
          onChangeText={(nickname) => change({ nickname })}
        />
        <Labelled label={`${t('copyTrading.apply.pairs')} (${draft.pairs.length})`}>
          <Row style={styles.pairs}>
            {LEAD_PAIRS.map((pair) => (
              <PairChip
                key={pair}
                pair={pair}
                chosen={draft.pairs.includes(pair)}
                onPress={() => setDraft((now) => ({ ...now, pairs: togglePair(now.pairs, pair) }))}
              />
            ))}
          </Row>
        </Labelled>
        <IntroductionField
          placeholder={t('copyTrading.apply.introductionPh')}
          value={draft.introduction}
          onChangeText={(introduction) => change({ introduction })}
        />
        {!eligible && <Label style={styles.hint}>{t('copyTrading.apply.notMet')}</Label>}
      </Form>
    </ScrollView>
  )
}

/**
 * Keeps no state: the draft decides `chosen`, and a press asks the form to toggle the pair. The
 * slop of 4 on each side makes a chip with the minimum height of 36 react over 44.
 */
function PairChip({ pair, chosen, onPress }: { pair: string; chosen: boolean; onPress: () => void }) {
  return (
    <Pressable
      role="checkbox"
      aria-checked={chosen}
      hitSlop={4}
      onPress={onPress}
      style={fades([styles.chip, chosen && styles.chosen])}
    >
      <Text style={[styles.pair, chosen && styles.chosenPair]}>{pair}</Text>
    </Pressable>
  )
}

/**
 * `chosen` and `chosenPair` come after the base styles in their arrays, so their colours win. Both
 * leave the sizes alone, which keeps the chips from moving when toggled.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.xxl, gap: spacing.lg },
  lead: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
  pairs: { flexWrap: 'wrap', gap: spacing.sm },
  chip: {
    minHeight: 36,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.border,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenMuted },
  pair: { color: colors.textSecondary, fontFamily: type.displayMedium, fontSize: 13 },
  chosenPair: { color: colors.green },
  hint: { textAlign: 'center', color: colors.textMuted },
})
