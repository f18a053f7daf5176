/*
 * Lays out the payment form: recipient, coin, amount, note, outcome and the send button. The
 * values, checks and requests all sit in the `form` object, and the fields merely show its state
 * and call its functions. The coin picked decides the balance, which in turn is shown as available
 * and limits the amount. Scanning is left to the caller through `onScan`.
 */
import { Pressable, StyleSheet } from 'react-native'
import { TransferLink } from '#/core/balances/TransferLink'
import { fmtSpendable } from '#/core/format/amount'
import { IconScan } from '#/core/icons/icons'
import { AmountField } from '#/core/inputs/AmountField'
import { Chips } from '#/core/inputs/Chips'
import { TextField } from '#/core/inputs/fields'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Labelled, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Outcome } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { LONGEST_NOTE, type PayForm } from './usePay'

export function PayFields({ form, onScan }: { form: PayForm; onScan: () => void }) {
  const { t } = useTranslation()
  // Both change together with the chosen coin. The balance is formatted only once `form.coins` has
  // data; until then `fmtSpendable` gets undefined, so that a balance not yet read isn't presented
  // as an amount.
  const { coin, balance } = form
  // The order follows the way a payment is filled in, with the outcome right above the button that
  // causes it. The button relies on `form.canSend` and repeats no check, so a new condition for
  // sending belongs in the form and not here.
  return (
    <>
      <RecipientField form={form} onScan={onScan} />
      <Labelled label={t('pay.coin')}>
        <QueryView query={form.coins} empty={<Body style={styles.none}>{t('pay.noFundCoins')}</Body>}>
          {(coins) => (
            <Chips
              options={coins.map(({ symbol }) => ({ value: symbol, label: symbol }))}
              value={coin}
              onChange={form.pickCoin}
            />
          )}
        </QueryView>
        <Row between style={styles.funds}>
          <Label style={styles.available}>
            {t('pay.available')}: {fmtSpendable(form.coins.data && balance)} {coin}
          </Label>
          {/* Payments leave the funding wallet; deposits arrive in the spot wallet. */}
          <TransferLink to="funding" coin={coin} />
        </Row>
      </Labelled>
      <AmountField
        label={t('pay.amount')}
        value={form.typed}
        onChangeText={form.setTyped}
        isSent={form.busy}
        max={balance}
        error={form.over ? t('pay.insufficient') : null}
      />
      <TextField
        label={t('pay.note')}
        value={form.note}
        onChangeText={form.setNote}
        placeholder={t('pay.notePlaceholder')}
        maxLength={LONGEST_NOTE}
        autoCapitalize="sentences"
      />
      <Outcome of={form} />
      <Button title={t('pay.send')} loading={form.busy} disabled={!form.canSend} onPress={form.sendPayment} />
    </>
  )
}

/**
 * Typing just hands the text to the form; the lookup is asked for when the field loses focus, not
 * at each letter. The name found is then shown below, where the user can compare it before
 * sending.
 */
function RecipientField({ form, onScan }: { form: PayForm; onScan: () => void }) {
  const { t } = useTranslation()
  // These three are independent of one another here: whichever are set get shown, so it is up to
  // the form to clear an old recipient or error when the text changes.
  const { recipient, lookingUp, lookupError } = form
  return (
    <Labelled label={t('pay.recipient')}>
      <Input
        value={form.recipientText}
        onChangeText={form.typeRecipient}
        onBlur={form.resolveRecipient}
        placeholder={t('pay.recipientPlaceholder')}
        aria-label={t('pay.recipient')}
        autoCorrect={false}
        spellCheck={false}
        error={lookupError || null}
        rightSlot={
          <Pressable
            role="button"
            aria-label={t('pay.scan')}
            hitSlop={{ top: 12, bottom: 12, left: 8, right: 12 }}
            onPress={onScan}
            style={fades()}
          >
            <IconScan size={20} color={colors.green} />
          </Pressable>
        }
      />
      {lookingUp && <Label>{t('common.loading')}</Label>}
      {recipient && (
        <Announced role="status">
          <Label style={styles.recipient}>
            ✓ {recipient.maskedName}
            {recipient.payId !== '' && ` · ${recipient.payId}`}
          </Label>
        </Announced>
      )}
    </Labelled>
  )
}

/**
 * `available` may shrink, so a long balance gives way and leaves the transfer link its place in
 * the row.
 */
const styles = StyleSheet.create({
  // Room for the link's touch area, so that it takes no touches from the coins above.
  funds: { gap: spacing.md, paddingTop: 6 },
  available: { flexShrink: 1 },
  none: { color: colors.textMuted, paddingVertical: spacing.sm },
  recipient: { color: colors.green },
})
