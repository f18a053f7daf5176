/*
 * Shows one dual order with what was put in, what it yields and, once known, what was paid out.
 * Amounts and status come from the order itself, while name, direction, yield rate, strike and
 * settlement date come from the product, which the caller looks up. The card must therefore work
 * without a product: it then falls back to the coin as its name and leaves the product's figures
 * out.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { phoneDate } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import { DualFigure } from './DualParts'
import type { DualOrder, DualProduct } from './dualRecords'

interface DualOrderCardProps {
  order: DualOrder
  /** Undefined when the list of products doesn't have it. */
  product: DualProduct | undefined
}

export function DualOrderCard({ order, product }: DualOrderCardProps) {
  const { t } = useTranslation()
  const { investCoin, amount, yieldAmount, status, payoutCoin, payoutAmount } = order
  // The status is put in lower case to form its text key, and the raw status goes along as second
  // argument. The product's apy is a fraction, so 0.125 is shown as 12.5%. The settlement date
  // needs both a product and a date in it, and the payout appears only once payoutCoin is filled,
  // so an order without one doesn't show a payout of zero.
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <CoinLogo coin={investCoin} size={32} />
        <View style={styles.names}>
          <Body numberOfLines={1} style={styles.name}>
            {product?.name || investCoin}
          </Body>
          {product && (
            <Label>
              {`${product.investCoin}/${product.altCoin} · ${t(product.sellsHigh ? 'dual.sellHigh' : 'dual.buyLow')}`}
            </Label>
          )}
        </View>
        <Pill text={t(`dual.status_${status.toLowerCase()}`, status)} />
      </Row>
      <Row style={styles.figures}>
        <DualFigure label={t('dual.orderAmount')} value={`${fmtAmount(amount)} ${investCoin}`} />
        <DualFigure
          label={t('dual.orderYield')}
          value={`+${fmtAmount(yieldAmount)} ${investCoin}`}
          tone="up"
        />
        {product && (
          <>
            <DualFigure label={t('dual.apy')} value={`${fmtAmount(product.apy * 100)}%`} tone="up" />
            <DualFigure label={t('dual.strike')} value={fmtAmount(product.strike)} />
          </>
        )}
        {product?.settlesAt !== undefined && (
          <DualFigure label={t('dual.settleDate')} value={phoneDate(product.settlesAt)} />
        )}
        {payoutCoin !== '' && (
          <DualFigure label={t('dual.orderPayout')} value={`${fmtAmount(payoutAmount)} ${payoutCoin}`} />
        )}
      </Row>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.md },
  names: { flex: 1, gap: 2 },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  figures: { flexWrap: 'wrap', alignItems: 'flex-start', gap: spacing.md },
})
