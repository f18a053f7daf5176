/*
 * Draws a saved payment method as a card: its type and review status, its masked details, its QR
 * code and the actions on it. The status decides whether a hint or a refusal with its reason
 * appears. Editing is left to the caller, while deleting and making it the default first ask the
 * user, then post the method's id and refresh the list. Those two share one set of options and
 * lock each other's buttons.
 */
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { entryOf } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { PrivateImage } from '#/core/files/PrivateImage'
import { IconEdit, IconStar, IconTrash } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, type NumTone } from '#/core/ui/text'
import { IconAction } from '#/features/p2p/IconAction'
import { maskedNumber, numberHint } from './methodForms'
import { methodsChanged, type PaymentMethod } from './paymentMethods'

/**
 * The tone does more than colour the pill: `MethodCard` takes "down" to mean refused. Giving a
 * status that tone, or taking it away, also changes whether the refusal shows and the default pill
 * is hidden.
 */
const reviews: Record<string, { name: 'pending' | 'approved' | 'rejected' | 'blocked'; tone: NumTone }> = {
  PENDING: { name: 'pending', tone: 'plain' },
  APPROVED: { name: 'approved', tone: 'up' },
  REJECTED: { name: 'rejected', tone: 'down' },
  BLOCKED: { name: 'blocked', tone: 'down' },
}

/**
 * A refused method that is still the default loses its pill but gets no star either, since
 * `MethodActions` looks at `isDefault` alone.
 */
export function MethodCard({ method, onEdit }: { method: PaymentMethod; onEdit: () => void }) {
  const { t } = useTranslation()
  const { id, methodType, currency, label, isDefault, adminStatus, qrCodeUrl } = method
  // A status that isn't in `reviews` gives no pill, and the card is then drawn as not refused.
  const review = entryOf(reviews, adminStatus)
  const isRefused = review?.tone === 'down'
  // Empty details drop out, so the table has no blank rows: a PayPal account without a bank shows
  // two at most. A number such as 12345678 appears as ****5678, while one of four characters or
  // fewer is shown whole.
  const rows = [
    { label: t('p2p.paymentMethods.field.accountName'), value: method.accountName },
    { label: t('p2p.paymentMethods.field.accountNumber'), value: maskedNumber(method.accountNumber) },
    { label: t('p2p.paymentMethods.field.bankName'), value: method.bankName },
  ].filter(({ value }) => value !== '')
  return (
    <Card style={styles.card}>
      <Row between style={styles.head}>
        <Row style={styles.names}>
          <Body style={styles.type}>{methodType}</Body>
          {review && <Pill text={t(`p2p.paymentMethods.status.${review.name}`)} tone={review.tone} />}
          {isDefault && !isRefused && <Pill text={t('p2p.paymentMethods.default')} tone="gold" />}
        </Row>
        {currency !== '' && <Num tone="muted">{currency}</Num>}
      </Row>
      {label !== '' && <Label>{label}</Label>}
      <Divider />
      <LabelValueTable rows={rows} />
      {qrCodeUrl !== '' && (
        <PrivateImage
          // The download goes by `id`: without `qrCodeUrl` in the key, a new QR code might not be loaded.
          key={`${id} ${qrCodeUrl}`}
          fileRef={{ cls: 'p2p-qr', rowId: id, legacy: qrCodeUrl }}
          style={styles.qr}
        />
      )}
      {adminStatus === 'PENDING' && <Label>{t('p2p.paymentMethods.pendingHint')}</Label>}
      {isRefused && <Refusal method={method} />}
      <MethodActions method={method} onEdit={onEdit} />
    </Card>
  )
}

/**
 * Drawn only for a rejected or blocked method, so whatever isn't blocked here was rejected.
 * Despite its name, `blockedReason` is shown for both, and left out when empty.
 */
