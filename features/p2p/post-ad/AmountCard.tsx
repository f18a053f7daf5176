/*
 * Shows the fields for the total, the limits per order and the payment window of an ad. It keeps
 * no state of its own: values come from the form's draft, and what is typed goes back through
 * `change` as a partial draft. The balance matters for selling, where it caps the total and is
 * shown with a link for a transfer. When an existing ad is edited, the total is locked while the
 * limits and the window stay open.
 */
import { StyleSheet, View } from 'react-native'
import { TransferLink } from '#/core/balances/TransferLink'
import { fmtSpendable, readAmount } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Chip } from '#/core/inputs/Chip'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { PAYMENT_WINDOWS } from './paymentWindows'
import type { PostAd } from './usePostAd'

/** How much, in orders of which size, and how long people have to pay. */
export function AmountCard({ form }: { form: PostAd }) {
  const { t } = useTranslation()
  const { draft, change, isEdit, balance } = form
  const { side, coin, fiat, total, min, max, dealTime } = draft
  // False while the balance is still undefined or the total cannot be read, so no warning appears
  // before there is something to compare. The comparison is strict: with a balance of 5, a total
  // of 5 is fine and 5.1 turns the balance line red.
  const isOver = balance !== undefined && (readAmount(total)?.gt(balance) ?? false)
  // For a buy ad the condition in the spread is false, and spreading false adds no props, so the
  // field gets neither `max` nor `note`. For a sell ad both come together, and the transfer link
  // is left out during an edit because the total cannot change then.
  return (
    <Card style={styles.card}>
      <View style={[styles.total, isEdit && styles.locked]}>
        <AmountField
          label={t('p2p.postAd.totalAmount', { coin })}
          unit={coin}
          value={total}
          disabled={isEdit}
          onChangeText={(typed) => change({ total: typed })}
          {...(side === 'sell' && {
            max: balance,
            note: (
              <Row style={styles.funding}>
                <Label style={isOver && { color: colors.red }}>
                  {t('wallet.history.walletType.funding')}: {fmtSpendable(balance, 4)}
                </Label>
                {!isEdit && <TransferLink to="funding" coin={coin} />}
              </Row>
            ),
          })}
        />
        {isEdit && <Label>{t('p2p.postAd.totalLocked')}</Label>}
      </View>
      <Row style={styles.limits}>
        <View style={styles.half}>
          <AmountField
            label={t('p2p.postAd.minLimit', { fiat })}
            placeholder="10"
            value={min}
            onChangeText={(typed) => change({ min: typed })}
          />
        </View>
        <View style={styles.half}>
          <AmountField
            label={t('p2p.postAd.maxLimit', { fiat })}
            placeholder="1000"
            value={max}
            onChangeText={(typed) => change({ max: typed })}
          />
        </View>
      </Row>
      <Labelled label={t('p2p.postAd.timeLimit')}>
        <Row style={styles.windows}>
          {PAYMENT_WINDOWS.map((count) => (
            <Chip
              key={count}
              narrow
              label={t('p2p.postAd.minutes', { count })}
              active={dealTime === count}
              onPress={() => change({ dealTime: count })}
            />
          ))}
        </Row>
      </Labelled>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  total: { gap: 6 },
  funding: { flexShrink: 1, flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: spacing.sm },
  locked: { opacity: 0.6 },
  limits: { alignItems: 'flex-start', gap: spacing.md },
  half: { flex: 1 },
  windows: { flexWrap: 'wrap', gap: spacing.sm },
})
