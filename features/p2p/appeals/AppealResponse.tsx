import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { LongField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import type { AppealDetail } from './appealRecord'
import { EvidenceField } from './EvidenceField'
import { useEvidence } from './useEvidence'

/** The accused party's answer to an appeal. It can be sent once. */
export function AppealResponse({ appeal, placeholder }: { appeal: AppealDetail; placeholder: string }) {
  const { t } = useTranslation()
  const [note, setNote] = useState('')
  const evidence = useEvidence()
  const typed = note.trim()
  const respondToAppeal = useAction({
    name: `p2p-appeal-response ${appeal.id}`,
    send: (answer: { note: string; evidence: string | undefined }) =>
      apiPost('/uc/p2p/respond-appeal', { appealId: appeal.id, ...answer }),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    title: () => `${t('p2p.appealSection.submitResponse')} · ${appeal.appealNo || appeal.id}`,
    failureText: t('p2p.appealSection.responseSubmitError'),
    typed: [note],
    clearForm() {
      setNote('')
      evidence.clear()
    },
  })
  return (
    <Form
      of={{ busy: respondToAppeal.busy, problem: allProblems(evidence.problem, respondToAppeal.problem) }}
      button={t('p2p.appealSection.submitResponse')}
      disabled={evidence.busy || typed === ''}
      onSubmit={() => {
        evidence.clearProblem()
        respondToAppeal.run({ note: typed, evidence: evidence.paths })
      }}
    >
      <LongField
        label={t('p2p.appealSection.yourResponse')}
        placeholder={placeholder}
        value={note}
        onChangeText={(text) => {
          setNote(text)
          evidence.clearProblem()
          respondToAppeal.clear()
        }}
      />
      <EvidenceField evidence={evidence} onAdd={respondToAppeal.clear} />
    </Form>
  )
}
