/*
 * Lists the user's payment methods with a tick for those chosen for the ad. The form supplies the
 * query, the chosen ids and the toggle, and each row works out from `methodState` whether its
 * method fits the ad. A method that does not fit shows a reason in place of the tick box. With no
 * methods at all, a button leads to the page where they are managed.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { TickBox } from '#/core/inputs/TickBox'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label, Pill, Title } from '#/core/ui/text'
import { methodLine } from '#/features/p2p/payment-methods/methodForms'
import type { PaymentMethod } from '#/features/p2p/payment-methods/paymentMethods'
import { methodState } from './postAdRules'
import type { PostAd } from './usePostAd'

/** The user's accounts. The ticked ones go into the ad. */
export function MethodsCard({ form }: { form: PostAd }) {
  const { t } = useTranslation()
  // `chosen` holds ids, not methods, so a tick stays with its method when the list is loaded again
  // with new objects.
  const { methods, chosen, toggleMethod } = form
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('p2p.postAd.paymentMethods')}</Title>
      <QueryView
        query={methods}
        empty={
          <>
            <Body style={styles.none}>{t('p2p.postAd.noMethods')}</Body>
            <Button
              variant="outline"
              title={t('p2p.paymentMethods.addTitle')}
              onPress={() => router.push('/p2p/payment-methods')}
            />
          </>
        }
      >
        {(list) =>
          list.map((method) => (
            <MethodRow
              key={method.id}
              method={method}
              form={form}
              selected={chosen.includes(method.id)}
              onPress={() => toggleMethod(method.id)}
            />
          ))
        }
      </QueryView>
    </Card>
  )
}

interface MethodRowProps {
  method: PaymentMethod
  form: PostAd
  selected: boolean
  onPress: () => void
}

function MethodRow({ method, form: { accepted, draft }, selected, onPress }: MethodRowProps) {
  const { t } = useTranslation()
  const { methodType, adminStatus, blockedReason } = method
  const line = methodLine(method)
  // Depends on the form's `accepted` as well as on the method, so a row can change its state while
  // the method itself stays the same.
  const state = methodState(method, accepted)
  const isEligible = state === 'eligible'
  // Has a meaning only when the state is "refused". The comparison with capitals works because
  // `mapMethod` has put the status in upper case.
  const refusal = adminStatus === 'BLOCKED' ? 'blocked' : 'rejected'
  // A type that is off names the fiat of the draft, a refused method reads as blocked or rejected,
  // and what remains reads as disabled. An eligible method also gets the "disabled" text here, but
  // it is not shown, since that row draws a tick box instead of the pill.
  const reason =
    state === 'typeOff'
      ? t('p2p.postAd.typeNotAvailableForFiatShort', { fiat: draft.fiat })
      : t(`p2p.paymentMethods.status.${state === 'refused' ? refusal : 'disabled'}`)
  // A method that is not eligible cannot be ticked, but one that is ticked already stays pressable
  // so that the user can take it out. Disabling on eligibility alone would leave it stuck in the
  // ad, with its red border and no way to remove it.
  const disabled = !isEligible && !selected
  return (
    <PressableRow
      role="checkbox"
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.method,
        selected && { borderColor: isEligible ? colors.green : colors.red },
        !isEligible && styles.dimmed,
      ]}
    >
      <View style={styles.words}>
        <Body style={styles.type}>{methodType}</Body>
        {line !== '' && <Label numberOfLines={1}>{line}</Label>}
        {state === 'refused' && blockedReason !== '' && (
          <Label numberOfLines={2} style={styles.refusal}>
            {blockedReason}
          </Label>
        )}
      </View>
      {isEligible ? <TickBox ticked={selected} /> : <Pill text={reason} tone="down" />}
    </PressableRow>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  none: { color: colors.textSecondary, lineHeight: 20 },
  method: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  dimmed: { opacity: 0.7 },
  words: { flex: 1, gap: 2 },
  type: { fontFamily: type.sansBold },
  refusal: { color: colors.red },
})
