/*
 * Sends the accused party's note and pictures as one answer to an appeal. The note is kept here,
 * the pictures in `useEvidence`, which uploads each of them beforehand, so the answer itself
 * carries only their paths. The form shows the problems of the upload and of the sending in one
 * place, and so both have to be cleared when the user goes on.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Labelled } from '#/core/ui/layout'
import { Span } from '#/core/ui/text'
import type { AppealDetail } from './appealRecord'
import { EvidenceField } from './EvidenceField'
import { useEvidence } from './useEvidence'

interface AppealResponseProps {
  appeal: AppealDetail
  /** For the order room, which has other words for the same and takes no picture above 5 MB. */
  inRoom?: boolean
}

/** The accused party's answer to an appeal. It can be sent once. */
export function AppealResponse({ appeal, inRoom = false }: AppealResponseProps) {
  const { t } = useTranslation()
  const [note, setNote] = useState('')
  // The order room keeps the size limit: `inRoom` true makes `anySize` false.
  const evidence = useEvidence(!inRoom)
  const name = t('p2p.appealSection.yourResponse')
  // Trimmed once for both uses: a note of spaces alone leaves the button disabled, and ' Paid ' is
  // sent as 'Paid'.
  const typed = note.trim()
  // The name carries the appeal's id, so that the forms of two appeals in the same sheet don't
  // pass for one action.
  const respondToAppeal = useAction({
    name: `p2p-appeal-response ${appeal.id}`,
    // `evidence` is a single string of paths joined by commas, or undefined without pictures.
    send: (answer: { note: string; evidence: string | undefined }) =>
      apiPost('/uc/p2p/respond-appeal', { appealId: appeal.id, ...answer }),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    title: () => `${t('p2p.appealSection.submitResponse')} · ${appeal.appealNo || appeal.id}`,
    failureText: t('p2p.appealSection.responseSubmitError'),
    typed: [note],
    // Note and pictures live in separate states, so both must be emptied; otherwise the pictures
    // of a sent answer would stay in the form.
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
        // An old upload error would otherwise stay on the form beside the outcome of this answer.
        evidence.clearProblem()
        respondToAppeal.run({ note: typed, evidence: evidence.paths })
      }}
    >
      <Labelled label={<Span style={styles.name}>{name}</Span>}>
        <Input
          multiline
          aria-label={name}
          placeholder={t(inRoom ? 'p2p.appealSection.responsePlaceholder' : 'p2p.appeal.responsePlaceholder')}
          autoCapitalize="sentences"
          value={note}
          onChangeText={(text) => {
            // Typing drops the errors of both sources, since the form shows them together.
            setNote(text)
            evidence.clearProblem()
            respondToAppeal.clear()
          }}
          style={styles.field}
        />
      </Labelled>
      <EvidenceField
        evidence={evidence}
        title={inRoom ? undefined : t('p2p.appealSection.addEvidence')}
        onAdd={respondToAppeal.clear}
      />
    </Form>
  )
}

const styles = StyleSheet.create({
  name: { color: colors.gold },
  field: { minHeight: 96, textAlignVertical: 'top' },
})
