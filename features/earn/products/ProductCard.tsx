/*
 * Draws one earn product as a card, from its rate and terms to the button or form that subscribes
 * to it. Two kinds of product take different paths: a contract has a fixed rent and daily yield
 * and goes from its button straight to the question, while a stake first opens the card, where
 * `StakeForm` replaces `Offer` and takes an amount. The card holds no state of its own: which card
 * is open, what is typed and whether something is being sent come from the `form` that the whole
 * list shares.
 */
import Big from 'big.js'
import { StyleSheet, View } from 'react-native'
import { TransferLink } from '#/core/balances/TransferLink'
import { fmtSpendable, plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { LabelValueTable, type LabelValueRow } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { ProgressBar } from '#/core/ui/ProgressBar'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { isContract, isFlexible, isMining, yearlyRate, type EarnProduct } from '#/features/earn/earnRecords'
import { capacityOf, estimateText, limitsText, payCoinOf, rateBadge, termText } from './productRules'
import type { SubscribeForm } from './useSubscribe'

interface ProductCardProps {
  product: EarnProduct
  /** The best rate of its list. */
  best: number
  /** What the earn wallet holds of its coin, once that is known. */
  held: Big | undefined
  form: SubscribeForm
}

export function ProductCard({ product, best, held, form }: ProductCardProps) {
  const { t } = useTranslation()
  const isOpen = form.openId === product.id
  // A miner is bought without opening its card.
  const isPayable = isOpen || (isContract(product) && !capacityOf(product)?.soldOut)
  // A closed stake and a sold-out contract show the balance without the transfer link, as neither
  // can be paid for from here.
  return (
    <Card style={[styles.card, isOpen && styles.open]}>
      <Head product={product} best={best} />
      <View style={styles.details}>
        <Details product={product} />
      </View>
      <Capacity product={product} />
      {held !== undefined && (
        <Row between>
          <Label style={styles.heldName}>{t('earn.yourBalance')}</Label>
          <Row style={styles.held}>
            <Num size={13}>{`${fmtSpendable(held, 6)} ${product.coin}`}</Num>
            {/* Coins that were bought or paid in lie in another wallet, where nobody can stake them. */}
            {isPayable && <TransferLink to="earn" coin={product.coin} />}
          </Row>
        </Row>
      )}
      {isOpen ? (
        <StakeForm product={product} held={held} form={form} />
      ) : (
        <Offer product={product} form={form} />
      )}
    </Card>
  )
}

/**
 * The tag for the kind of term tests for a contract first, so neither a term nor the mining tag
 * appears beside it.
 */
function Head({ product, best }: { product: EarnProduct; best: number }) {
  const { t } = useTranslation()
  const { coin, name, remark, days } = product
  // Ties at the top all get `best`, which goes before `high`: with a best yearly rate of 20, a
  // rate of 20 is `best`, 16 is `high` and 12 gets nothing. A contract has no badge.
  const badge = rateBadge(product, best)
  return (
    <>
      <Row style={styles.head}>
        <CoinLogo coin={coin} size={40} />
        <View style={styles.names}>
          <Body style={styles.coin}>{coin}</Body>
          <Label numberOfLines={1}>{name}</Label>
        </View>
        <Rate product={product} />
      </Row>
      {remark !== '' && <Label numberOfLines={2}>{remark}</Label>}
      <Row style={styles.tags}>
        {isContract(product) ? (
          <Pill tone="gold" text={t('earn.page.contractTag')} />
        ) : isFlexible(product) ? (
          <Pill text={t('earn.page.flexible')} />
        ) : (
          <Pill tone="gold" text={t('earn.daysShort', { days })} />
        )}
        {isMining(product) && !isContract(product) && <Pill tone="gold" text={t('earn.page.planMining')} />}
        {badge === 'best' && <Pill tone="up" text={t('earn.bestRate')} />}
        {badge === 'high' && <Pill tone="gold" text={t('earn.highYield')} />}
      </Row>
    </>
  )
}

/**
 * Writes the rate in the product's own period. A daily one adds its yearly equivalent, which is
 * what badges and sorting compare.
 */
function Rate({ product }: { product: EarnProduct }) {
  const { t } = useTranslation()
  const { apy, rateMax, period, fixedDailyYield } = product
  const perDay = t('earn.perDayUpper')
  // A contract shows coins per day instead of a percentage, in the reward coin or, without one, in
  // its own.
  if (isContract(product))
    return (
      <View style={styles.rate}>
        <Num tone="up" size={17}>
          {fmtAmount(fixedDailyYield)}
        </Num>
        <Label style={styles.basis}>{`${payCoinOf(product)} ${perDay}`}</Label>
      </View>
    )
  // A positive `rateMax` is the upper end of a range: `apy` 5 and `rateMax` 8 read as 5 to 8 with
  // one percent sign at the end. Zero leaves `apy` alone.
  const upTo = rateMax > 0 ? `–${fmtAmount(rateMax, 2)}` : ''
  return (
    <View style={styles.rate}>
      <Num size={20} style={styles.accent}>{`${fmtAmount(apy, 2)}${upTo}%`}</Num>
      <Label style={styles.basis}>{period === 'daily' ? perDay : t('bots.monitor.apr')}</Label>
      {period === 'daily' && (
        <Label style={styles.basis}>{t('earn.approxApr', { x: fmtAmount(yearlyRate(product), 0) })}</Label>
      )}
    </View>
  )
}

function Details({ product }: { product: EarnProduct }) {
  const { t } = useTranslation()
  const { coin, days, rentAmount, fixedDailyYield, penalty, principalReturnable, rewardCoin } = product
  // Contracts return early with rows of their own: the rent is in the product's coin, the yield in
  // the one it pays out. The total is the daily yield times the term, so 0.5 a day over 30 days
  // gives 15.
  if (isContract(product)) {
    const pays = (amount: number) => `${fmtAmount(amount)} ${payCoinOf(product)}`
    return (
      <LabelValueTable
        rows={[
          { label: t('earn.page.rent'), value: `${fmtAmount(rentAmount)} ${coin}` },
          { label: t('earn.rentNote'), value: t('earn.nonRefundable'), tone: 'gold' },
          {
            label: t('earn.page.contractYield'),
            value: `${pays(fixedDailyYield)}${t('earn.perDaySuffix')}`,
            tone: 'up',
          },
          { label: t('earn.page.duration'), value: termText(days, t) },
          { label: t('earn.page.totalYield'), value: pays(fixedDailyYield * days), tone: 'up' },
          { label: t('earn.page.creditedHow'), value: t('earn.page.autoCredited'), tone: 'up' },
        ]}
      />
    )
  }
  // Rows that do not apply are `false` and get dropped at the end. The estimate is for 1000 coins:
  // at 10% a year and 30 days it is 1000 × 10 / 100 × 30 / 365, about 8.22; at 0.5% a day it is 5
  // × 30 = 150. With `days` at 0 there is no term to leave early, hence no row for it.
  const rows: (LabelValueRow | false)[] = [
    { label: t('earn.lockTerm'), value: termText(days, t) },
    { label: t('earn.limits'), value: limitsText(product, t) },
    { label: t('earn.est1000', { coin }), value: estimateText(product, t), tone: 'up' },
    principalReturnable
      ? { label: t('markets.margin.principal'), value: t('earn.page.principalReturnable'), tone: 'up' }
      : { label: t('markets.margin.principal'), value: t('earn.page.principalNotReturnable'), tone: 'gold' },
    rewardCoin !== '' && { label: t('earn.page.rewardPaidIn'), value: rewardCoin, tone: 'up' },
    days !== 0 &&
      (penalty > 0
        ? { label: t('earn.earlyExit'), value: `−${fmtAmount(penalty, 2)}%`, tone: 'down' }
        : { label: t('earn.earlyExit'), value: t('earn.noPenalty') }),
  ]
  return <LabelValueTable rows={rows.filter((row) => row !== false)} />
}

function Capacity({ product }: { product: EarnProduct }) {
  const { t } = useTranslation()
  // Undefined when `totalCapacity` is 0 or less, which means no limit, so no bar is drawn. A sold
  // amount at or above the total counts as sold out.
  const capacity = capacityOf(product)
  if (!capacity) return null
  const { soldAmount, totalCapacity, coin } = product
  return (
    <View style={styles.capacity}>
      <Row between>
        <Label style={capacity.soldOut && styles.soldOut}>
          {t(capacity.soldOut ? 'p2p.adDetail.soldOut' : 'earn.page.capacityRemaining')}
        </Label>
        <Num size={12} tone="muted">
          {bothInReadingOrder(fmtAmount(soldAmount, 0), `${fmtAmount(totalCapacity, 0)} ${coin}`)}
        </Num>
      </Row>
      <ProgressBar percent={capacity.percent} full={capacity.soldOut} />
    </View>
  )
}

interface StakeProps {
  product: EarnProduct
  form: SubscribeForm
}

function Offer({ product, form }: StakeProps) {
  const { t } = useTranslation()
  // Without a limit there is no capacity object, and the comparison turns that into `false`, so
  // the button stays enabled.
  const soldOut = capacityOf(product)?.soldOut === true
  const contract = isContract(product)
  const title = contract
    ? t('earn.page.buyContract')
    : t(isMining(product) ? 'earn.mine' : 'markets.gold.stake')
  // Only a contract is sent from this button, so only there does `busy` show as loading; a stake
  // is sent from its opened form. The label adds the product's name because many cards carry the
  // same title.
  return (
    <Button
      size="sm"
      title={soldOut ? t('p2p.adDetail.soldOut') : title}
      label={`${soldOut ? t('p2p.adDetail.soldOut') : title}: ${product.name}`}
      disabled={soldOut}
      loading={contract && form.busy}
      onPress={() => (contract ? form.reviewContract(product) : form.open(product.id))}
    />
  )
}

function StakeForm({ product, held, form }: StakeProps & Pick<ProductCardProps, 'held'>) {
  const { t } = useTranslation()
  const { coin, min } = product
  // Submitting sends nothing yet: `reviewStake` checks the amount and then asks. Cancelling goes
  // through `open`, which also drops what was typed. `held` only serves the field as its maximum
  // and is undefined until the balances are known.
  return (
    <Form
      of={form}
      button={t('earn.page.confirm')}
      onSubmit={() => form.reviewStake(product)}
      onCancel={() => form.open(undefined)}
    >
      <Divider />
      <AmountField
        label={t('earn.page.amountLabel', { coin })}
        placeholder={min > 0 ? plain(min) : '0.00'}
        value={form.typed}
        onChangeText={form.setTyped}
        max={held}
      />
    </Form>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  open: { borderWidth: 1, borderColor: colors.brand },
  head: { gap: spacing.md, alignItems: 'flex-start' },
  names: { flex: 1, gap: 2 },
  coin: { fontFamily: type.sansBold, fontSize: 16 },
  tags: { flexWrap: 'wrap', gap: 6 },
  rate: { alignItems: 'flex-end', gap: 1 },
  accent: { color: colors.gold },
  basis: { fontSize: 11 },
  details: {
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  capacity: { gap: 6 },
  soldOut: { color: colors.red },
  heldName: { flexShrink: 1 },
  held: { gap: spacing.md },
})
