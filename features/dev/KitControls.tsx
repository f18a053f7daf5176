/*
 * Shows the buttons, fields and choice controls of the app side by side so that they can be tried
 * out. Several controls share one state on purpose or by economy: changing one moves the others,
 * which shows how each draws the same value. Nothing is sent; the buttons call an empty function,
 * and the code field merely starts a countdown.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { readDecimal } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Chip } from '#/core/inputs/Chip'
import { Chips } from '#/core/inputs/Chips'
import { Input } from '#/core/inputs/Input'
import { PercentSlider } from '#/core/inputs/PercentSlider'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { Stepper } from '#/core/inputs/Stepper'
import { Switch } from '#/core/inputs/Switch'
import { UnderlineTabs } from '#/core/inputs/UnderlineTabs'
import { PriceStepper } from '#/core/order-form/PriceStepper'
import { spacing } from '#/core/theme/theme'
import { Button, type ButtonVariant } from '#/core/ui/Button'
import { CopyLine } from '#/core/ui/CopyLine'
import { Row } from '#/core/ui/layout'
import { TextLink } from '#/core/ui/TextLink'
import { TradeNav } from '#/core/ui/TradeNav'
import { Section } from './Section'

/**
 * Each variant gets a row of three buttons: normal, disabled and loading. Five variants make
 * fifteen, and three small ones follow.
 */
const variants: ButtonVariant[] = ['primary', 'success', 'danger', 'outline', 'ghost']
/**
 * Feeds a segmented control, the underline tabs and both looks of the chips. The tabs add a count
 * of 3 to 'limit' alone; for the others the spread of `false` adds no field.
 */
const kinds = [
  { value: 'limit', label: 'Limit' },
  { value: 'market', label: 'Market' },
  { value: 'stop', label: 'Stop' },
]
const nothing = () => {}

export function KitControls() {
  // Drives the buy and sell control, the switch and the colour of the slider. The switch is a
  // second view of the same value: on means 'buy', off means 'sell', so turning it off also
  // selects Sell above and gives the slider the 'down' tone.
  const [side, setSide] = useState<'buy' | 'sell'>('buy')
  // Shared by all controls fed with `kinds` and by the tinted control, which knows 'limit' as
  // Above and 'market' as Below. After choosing 'stop' elsewhere, no option of the tinted control
  // matches the value.
  const [kind, setKind] = useState('limit')
  const [percent, setPercent] = useState(32)
  // Kept as text, as a field holds it, and equal to the one market price the stepper is given,
  // 67,250.5.
  const [price, setPrice] = useState('67250.5')
  // One text for three fields: the plain input with a fixed error, the amount field with a maximum
  // of 1204.5, and the stepper in BTC. Typing in one fills all three.
  const [amount, setAmount] = useState('')
  // Shared by the e-mail input and the search field, so clearing the search empties both.
  const [note, setNote] = useState('')
  const [code, setCode] = useState('')
  // While seconds remain, the send button is disabled and shows them, for example '42s'. At 0 it
  // reads 'Send code' again.
  const wait = useCountdown()
  return (
    <>
      <Section name="Buttons">
        {variants.map((variant) => (
          <Row key={variant} style={styles.row}>
            <Button variant={variant} title={variant} onPress={nothing} style={styles.fill} />
            <Button variant={variant} title="Off" disabled onPress={nothing} style={styles.fill} />
            <Button variant={variant} title="Busy" loading onPress={nothing} style={styles.fill} />
          </Row>
        ))}
        <Row style={styles.row}>
          <Button size="sm" title="Small" onPress={nothing} />
          <Button size="sm" variant="outline" title="Small" onPress={nothing} />
          <Button size="sm" variant="danger" title="Small" disabled onPress={nothing} />
        </Row>
      </Section>
      <Section name="Fields">
        <Input placeholder="E-mail" value={note} onChangeText={setNote} />
        <Input
          placeholder="Amount"
          keyboardType="decimal-pad"
          value={amount}
          onChangeText={setAmount}
          error="More than you have"
        />
        <AmountField
          label="Amount"
          unit="USDT"
          value={amount}
          onChangeText={setAmount}
          max={readDecimal('1204.5')}
          note="Available: 1,204.50"
        />
        <SentCodeField
          label="E-mail code"
          code={code}
          onCode={setCode}
          send={{
            title: wait.seconds > 0 ? `${wait.seconds}s` : 'Send code',
            disabled: wait.seconds > 0,
            onPress: () => wait.start(RESEND_WAIT),
          }}
        />
        <CopyLine name="Copy address" text="bc1qxy2kgdygjrsqtzq2n0yrf2493p83kkfjhx0wlh" />
        <TextLink size="md" lead="Nothing arrived?" title="Send it again" onPress={nothing} />
        <SearchInput compact clears placeholder="Search" value={note} onChangeText={setNote} />
      </Section>
      <Section name="Choices">
        <Segmented
          options={[
            { value: 'buy', label: 'Buy' },
            { value: 'sell', label: 'Sell' },
          ]}
          value={side}
          onChange={setSide}
          toneFor={(value) => (value === 'buy' ? 'up' : 'down')}
        />
        <Segmented compact options={kinds} value={kind} onChange={setKind} />
        <Segmented
          tinted
          options={[
            { value: 'limit', label: 'Above' },
            { value: 'market', label: 'Below' },
          ]}
          value={kind}
          onChange={setKind}
          toneFor={(value) => (value === 'market' ? 'down' : 'up')}
        />
        <UnderlineTabs
          tabs={kinds.map((one) => ({ ...one, ...(one.value === 'limit' && { count: 3 }) }))}
          value={kind}
          onChange={setKind}
        />
        <Chips options={kinds} value={kind} onChange={setKind} />
        <Chips look="strong" options={kinds} value={kind} onChange={setKind} />
        <Chip active label="BTC" onPress={nothing} />
        <Switch label="Buy" on={side === 'buy'} onChange={(on) => setSide(on ? 'buy' : 'sell')} />
        <View style={styles.slider}>
          <PercentSlider value={percent} onChange={setPercent} tone={side === 'buy' ? 'up' : 'down'} />
        </View>
        <Row style={styles.row}>
          <View style={styles.fill}>
            <PriceStepper
              label="Price"
              value={price}
              onChangeText={setPrice}
              marketPrices={() => [67_250.5]}
              suffix="USDT"
            />
          </View>
          <View style={styles.fill}>
            <Stepper value={amount} onChangeText={setAmount} placeholder="Amount" suffix="BTC" />
          </View>
        </Row>
        <TradeNav active="spot" topInset={false} />
      </Section>
    </>
  )
}

/**
 * `fill` gives the buttons or steppers in a row equal widths; the slider has its own padding at
 * the sides.
 */
const styles = StyleSheet.create({
  row: { gap: spacing.sm },
  fill: { flex: 1 },
  slider: { paddingHorizontal: spacing.sm },
})