function Refusal({ method: { adminStatus, blockedReason } }: { method: PaymentMethod }) {
  const { t } = useTranslation()
  return (
    <View style={styles.refusal}>
      <Body style={styles.refused}>
        {adminStatus === 'BLOCKED'
          ? t('p2p.paymentMethods.disabledBlockedTitle')
          : t('p2p.paymentMethods.disabledRejectedTitle')}
      </Body>
      {blockedReason !== '' && (
        <Body>{t('p2p.paymentMethods.disabledReason', { reason: blockedReason })}</Body>
      )}
      <Label style={styles.advice}>{t('p2p.paymentMethods.disabledHint')}</Label>
    </View>
  )
}

/**
 * A press on the star or the bin only opens a question; the request starts from its confirmation.
 */
function MethodActions({ method, onEdit }: { method: PaymentMethod; onEdit: () => void }) {
  const { t } = useTranslation()
  const { id, methodType, isDefault, label, accountNumber } = method
  // Tells this card's buttons from those of the other cards. The user's own label comes first, as
  // in "Bank Transfer Main"; without one the masked number stands in, as in "Bank Transfer
  // ****5678".
  const of = `${methodType} ${label || numberHint(accountNumber)}`
  // The options both actions share. `name` is also the last part of the request's path, so it
  // can't be reworded freely, and with the id it keeps the actions of different methods apart.
  // Both may be repeated because each asks for an end state, not for one more change. `as const`
  // is needed since the literal `true` would otherwise widen to `boolean` in the returned object.
  const change = (name: 'delete' | 'set-default', title: string, failureText: string) => ({
    name: `p2p-method-${name} ${id}`,
    safeToRepeat: true as const,
    send: () => apiPost(`/uc/p2p/payment-methods/${name}`, { id }),
    refresh: methodsChanged,
    busyUntilRefreshed: true,
    failureText,
    // Without a word of the account: after a lost answer this is stored.
    title: () => title,
    failureTitle: () => t('common.error'),
  })
  const setDefault = t('p2p.paymentMethods.setDefault')
  const removeTitle = t('p2p.paymentMethods.deleteTitle')
  const choose = useAction<void, unknown>(
    change('set-default', setDefault, t('p2p.paymentMethods.defaultError')),
  )
  const remove = useAction<void, unknown>(change('delete', removeTitle, t('p2p.paymentMethods.deleteError')))
  // Either action locks all three buttons, editing included, so that a method can't be edited or
  // made the default while it is being deleted. Only the button that was pressed shows itself as
  // busy.
  const busy = choose.busy || remove.busy
  // One question serves both buttons; each press brings its own texts and its own `onConfirm`.
  const ask = useQuestion({ about: id })
  return (
    <Row style={styles.actions}>
      <IconAction Icon={IconEdit} label={t('common.edit')} of={of} disabled={busy} onPress={onEdit} />
      {!isDefault && (
        <IconAction
          Icon={IconStar}
          color={colors.gold}
          label={setDefault}
          of={of}
          disabled={busy}
          busy={choose.busy}
          onPress={() =>
            ask({
              title: setDefault,
              message: t('p2p.paymentMethods.setDefaultDesc', { type: methodType }),
              confirm: setDefault,
              onConfirm: () => choose.run(),
            })
          }
        />
      )}
      <IconAction
        Icon={IconTrash}
        color={colors.red}
        label={t('common.delete')}
        of={of}
        disabled={busy}
        busy={remove.busy}
        onPress={() =>
          ask({
            title: ofSubject(removeTitle, of, t),
            message: t('p2p.paymentMethods.deleteConfirm'),
            confirm: t('common.delete'),
            danger: true,
            // The question's title does name the account, so that the user sees which one goes.
            // The title given to `change` leaves it out.
            onConfirm: () => remove.run(),
          })
        }
      />
    </Row>
  )
}

/**
 * `names` takes the free width and wraps, so a long type with two pills runs onto a second line
 * instead of pushing the currency out of the row.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  names: { flex: 1, flexWrap: 'wrap', gap: spacing.sm },
  type: { fontFamily: type.sansBold, fontSize: 15 },
  qr: { width: 64, height: 64, borderRadius: radius.md },
  refusal: { gap: 6, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.redMuted },
  refused: { color: colors.red, fontFamily: type.sansBold },
  advice: { lineHeight: 18, letterSpacing: 0 },
  actions: { justifyContent: 'flex-end', gap: spacing.sm },
})
