/*
 * Lays out the form for taking up an ad: its figures, the amount, the payment account, the
 * advertiser's remark and the terms. What the user types, picks and ticks is kept in
 * `useNewOrder`; the cards get that one object, show its values and hand changes back to it. The
 * same form serves buying and selling, and `isForBuyers` decides the wording, the colours and
 * which side of the trade the computed sum stands for.
 */
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { Segmented } from '#/core/inputs/Segmented'
import { Agreement } from '#/core/inputs/TickBox'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import type { OrderAd } from './newOrderRules'
import { PayChoices } from './PayChoices'
import { useNewOrder, type NewOrder } from './useNewOrder'

interface NewOrderFormProps {
  /**
   * Settles the button's colour and the remark, and starts the form state. The figures on the card
   * come from `form.ad` instead.
   */
  ad: OrderAd
  /** Takes the place of the ad's figures once the ad is gone. */
  notFound: ReactNode
}

export function NewOrderForm({ ad, notFound }: NewOrderFormProps) {
  const { t } = useTranslation()
  const form = useNewOrder(ad)
  // A `notFound` of false leaves the ad's figures in place. Either way the form below stays
  // mounted, with what the user has entered.
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
      {notFound || <AdCard ad={form.ad} />}
      <Form
        of={form}
        button={form.title}
        variant={ad.isForBuyers ? 'primary' : 'danger'}
        disabled={!form.canSubmit}
        onSubmit={form.submit}
      >
        <AmountCard form={form} />
        <PayChoices form={form} />
        {ad.remark !== '' && (
          <Card style={styles.card}>
            <Title style={styles.title}>{t('p2p.orderNew.remarks')}</Title>
            <Body style={styles.words}>{ad.remark}</Body>
          </Card>
        )}
        <TermsCard form={form} />
      </Form>
    </ScrollView>
  )
}

function AdCard({ ad }: { ad: OrderAd }) {
  const { t } = useTranslation()
  // An empty `merchantName` falls back to a general word for a trader. `dealTime` is in minutes,
  // and 15 where the ad gave none.
  const { coin, fiat, merchantName, minAmount, maxAmount, surplus, dealTime } = ad
  // For fiat sums, with two decimals. The surplus is in the coin and is formatted apart, with six.
  const sum = (amount: OrderAd['surplus']) => fmtAmount(amount.toFixed(), 2)
  return (
    <Card style={styles.card}>
      <Row between style={styles.head}>
        <Body numberOfLines={2} style={styles.merchant}>
          {merchantName || t('p2p.orderNew.defaultTrader')}
        </Body>
        <Num size={17} weight="700">
          {fmtExactPrice(ad.price.toFixed())}{' '}
          <Label>
            {fiat}/{coin}
          </Label>
        </Num>
      </Row>
      <LabelValueTable
        rows={[
          { label: t('p2p.orderNew.limits'), value: `${sum(minAmount)} – ${sum(maxAmount)} ${fiat}` },
          { label: t('p2p.orderNew.availableShort'), value: `${fmtSpendable(surplus, 6)} ${coin}` },
          {
            label: t('p2p.orderNew.timeLimit'),
            value: t('p2p.orderNew.minutesShort', { minutes: dealTime }),
          },
        ]}
      />
    </Card>
  )
}

function AmountCard({ form }: { form: NewOrder }) {
  const { t } = useTranslation()
  const { ad, unit, sums } = form
  const { coin, fiat, isForBuyers } = ad
  const inFiat = unit === 'fiat'
  // The currency that is typed in. The result further down is in the other one.
  const own = inFiat ? fiat : coin
  const heading = t(isForBuyers ? 'p2p.orderNew.iWantToBuy' : 'p2p.orderNew.iWantToSell')
  const gives = isForBuyers ? t('p2p.orderNew.youWillPay') : t('p2p.sheet.youSell')
  // True if the computed sum is what the user hands over. A buyer who types coins sees the fiat to
  // pay, and a seller who types fiat sees the coins to sell. In the other two cases the sum is
  // what the user receives: coins for a buyer who types fiat, fiat for a seller who types coins.
  const isGiven = isForBuyers !== inFiat
  // The result comes from `sums`, so it follows the same rounding as the checks on the amount. At
  // a price of 1.25, typing 100 in fiat shows 80 of the coin, and typing 80 of the coin shows 100
  // in fiat. Eight decimals are kept for the coin, as many as an order can have, and two for fiat.
  return (
    <Card style={styles.card}>
      <Title style={[styles.title, { color: isForBuyers ? colors.green : colors.red }]}>{heading}</Title>
      <Segmented
        compact
        value={unit}
        onChange={form.setUnit}
        options={[
          { value: 'fiat', label: fiat },
          { value: 'crypto', label: coin },
        ]}
      />
      <AmountField
        label={t(inFiat ? 'common.sum' : 'common.amount')}
        placeholder={t('p2p.orderNew.enterAmountIn', { unit: own })}
        unit={own}
        value={form.typed}
        onChangeText={form.type}
        error={form.amountError}
      />
      <Row between style={styles.head}>
        <Label>{isGiven ? gives : t('p2p.orderNew.youWillReceive')}</Label>
        <Num size={16} weight="700">
          {inFiat
            ? `${fmtAmount(sums.quantity.toFixed(8))} ${coin}`
            : `${fmtAmount(sums.total.toFixed(2), 2)} ${fiat}`}
        </Num>
      </Row>
    </Card>
  )
}

/**
 * The tick belongs to the form state, so this card can be drawn anew without losing it.
 */
function TermsCard({ form: { agreed, setAgreed } }: { form: NewOrder }) {
  const { t } = useTranslation()
  // Also sent along as a route parameter with the key of the terms.
  const title = t('content.legal.p2pTermsTitle')
  return (
    <Card style={styles.card}>
      <Agreement text={t('p2p.orderNew.termsAgree')} agreed={agreed} onChange={setAgreed} />
      <TextLink
        title={t('p2p.orderNew.readFullTerms')}
        onPress={() => router.push({ pathname: '/cms/[key]', params: { key: 'p2p_terms', title } })}
      />
    </Card>
  )
}

/**
 * `flexShrink` lets a long merchant name give way and wrap to its two lines beside the price.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  merchant: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 15 },
  title: { fontSize: 15 },
  words: { lineHeight: 20 },
})
