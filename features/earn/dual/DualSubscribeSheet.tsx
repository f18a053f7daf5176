/*
 * Draws the sheet for subscribing to one product: its terms, the amount, the figures that follow
 * from it and the agreement. It keeps no state of its own; the typed text, the tick and the open
 * flag live in the form that is passed down, and edits go back through its setters. The figures
 * join that amount with the polled price. Confirming calls the form's `submit`, which does the
 * real checks of the amount.
 */
import { router } from 'expo-router'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { TickBox } from '#/core/inputs/TickBox'
import { Overlay } from '#/core/overlays/Overlay'
import { Shade } from '#/core/overlays/Shade'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, radius, spacing } from '#/core/theme/theme'
import { LabelValueTable, type LabelValueRow } from '#/core/ui/LabelValueTable'
import { Row } from '#/core/ui/layout'
import { taggedRuns } from '#/core/ui/renderTagged'
import { Label, Num, Span, Text, Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { CoinPair } from './DualParts'
import { useDualPrice } from './dualQueries'
import type { DualProduct } from './dualRecords'
import { distance, estimatedYield, settledNow, strikeUnit } from './dualRules'
import type { DualForm } from './useDualSubscribe'

/**
 * Visibility must come from `isOpen`: `product` is undefined only until a first one is opened, and
 * stays set after closing.
 */
export function DualSubscribeSheet({ form }: { form: DualForm }) {
  const { product, isOpen, close } = form
  const { top, bottom } = useInsets()
  // The centring view lies over the shade and fills the screen. With `box-none` it takes no
  // touches itself, so a press beside the card reaches the shade and closes the sheet.
  return (
    <Overlay visible={isOpen} onRequestClose={close} label={product?.name}>
      <Shade deep onPress={close} />
      <View
        pointerEvents="box-none"
        style={[styles.centre, { paddingTop: top + spacing.lg, paddingBottom: bottom + spacing.lg }]}
      >
        {product && <Subscription product={product} form={form} />}
      </View>
    </Overlay>
  )
}

interface SubscriptionProps {
  product: DualProduct
  form: DualForm
}

function Subscription({ product, form }: SubscriptionProps) {
  const { t } = useTranslation()
  const { name, investCoin, altCoin, apy, tenorDays } = product
  const available = `${fmtSpendable(form.available)} ${investCoin}`
  // The button asks only for a tick and an amount above 0. With a minimum of 10, a typed 5 can
  // still be sent off; `submit` then refuses it with a message. `apy` is a fraction, so 0.12 is
  // multiplied to read 12%. `handled` lets a tap on a button work while the keyboard is up, where
  // it would otherwise only close the keyboard.
  return (
    <View style={styles.card}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <Row style={styles.head}>
          <CoinPair investCoin={investCoin} altCoin={altCoin} size={32} />
          <View style={styles.names}>
            <Title numberOfLines={2}>{name || investCoin}</Title>
            <Label style={styles.terms}>
              {`${fmtAmount(apy * 100)}% ${t('dual.apy')} · ${t('dual.tenorDays', { days: tenorDays })}`}
            </Label>
          </View>
        </Row>
        <Form
          of={{ busy: form.busy, problem: form.problem }}
          button={t('dual.confirm')}
          disabled={!form.agreed || form.amount <= 0}
          onSubmit={form.submit}
          onCancel={form.close}
        >
          <AmountField
            label={t('dual.amount')}
            note={`${t('dual.available')}: ${available}`}
            value={form.typed}
            onChangeText={form.setTyped}
            max={form.available}
          />
          <View style={styles.figures}>
            <Figures product={product} amount={form.amount} />
          </View>
          <Label style={styles.note}>{t('dual.honestNote', { invest: investCoin, alt: altCoin })}</Label>
          <Agreement form={form} />
        </Form>
      </ScrollView>
    </View>
  )
}

/**
 * Reads the price in a component of its own, so that a new price renders this table and not the
 * amount field above it.
 */
function Figures({ product, amount }: { product: DualProduct; amount: number }) {
  const { t } = useTranslation()
  // Undefined when the product has no price or the polled ones are too old. The distance and the
  // payout row then disappear, and the price row says that it is unavailable.
  const price = useDualPrice(product)
  const { investCoin, altCoin, sellsHigh, minAmount, maxAmountPerUser, strike } = product
  const away = distance(product, price)
  // Selling 2 BTC high at a target of 50,000: a price of 60,000 gives 100,000 of the other coin, a
  // price of 40,000 gives the 2 BTC back.
  const payout = settledNow(product, amount, price)
  const most = maxAmountPerUser === undefined ? '∞' : fmtAmount(maxAmountPerUser)
  // The payout entry is undefined without a price or a target, and the filter below takes it out.
  // While the amount is 0 that row names only the coin, which already depends on the price.
  const rows: (LabelValueRow | undefined)[] = [
    { label: t('dual.youInvest'), value: `${fmtAmount(amount)} ${investCoin}` },
    {
      label: t('dual.estYield'),
      value: `+${fmtAmount(estimatedYield(product, amount))} ${investCoin}`,
      tone: 'up',
    },
    {
      label: `${t('dual.minAmount')} / ${t('dual.max')}`,
      value: bothInReadingOrder(fmtAmount(minAmount), `${most} ${investCoin}`),
    },
    { label: t('dual.strike'), value: `${fmtAmount(strike)} ${strikeUnit(product)}` },
    {
      label: t('dual.currentPriceOf', { coin: sellsHigh ? investCoin : altCoin }),
      value:
        price === undefined ? (
          t('dual.priceUnavailable')
        ) : (
          <>
            {`${fmtAmount(price)} USDT`}
            {away && <Num size={13} tone={away.isAbove ? 'up' : 'down'}>{`  ${away.percent}`}</Num>}
          </>
        ),
    },
    payout && {
      label: t('dual.ifSettledNow'),
      value: amount > 0 ? `${fmtAmount(payout.amount)} ${payout.coin}` : payout.coin,
    },
  ]
  return <LabelValueTable rows={rows.filter((row) => row !== undefined)} />
}

/**
 * From the tags in the translated sentence to the keys of the pages. Text under a tag that isn't
 * listed here is drawn without a link.
 */
const documents: Record<string, string> = { terms: 'terms', risk: 'risk-disclosure' }

/** The documents open from within the sentence; a press anywhere else ticks the box. */
function Agreement({ form }: { form: DualForm }) {
  const { t } = useTranslation()
  // The links are cut out of the translation by their tags, so each language can put them where
  // its word order needs them.
  const runs = taggedRuns(t('dual.agreeTerms'))
  const flip = () => form.setAgreed(!form.agreed)
  // Closing comes first: a push leaves this screen mounted, and the sheet would still be open on
  // return. Opening a product again starts with an empty amount and no tick.
  function open(key: string, title: string) {
    form.close()
    router.push({ pathname: '/cms/[key]', params: { key, title } })
  }
  // The box has no text of its own, so its label is the whole sentence without tags. The slop of
  // 12 on each side makes the box of 24 a target of 48.
  return (
    <Row style={styles.agreement}>
      <Pressable
        role="checkbox"
        aria-checked={form.agreed}
        aria-label={runs.map(({ text }) => text).join('')}
        hitSlop={12}
        onPress={flip}
        style={styles.tick}
      >
        <TickBox ticked={form.agreed} />
      </Pressable>
      <Text suppressHighlighting onPress={flip} style={styles.sentence}>
        {runs.map(({ text, tag }, index) => {
          const document = tag === undefined ? undefined : documents[tag]
          // Only the spans need a key, as plain strings in an array don't. The index will do,
          // because the runs keep their order within a sentence.
          return document === undefined ? (
            text
          ) : (
            <Span key={index} role="link" onPress={() => open(document, text)} style={styles.link}>
              {text}
            </Span>
          )
        })}
      </Text>
    </Row>
  )
}

/**
 * The card's `maxHeight` counts within the padded area of `centre`, so long content scrolls inside
 * the card and doesn't run under the system bars.
 */
const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: spacing.lg },
  card: {
    width: '100%',
    maxWidth: 440,
    maxHeight: '100%',
    backgroundColor: colors.card,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: colors.border,
  },
  content: { gap: spacing.md, padding: spacing.lg },
  head: { gap: spacing.md },
  names: { flex: 1, gap: 2 },
  terms: { color: colors.green },
  figures: {
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  note: { lineHeight: 17 },
  agreement: { alignItems: 'flex-start', gap: spacing.md },
  tick: { minWidth: 24, minHeight: 24, paddingTop: 2 },
  sentence: { flex: 1, color: colors.textSecondary, fontSize: 13, lineHeight: 20 },
  link: { color: colors.green, fontWeight: '700', textDecorationLine: 'underline' },
})
