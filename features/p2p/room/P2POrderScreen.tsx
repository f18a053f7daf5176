/*
 * Builds the room for one order: the route id passes a sign-in gate, Order polls the record, and
 * Room hands that same record to the cards below it. The state of the order actions, the release,
 * the proof upload and the appeal draft is held in Room, not in the cards, because cards come and
 * go as the status changes while an answer may still be on its way. Errors of the first three meet
 * in one box on the page.
 */
import { useLocalSearchParams } from 'expo-router'
import { useLayoutEffect, useRef } from 'react'
import { ScrollView, StyleSheet, type ScrollViewInstance } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { useKeptForm } from '#/core/session/keptForm'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { ErrorBox } from '#/core/ui/states'
import { Body, Title } from '#/core/ui/text'
import { P2PPage } from '#/features/p2p/P2PPage'
import { ChatCard } from './ChatCard'
import { Completed } from './Completed'
import { FileAppealSheet, useAppealDraft } from './FileAppealSheet'
import { InfoCard } from './InfoCard'
import { OrderActions } from './OrderActions'
import { OrderAppeals } from './OrderAppeals'
import { orderAddress } from './orderKey'
import { orderQuery } from './orderQueries'
import type { P2POrder } from './orderRecord'
import { isClosed, orderPoll } from './orderRules'
import { OrderTimeline } from './OrderTimeline'
import { PayToCard } from './PayToCard'
import { usePaymentProof } from './ProofControl'
import { ReleaseSheet } from './ReleaseSheet'
import { RequestCard } from './RequestCard'
import { StatusStrip } from './StatusStrip'
import { useChat } from './useChat'
import { useOrderDeeds } from './useOrderDeeds'
import { useRelease } from './useRelease'

/** One order between two people, from payment to release, for both of them. */
export function P2POrderScreen() {
  const { t } = useTranslation()
  const { id } = useLocalSearchParams<{ id: string }>()
  const title = t('p2p.orderNew.orderBadge')
  // The key ties Order to the id. When the route changes to another order, React mounts a new
  // Order, so a half-typed code, a draft or an error of the previous one can't show up beside it.
  return (
    <SignedOutGate variant="p2p" headerTitle={title} title={t('p2p.order.loginTitle')}>
      <P2PPage title={title}>
        <Order key={id} reference={id} />
      </P2PPage>
    </SignedOutGate>
  )
}

function Order({ reference }: { reference: string }) {
  const { t } = useTranslation()
  const query = useAccountQuery({
    ...orderQuery(reference),
    // This is a function and not a number, since the pace depends on the newest record: orderPoll
    // sees the data again after each answer. Before the first answer it gets undefined.
    refetchInterval: ({ state }) => orderPoll(state.data),
    refetchOnWindowFocus: 'always',
  })
  const { data } = query
  // The buyer pays in the bank's app, and the seller looks there for the money, also once the time to pay is up.
  const isOpen = !data || !isClosed(data)
  // An order that hasn't loaded counts as open, so its address is handed over from the first
  // render. Once the record is closed, undefined goes in instead.
  useKeptForm(isOpen ? { page: orderAddress(reference), minutes: 60 } : undefined)
  // Room is created only inside this render function, so its hooks can take a loaded order for
  // granted.
  return (
    <QueryView alone query={query} reasonOr={t('p2p.order.loadFailed')}>
      {(order) => <Room reference={reference} order={order} />}
    </QueryView>
  )
}

function Room({ reference, order }: { reference: string; order: P2POrder }) {
  const { t } = useTranslation()
  const { status, isFrozen, hasOpenAppeal, request } = order
  const page = useRef<ScrollViewInstance>(null)
  const chat = useChat(reference, order)
  // The callbacks below are passed to the hooks before the results of those hooks exist, so they
  // find the other parts through this ref at the time of the press. It starts empty, and clearing
  // then does nothing.
  const parts = useRef<Record<string, { clear: () => void }>>({})
  /** The one error box is for the last press. What was pressed keeps its own error: a second tap must not clear it. */
  const clearBeside = (pressed: string) => {
    // Pressing release, for example, clears deeds and proof and leaves release alone. The names
    // compared here must match the keys stored in the layout effect.
    for (const [name, part] of Object.entries(parts.current)) if (name !== pressed) part.clear()
  }
  const deeds = useOrderDeeds(reference, order, () => clearBeside('deeds'))
  const release = useRelease(reference, order, () => clearBeside('release'))
  const proof = usePaymentProof(reference, order, () => clearBeside('proof'))
  const appeal = useAppealDraft()
  // Two parts can still have a problem at once, as when an upload fails after a later press. Then
  // the first in this order is shown: deeds, release, proof.
  const problem = deeds.problem || release.problem || proof.problem
  // There is no dependency list on purpose: the effect runs after each render, so the ref holds
  // the latest objects, and as a layout effect it does so before the next press can arrive.
  useLayoutEffect(() => {
    parts.current = { deeds, release, proof }
  })
  // An empty reason stays an empty string, so the banner reads on without a dangling "because"
  // phrase; any other reason is wrapped in the translated phrase first.
  const because = (reason: string) => ({ reason: reason && t('p2p.order.because', { reason }) })
  return (
    <>
      <ScrollView ref={page} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
        <StatusStrip order={order} />
        {isFrozen && <ErrorBox text={t('p2p.order.frozenBanner', because(order.frozenReason))} />}
        {status === 7 && (
          <Body style={styles.muted}>{t('p2p.order.cancelledBanner', because(order.cancelReason))}</Body>
        )}
        <OrderActions order={order} deeds={deeds} release={release} onAppeal={appeal.open} />
        {status === 1 && hasOpenAppeal && !isFrozen && (
          <Card style={styles.dispute}>
            <Title style={styles.red}>{t('p2p.orderDetail.orderUnderAppeal')}</Title>
            <Body>{t('p2p.orderDetail.orderUnderAppealBody')}</Body>
          </Card>
        )}
        {status === 8 && <Completed order={order} reference={reference} />}
        <ErrorBox text={problem} />
        {request && <RequestCard order={order} request={request} deeds={deeds} />}
        {status === 0 && order.isBuyer && <PayToCard order={order} proof={proof} />}
        <InfoCard order={order} />
        <OrderTimeline
          reference={reference}
          myUid={chat.myUid}
          counterparty={order.counterparty}
          active={!isClosed(order) || hasOpenAppeal}
        />
        <OrderAppeals reference={reference} order={order} />
        <ChatCard
          chat={chat}
          closed={isClosed(order)}
          // The keyboard has to open first, since it makes the page shorter.
          onFocus={() => setTimeout(() => page.current?.scrollToEnd(), 250)}
        />
      </ScrollView>
      <FileAppealSheet draft={appeal} reference={reference} order={order} />
      <ReleaseSheet release={release} order={order} />
    </>
  )
}

const styles = StyleSheet.create({
  page: { gap: spacing.md, padding: spacing.lg },
  muted: { color: colors.textSecondary },
  dispute: { gap: spacing.sm, borderWidth: 1, borderColor: colors.red },
  red: { color: colors.red },
})
