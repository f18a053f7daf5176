/*
 * Lets the user pick the account for the payment and hands the chosen id to the form. The choices
 * come ready from the form; what differs is where they stem from. A buyer's are part of the ad and
 * can be shown at once, while a seller's depend on the query for their own accounts, so its
 * loading, failed and empty states are handled here too.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { RadioGroup } from '#/core/inputs/RadioGroup'
import { useTranslation } from '#/core/texts/i18n'
import { listText } from '#/core/texts/words'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label, Title } from '#/core/ui/text'
import { marketPayLabel } from '#/features/p2p/payment-methods/paymentTypes'
import type { OrderAd, OrderPayChoice } from './newOrderRules'
import type { NewOrder } from './useNewOrder'

/** Where the buyer's money goes: an account of the advertiser, or one of the user's own. */
export function PayChoices({ form }: { form: NewOrder }) {
  const { t } = useTranslation()
  // `own` is the query for the user's accounts, while `choices` are the accounts that fit this
  // order.
  const { ad, own, choices, methodId, choose } = form
  const [title, hint] = ad.isForBuyers
    ? [t('p2p.orderNew.sellerPaymentMethods'), t('p2p.orderNew.selectWhereToSend')]
    : [t('p2p.orderNew.yourPaymentMethods'), t('p2p.orderNew.selectWhereToReceive')]
  // False, not an empty group, when there is nothing to choose. Both branches below rely on that
  // to show their own explanation.
  const list = choices.length > 0 && (
    <RadioGroup label={title} style={styles.list}>
      {choices.map((choice) => (
        <PayChoice
          key={choice.id}
          choice={choice}
          chosen={choice.id === methodId}
          onPress={() => choose(choice.id)}
        />
      ))}
    </RadioGroup>
  )
  // For a seller, emptiness is judged by the fitting choices: someone with a PayPal account still
  // gets the empty text if the ad takes bank transfers alone. It then names the types that the ad
  // takes and leads to adding an account. An ad that lists no types accepts every usable account,
  // so there are no types to name.
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Title style={styles.title}>{title}</Title>
        <Label>{hint}</Label>
      </View>
      {ad.isForBuyers ? (
        list || <Body style={styles.none}>{t('p2p.orderNew.noMethodsForAd')}</Body>
      ) : (
        <QueryView
          query={own}
          isEmpty={() => !list}
          failedText={t('p2p.orderNew.loadError')}
          empty={
            <>
              <Body style={styles.none}>{t('p2p.orderNew.noMatchingMethods')}</Body>
              {ad.paymentMethods.length > 0 && <Body>{listText(typesOf(ad), t)}</Body>}
              <Button
                variant="outline"
                title={t('p2p.orderNew.addPaymentMethod')}
                onPress={() => router.push('/p2p/payment-methods')}
              />
            </>
          }
        >
          {() => list}
        </QueryView>
      )}
    </Card>
  )
}

/** What the advertiser pays with, each type once. */
const typesOf = ({ paymentMethods }: OrderAd) => [
  ...new Set(paymentMethods.map(({ methodType }) => marketPayLabel(methodType))),
]

interface PayChoiceProps {
  choice: OrderPayChoice
  chosen: boolean
  onPress: () => void
}

/**
 * Keeps no state: the row is marked when its id equals the form's `methodId`, so picking another
 * one clears this mark.
 */
function PayChoice({ choice: { methodType, detail }, chosen, onPress }: PayChoiceProps) {
  // The radio role and `aria-checked` tell a screen reader what the border and the dot show by
  // colour. An empty `detail` is left out, so it takes up no second line.
  return (
    <PressableRow
      role="radio"
      aria-checked={chosen}
      onPress={onPress}
      style={[styles.choice, chosen && styles.chosen]}
    >
      <View style={[styles.mark, chosen && styles.markChosen]}>
        {chosen && <View style={styles.point} />}
      </View>
      <View style={styles.words}>
        <Body style={styles.name}>{marketPayLabel(methodType)}</Body>
        {detail !== '' && <Label numberOfLines={1}>{detail}</Label>}
      </View>
    </PressableRow>
  )
}

/**
 * A chosen row changes its colours but not its border width, so nothing shifts when it is picked.
 * The radii of `mark` and `point` are half their sizes, which makes both round.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: 2 },
  title: { fontSize: 15 },
  none: { color: colors.textSecondary },
  list: { gap: spacing.sm },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  chosen: { borderColor: colors.green, backgroundColor: colors.greenMuted },
  mark: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 1.5,
    borderColor: colors.textMuted,
  },
  markChosen: { borderColor: colors.green },
  point: { width: 10, height: 10, borderRadius: 5, backgroundColor: colors.green },
  words: { flex: 1, gap: 2 },
  name: { fontFamily: type.sansBold },
})
