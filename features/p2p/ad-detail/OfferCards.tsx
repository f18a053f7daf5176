/*
 * Lays out an offer that is already mapped to `AdDetail` as a column of cards: the price first,
 * then the trade details and the payment methods, then the requirements and the trader's own
 * terms. The first three are there for every ad, and a lack of payment methods is said in words.
 * The last two appear only when they have content. Nothing is fetched or kept here; what shows
 * follows from `ad` alone.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount, fmtExactPrice } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Pill, Title } from '#/core/ui/text'
import { ratioText, type AdDetail } from './adDetail'

/** The price, the terms, and what the trader asks for. */
export function OfferCards({ ad }: { ad: AdDetail }) {
  const { t } = useTranslation()
  // Two payment methods can have the same name, so the pills below carry their index in the key as
  // well.
  const { coin, fiat, country, remark, paymentMethods } = ad
  // A condition that is not asked for leaves `false` in the list: a minimum of 0 trades gives 0 >
  // 0. The filter takes those out, and the length then tells whether the section is shown. Without
  // it, three empty bullets would appear for an ad that asks nothing.
  const requirements = [
    ad.requireKyc && t('p2p.adDetail.kycVerified'),
    ad.requireRegisteredDays > 0 && t('p2p.adDetail.registeredAtLeast', { days: ad.requireRegisteredDays }),
    ad.requireMinTrades > 0 && t('p2p.adDetail.reqTrades', { n: ad.requireMinTrades }),
  ].filter((line) => line !== false)
  // Both ends are in the same currency, so it is written once, after the upper one.
  const limits = `${fmtAmount(ad.minAmount, 2)} – ${fmtAmount(ad.maxAmount, 2)} ${fiat}`
  return (
    <>
      <PriceCard ad={ad} />
      <Section title={t('p2p.adDetail.tradeDetails')}>
        <LabelValueTable
          rows={[
            {
              label: t('p2p.orderNew.availableShort'),
              value: `${fmtSpendable(ad.surplus)} ${coin}`,
            },
            { label: t('p2p.adDetail.orderLimits'), value: limits },
            {
              label: t('p2p.adDetail.paymentWindow'),
              value: t('p2p.adDetail.minutes', { count: ad.dealTime }),
            },
            ...(country ? [{ label: t('p2p.adDetail.region'), value: country }] : []),
          ]}
        />
      </Section>
      <Section title={t('p2p.adDetail.paymentMethods')}>
        {paymentMethods.length > 0 ? (
          <Row style={styles.pills}>
            {paymentMethods.map((name, index) => (
              <Pill key={`${index} ${name}`} text={name} />
            ))}
          </Row>
        ) : (
          <Label>{t('p2p.adDetail.noPaymentMethods')}</Label>
        )}
      </Section>
      {requirements.length > 0 && (
        <Section title={t('p2p.adDetail.requirements')}>
          {requirements.map((line) => (
            <Body key={line}>• {line}</Body>
          ))}
        </Section>
      )}
      {remark !== '' && (
        <Section title={t('p2p.adDetail.terms')}>
          <Body style={styles.words}>{remark}</Body>
        </Section>
      )}
    </>
  )
}

/**
 * The market line needs a floating ad and a market price other than 0. Without that price the
 * ratio goes too, as it would have nothing to refer to, but the floating pill stays. A ratio of 5
 * reads (+5%) after the price.
 */
function PriceCard({ ad }: { ad: AdDetail }) {
  const { t } = useTranslation()
  const { coin, fiat, isForBuyers, isFloating, floatRatio, marketPrice } = ad
  // This is the market's price, named after the placeholder in the translation. The ad's own price
  // is the `Big` in `ad.price`; `toFixed()` without an argument writes out all its digits, with no
  // exponent.
  const price = fmtExactPrice(marketPrice)
  return (
    <Card style={styles.card}>
      <Row style={styles.heading}>
        <Pill
          text={t(isForBuyers ? 'p2p.adDetail.buyBadge' : 'p2p.adDetail.sellBadge')}
          tone={isForBuyers ? 'up' : 'down'}
        />
        <Body style={styles.coin}>{coin}</Body>
        {isFloating && <Pill text={t('p2p.adDetail.floating')} tone="gold" />}
      </Row>
      <Num fits size={28} weight="700">
        {fmtExactPrice(ad.price.toFixed())} <Label style={styles.fiat}>{fiat}</Label>
      </Num>
      {isFloating && marketPrice !== 0 && (
        <Label>
          {t('p2p.adDetail.marketPrice', { price, fiat })}
          {floatRatio !== undefined && ` (${ratioText(floatRatio)})`}
        </Label>
      )}
    </Card>
  )
}

/**
 * The card's `gap` sets the children apart, so the lines of a list need no margins of their own.
 */
const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card style={styles.card}>
    <Title style={styles.title}>{title}</Title>
    {children}
  </Card>
)

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  heading: { gap: spacing.sm },
  coin: { fontFamily: type.sansBold, fontSize: 16 },
  fiat: { fontSize: 14, color: colors.textSecondary },
  title: { fontSize: 15 },
  pills: { flexWrap: 'wrap', gap: spacing.sm },
  words: { lineHeight: 20 },
})
