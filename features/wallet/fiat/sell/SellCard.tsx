/*
 * Draws the card in which a sale is filled in and submitted. All state and all rules live in the
 * form object from useSell; the parts here read it and hand changes back through its setters. With
 * the manual gateway the card adds the payout account and the field for the authenticator code,
 * while the partner gateway gets a pill and its own texts instead. The submit button leads to
 * confirmSell, which asks before anything is sent.
 */
import { StyleSheet, View } from 'react-native'
import { AmountField } from '#/core/inputs/AmountField'
import { Chips } from '#/core/inputs/Chips'
import { CodeField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { WithUser } from '#/core/session/WithUser'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { isFirstRead, isUnread, RetryUnread } from '#/core/ui/QueryView'
import { Label, Pill, Title } from '#/core/ui/text'
import { rateText } from '#/features/wallet/fiat/fiatRules'
import { FiatSelector } from '#/features/wallet/fiat/FiatSelector'
import { RateBox } from '#/features/wallet/fiat/RateBox'
import { PayoutAccount } from './PayoutAccount'
import type { SellForm } from './useSell'

export function SellCard({ form }: { form: SellForm }) {
  const { t } = useTranslation()
  const { gateway, toBank, problem } = form
  const { coin: crypto } = gateway
  // Holds the key and not the text, as the coin is filled in only where the button is drawn.
  const sellText = toBank ? 'wallet.fiatWithdraw.sellCoin' : 'wallet.fiatWithdraw.sellCoinViaBanxa'
  // Gives one line below the form, for the first thing that stands in the way: the amount comes
  // before the price. An empty field therefore asks for an amount even when the rate could not be
  // read. With nothing in the way, the line explains how the money is paid out.
  const hint = () => {
    if (problem === 'invalid') return t('wallet.fiatWithdraw.enterAmountToContinue')
    if (problem === 'overBalance') return t('earn.components.walletBalance.insufficient')
    if (problem === 'belowMinimum') return t('wallet.fiatWithdraw.banxaMinSell', { crypto })
    // Only a manual sale is held up by an unread rate, just as in the form's own check of
    // readiness, so the partner's users don't see this text.
    if (toBank && isUnread(form.rate)) return t('trading.orderForm.noMarketPrice')
    return t(toBank ? 'wallet.fiatWithdraw.withdrawalProcessingNote' : 'wallet.fiatWithdraw.banxaPayoutNote')
  }
  return (
    <Card style={styles.card}>
      <Row between>
        <Title style={styles.title}>{t('wallet.fiatWithdraw.sellOrder')}</Title>
        {!toBank && <Pill tone="up" text={t('wallet.fiatWithdraw.viaBanxa')} style={styles.badge} />}
      </Row>
      <Form
        of={{ busy: form.busy, problem: form.error, success: form.success }}
        button={form.busy ? t('wallet.fiatWithdraw.processing') : t(sellText, { crypto })}
        disabled={!form.ready}
        onSubmit={form.confirmSell}
      >
        <Amount form={form} />
        <Labelled label={t('wallet.fiatWithdraw.iWillReceive')}>
          <FiatSelector named gateway={gateway} />
        </Labelled>
        {toBank && <PayoutAccount form={form} />}
        <Price form={form} />
        {toBank && <Code form={form} />}
      </Form>
      <Label style={styles.hint}>{hint()}</Label>
    </Card>
  )
}

/**
 * Shows the code field only to users with an authenticator. Until the user is known, asksCode is
 * false and the field is absent, but the form isn't ready then either, so no manual sale goes out
 * without a code that was needed.
 */
function Code({ form }: { form: SellForm }) {
  const { t } = useTranslation()
  const label = t('wallet.fiatWithdraw.twoFaCode')
  return (
    <WithUser pad={12}>
      {form.asksCode && (
        <CodeField
          label={label}
          placeholder={t('account.allowlist.err2faRequired')}
          value={form.totpCode}
          onCode={form.setTotpCode}
        />
      )}
    </WithUser>
  )
}

function Amount({ form }: { form: SellForm }) {
  const { t } = useTranslation()
  const { balance, balances, problem, gateway } = form
  const { coins, coin, setCoin } = gateway
  // The balance is cut to six decimals and not rounded: 1.2345678 shows as 1.234567, so the text
  // never promises more than there is. While the balance is unknown, the note shows two dashes.
  // Too high an amount is an error of the field; one below the partner's minimum gets a gold line
  // under it instead.
  return (
    <View style={styles.amount}>
      <AmountField
        label={t('wallet.fiatWithdraw.iWantToSell')}
        value={form.typed}
        onChangeText={form.setTyped}
        max={balance}
        placeholder={`0.00 ${coin}`}
        note={`${t('wallet.withdraw.spotBalance')} ${balance?.toFixed(6, 0) ?? '--'} ${coin}`}
        remark={
          <Chips
            look="green"
            options={coins.map((value) => ({ value, label: value }))}
            value={coin}
            onChange={setCoin}
          />
        }
        error={
          problem === 'overBalance'
            ? t('wallet.withdraw.amountExceedsBalance', { amount: balance?.toFixed(6, 0), coin })
            : null
        }
      />
      {problem === 'belowMinimum' && (
        <Label style={styles.minimum}>{t('wallet.fiatWithdraw.banxaMinSell', { crypto: coin })}</Label>
      )}
      <RetryUnread queries={[balances]} />
    </View>
  )
}

/**
 * Shows the rate, the fee and the sum to receive. The partner's sum is marked with ≈ and a note,
 * as its final rate may differ.
 */
function Price({ form }: { form: SellForm }) {
  const { t } = useTranslation()
  const { price, estimate, toBank, gateway } = form
  const { coin: crypto, fiat } = gateway
  /** `text` holds a figure that needs the price: shown once there is one. */
  const priced = (text: string) => {
    // The first read shows dots, so that a missing price is told apart from one that is still on
    // its way.
    if (isFirstRead(form.rate)) return '…'
    return price === undefined ? t('wallet.fiatWithdraw.na') : text
  }
  // The texts are built before it is known whether they can be shown, which is why the rate falls
  // back to 0. That zero never reaches the screen: without a price, priced returns dots or the
  // text for a missing value.
  return (
    <RateBox
      query={form.rate}
      lines={[
        {
          label: t('wallet.fiatWithdraw.exchangeRate'),
          value: priced(t('wallet.fiatWithdraw.rateLine', { crypto, rate: rateText(price ?? 0), fiat })),
        },
        {
          label: t('wallet.fiatWithdraw.feeWithPercent', { percent: form.feePercent }),
          value: priced(`−${estimate.fee} ${fiat}`),
        },
      ]}
      result={{
        label: t(
          toBank ? 'wallet.fiatWithdraw.youWillReceive' : 'wallet.fiatWithdraw.youWillReceiveEstimate',
        ),
        value: priced(`${toBank ? '' : '≈ '}${estimate.net} ${fiat}`),
      }}
      note={!toBank && t('wallet.fiatWithdraw.finalRateBanxa')}
    />
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  title: { flexShrink: 1, fontSize: 15 },
  badge: { alignSelf: 'center' },
  amount: { gap: spacing.md },
  minimum: { color: colors.gold },
  hint: { color: colors.textMuted, textAlign: 'center', lineHeight: 17 },
})
