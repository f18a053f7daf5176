/*
 * Draws one item of the shop with its price, its stock, a quantity stepper and the redeem button.
 * The user's pick is held here as state, but every render fits it into the range the item allows
 * at that moment. That fitted quantity feeds the total cost, the affordability check and
 * `useRedeem`, so what is shown is also what gets ordered. The state that `useRedeem` returns then
 * decides the button's words and whether it can be pressed.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { QuantityStepper } from '#/core/inputs/QuantityStepper'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import type { ShopItem } from './shopRecords'
import { isAffordable, getQty, quantityRange } from './shopRules'
import { useRedeem } from './useRedeem'

interface ItemCardProps {
  item: ShopItem
  /** What the user has; undefined while that isn't known. */
  points: number | undefined
  shopOpen: boolean
}

export function ItemCard({ item, points, shopOpen }: ItemCardProps) {
  const { t } = useTranslation()
  // Holds the raw pick, undefined until the stepper is used. With a pick of 5 and a stock of 3,
  // `getQty` gives 3, and 5 again once the stock allows it.
  const [chosen, choose] = useState<number>()
  const soldOut = item.inventory <= 0
  const quantity = getQty(item, chosen)
  const redeem = useRedeem(item, quantity)
  const [least, most] = quantityRange(item)
  const cost = item.pointsCost * quantity
  // After an order with an unclear outcome the points may already be spent on it, so the balance
  // must not block a repeat. With 750 points and a cost of 500, the first try may have left 250.
  // The button below lifts its sold-out lock for the same reason: that order may have taken the
  // last unit.
  const affordable = redeem.mayHaveGoneThrough || isAffordable(cost, points)
  return (
    <Card style={styles.card}>
      <Row between style={styles.row}>
        <View style={styles.names}>
          <Body numberOfLines={1} style={styles.title}>
            {item.title}
          </Body>
          <Label>
            {t('earn.rewardShop.youGet')} {fmtAmount(plain(item.tokenAmount))} {item.coin}
          </Label>
        </View>
        <Pill
          tone={soldOut ? 'down' : 'plain'}
          text={
            soldOut ? t('p2p.adDetail.soldOut') : t('rewardShop.remaining', { n: fmtAmount(item.inventory) })
          }
        />
      </Row>
      <Row between style={styles.row}>
        <View style={styles.names}>
          <Label>{t('earn.rewardShop.cost')}</Label>
          <Num tone="gold" size={18} weight="700">
            {fmtAmount(item.pointsCost)}
          </Num>
        </View>
        <View style={styles.quantity}>
          <Label>{t('common.quantity')}</Label>
          <QuantityStepper
            value={quantity}
            onChange={choose}
            least={least}
            most={most}
            disabled={soldOut || redeem.busy}
          />
        </View>
      </Row>
      <Label>{t('earn.rewardShop.totalCost', { points: fmtAmount(cost) })}</Label>
      <Button
        title={affordable ? t('earn.rewardShop.redeem') : t('earn.rewardShop.notEnoughPoints')}
        label={
          redeem.busy ? t('earn.rewardShop.redeeming') : ofSubject(t('earn.rewardShop.redeem'), item.title, t)
        }
        loading={redeem.busy}
        disabled={(soldOut && !redeem.mayHaveGoneThrough) || !affordable || !shopOpen || redeem.suspended}
        onPress={redeem.review}
      />
      <ErrorBox text={redeem.problem} />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  row: { gap: spacing.md, alignItems: 'flex-start' },
  names: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontFamily: type.sansBold, fontSize: 15 },
  quantity: { alignItems: 'flex-end', gap: 4 },
})
