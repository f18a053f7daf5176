/*
 * Shows the parts of an order form and the cards for figures and steps, filled with fixed example
 * texts. Side and order type are the only state here, and each belongs to one control. The prices
 * and balances are plain strings, so switching side or type changes no figure.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { FormFigure } from '#/core/order-form/FormFigure'
import { MarketPriceBox } from '#/core/order-form/MarketPriceBox'
import { OrderTypeMenu } from '#/core/order-form/OrderTypeMenu'
import { SideSwitch, type OrderSide } from '#/core/order-form/SideSwitch'
import { spacing } from '#/core/theme/theme'
import { Cell, Cells } from '#/core/ui/Cells'
import { FoldOut } from '#/core/ui/FoldOut'
import { Card } from '#/core/ui/layout'
import { FigureRow, StackedFigure } from '#/core/ui/StackedFigure'
import { Steps } from '#/core/ui/Steps'
import { Section } from './Section'

/**
 * The extra `text` explains each type in the menu. The values must contain the starting type
 * 'limit', or the menu would begin with a choice it does not offer.
 */
const types = [
  { value: 'limit', label: 'Limit', text: 'Waits for your price.' },
  { value: 'market', label: 'Market', text: 'Takes the best price there is.' },
]

/**
 * The same kinds of figures appear twice, as stacked figures and as cells, to compare both
 * layouts. The last of each row is marked as the end, and the profit has the 'up' tone.
 */
export function KitParts() {
  const [side, setSide] = useState<OrderSide>('buy')
  const [type, setType] = useState('limit')
  return (
    <>
      <Section name="Order form">
        <View style={styles.form}>
          <SideSwitch side={side} onChange={setSide} />
          <OrderTypeMenu options={types} value={type} onChange={setType} />
          <MarketPriceBox label="Market price" price="67,250.50 USDT" />
          <FormFigure label="Available" value="12,230.55 USDT" />
          <FormFigure info label="Liquidation" value="61,004.10" onExplain={() => {}} />
        </View>
      </Section>
      <Section name="Figures, questions, steps">
        <Card>
          <FigureRow>
            <StackedFigure label="Size" value="0.25 BTC" />
            <StackedFigure label="Entry" value="67,250.5" />
            <StackedFigure atEnd label="Profit" value="+84.12" tone="up" />
          </FigureRow>
        </Card>
        <Card>
          <Cells>
            <Cell label="Price">67,250.5</Cell>
            <Cell label="Budget" unit="USDT" note="of 5,000">
              1,250
            </Cell>
            <Cell end label="Profit" tone="up">
              +84.12
            </Cell>
          </Cells>
        </Card>
        <Card>
          <FoldOut title="How does it work?">
            <Steps
              steps={[
                { title: 'Choose', text: 'A coin that you hold.' },
                { title: 'Confirm', text: 'The price stands for ten seconds.' },
              ]}
            />
          </FoldOut>
        </Card>
      </Section>
    </>
  )
}

/**
 * The narrow width puts the form parts under the pressure of a slim column, where long labels and
 * values show whether they fit.
 */
const styles = StyleSheet.create({ form: { width: 220, gap: spacing.sm } })
