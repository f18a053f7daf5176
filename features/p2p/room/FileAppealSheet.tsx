/*
 * Collects an appeal against a P2P order in a bottom sheet and posts it. The draft comes from a
 * hook whose caller passes it in as a prop, so its entries outlive the closing of the sheet. A
 * filing is settled in one of two ways, by the accepted answer to the request or by the order's
 * list of appeals showing an open one from this user, and both empty the draft. A change of the
 * order's status also closes the sheet, but leaves the entries.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet } from 'react-native'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { Chip } from '#/core/inputs/Chip'
import { LongField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Labelled, Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import {
  APPEAL_REASONS,
  isOpenAppeal,
  reasonText,
  type AppealDetail,
  type AppealReason,
} from '#/features/p2p/appeals/appealRecord'
import { EvidenceField } from '#/features/p2p/appeals/EvidenceField'
import { useEvidence } from '#/features/p2p/appeals/useEvidence'
import { newsOf } from './eventNames'
import { orderKey } from './orderKey'
import { appealsQuery, showAccepted } from './orderQueries'
import type { P2POrder } from './orderRecord'
import { whichOrder } from './orderRules'

/** What the user has entered for an appeal. It stays when the sheet is closed and opened again. */
export function useAppealDraft() {
  const [isOpen, setIsOpen] = useState(false)
  const [reason, setReason] = useState<AppealReason>()
  const [content, setContent] = useState('')
  const evidence = useEvidence()
  return {
    isOpen,
    reason,
    setReason,
    content,
    setContent,
    evidence,
    /** A reason that was chosen before stays. */
    open: (preset?: AppealReason) => {
      // The preset fills an empty reason only: with 'other' chosen earlier, opening with
      // 'buyer_not_paid' keeps 'other'.
      setReason((chosen) => chosen ?? preset)
      evidence.clearProblem()
      setIsOpen(true)
    },
    close: () => setIsOpen(false),
    clear() {
      setIsOpen(false)
      setReason(undefined)
      setContent('')
      evidence.clear()
    },
  }
}

/**
 * Both halves matter. An appeal by the other side must not wipe what this user is typing, and a
 * closed one of their own must not stop them from filing again.
 */
const isOwnOpen = ({ isComplainant, status }: AppealDetail) => isComplainant && isOpenAppeal(status)

interface FileAppealSheetProps {
  draft: ReturnType<typeof useAppealDraft>
  reference: string
  order: P2POrder
}

export function FileAppealSheet(props: FileAppealSheetProps) {
  const { draft, reference, order } = props
  const { t } = useTranslation()
  // Closes the form also after a lost answer, when the order's appeals show that it was filed.
  const isFiled = useAccountQuery(appealsQuery(reference)).data?.some(isOwnOpen)
  // The draft's functions are new on each render. As an effect event, the latest one is called
  // without being a dependency, which would run the effect after every render.
  const forget = useEffectEvent(draft.clear)
  useEffect(() => {
    // While the list is still loading this is undefined, so nothing is cleared before the appeals
    // are known.
    if (isFiled) forget()
  }, [isFiled])
  // The sheet covers the news that the coins have come, or went back. What was typed is there for another appeal.
  const close = useEffectEvent(draft.close)
  useEffect(() => close(), [order.status])
  return (
    <BottomSheet visible={draft.isOpen} onClose={draft.close} title={t('p2p.orderDetail.fileAnAppeal')}>
      <AppealForm {...props} />
    </BottomSheet>
  )
}

function AppealForm({ draft, reference, order }: FileAppealSheetProps) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const { reason, evidence } = draft
  // The check and the request use the trimmed text, while the field keeps what was typed. Three
  // spaces count as empty and leave the button disabled.
  const content = draft.content.trim()
  const submit = useAction({
    name: `p2p-appeal ${reference}`,
    send: (filing: { type: AppealReason; content: string; img: string | undefined }) =>
      apiPost('/uc/p2p/save-appeal', { ...orderKey(reference), ...filing }),
    safeToRepeat: true,
    // Tells from the order's own list whether the appeal has arrived, by the same test that closes
    // the sheet.
    lookUp: async () => (await readNow(appealsQuery(reference))).some(isOwnOpen),
    refresh: moneyMoved,
    title: () => `${t('p2p.orderDetail.fileAnAppeal')} · ${order.number}`,
    failureText: t('p2p.appeal.submitFailed'),
    successText: () => newsOf(order, 'DISPUTE_OPENED', t),
    successTextStandsAlone: true,
    onSuccess() {
      // Clearing also closes the sheet. The flag passed on below is the one `OrderAppeals` watches
      // to read the appeals and to poll them.
      draft.clear()
      showAccepted(cache, reference, order, { hasOpenAppeal: true })
    },
  })
  return (
    <Form
      of={{ busy: submit.busy, problem: allProblems(evidence.problem, submit.problem) }}
      button={t('p2p.appealSection.submitAppeal')}
      disabled={!reason || content === '' || evidence.busy}
      onSubmit={() => {
        evidence.clearProblem()
        // The button is disabled without a reason; the check narrows the type for the request.
        if (reason) submit.run({ type: reason, content, img: evidence.paths })
      }}
    >
      <Label>{whichOrder(order, t)}</Label>
      <Labelled label={t('p2p.appealSection.reason')}>
        <Row style={styles.reasons}>
          {APPEAL_REASONS.map((code) => (
            <Chip
              key={code}
              label={reasonText(code, t)}
              active={code === reason}
              onPress={() => draft.setReason(code)}
            />
          ))}
        </Row>
      </Labelled>
      <LongField
        label={t('p2p.appeal.detailLabel')}
        placeholder={t('p2p.appeal.detailPlaceholder')}
        value={draft.content}
        onChangeText={draft.setContent}
      />
      <EvidenceField evidence={evidence} onAdd={submit.clear} />
    </Form>
  )
}

const styles = StyleSheet.create({
  reasons: { flexWrap: 'wrap', gap: spacing.sm },
})
