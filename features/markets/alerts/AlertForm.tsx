/*
 * Lays out the form for a new price alert: pair, market, direction, target, note and whether it
 * repeats. The values and the creation itself belong to the `useAlertForm` hook; the controls here
 * show `form` and hand each edit to `change`. The only state of its own is whether the pair picker
 * is open. Data thus runs in a circle from the hook to the fields and back, until the button calls
 * `create`. A second button below the card leads to the existing alerts.
 */
import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { AmountField } from '#/core/inputs/AmountField'
import { TextField } from '#/core/inputs/fields'
import { Input } from '#/core/inputs/Input'
import { Segmented } from '#/core/inputs/Segmented'
import { Switch } from '#/core/inputs/Switch'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { Body, Label, Text, Title } from '#/core/ui/text'
import { PairPickerModal } from '#/market-data/PairPickerModal'
import { AlertPairRows } from './AlertPairRows'
import { useAlertForm } from './useAlertForm'

/**
 * `count` only goes into the title of the lower button, such as "(3)" after its text, and `onList`
 * is called when that button is pressed. The form itself depends on neither of them.
 */
export function AlertForm({ count, onList }: { count: number; onList: () => void }) {
  const { t } = useTranslation()
  // Each control passes `change` just the field it edits, such as `{ market }` or `{ repeat }`, so
  // the hook has to keep the other fields as they are. An empty `form.symbol` means that no pair
  // is chosen: the selector then shows its placeholder in a muted colour and reads it out in its
  // label. `creating` puts the button in its loading state.
  const { form, change, creating, create } = useAlertForm()
  // Set by a press on the selector and cleared only in the picker's `onClose`. Choosing a symbol
  // stores it in the form but doesn't hide the picker here, so the picker has to call `onClose`
  // after a choice as well.
  const [picking, setPicking] = useState(false)
  // `form.mode` decides which target field is drawn: a price, or a percentage whose label says up
  // for "ABOVE" and down for "BELOW". Changing the mode sends only `{ mode }`, so this component
  // doesn't empty the field that disappears. Taps are "handled" so that a button reacts to the
  // first touch while the keyboard is open, instead of that touch merely closing the keyboard. The
  // picker stands beside the scroll view, not in it, as it doesn't belong to the scrolled content.
  return (
    <>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Card style={styles.card}>
          <Title>{t('priceAlerts.newAlert')}</Title>
          <Labelled label={t('common.symbol')}>
            <Pressable
              role="button"
              aria-label={`${t('common.symbol')}: ${form.symbol || t('priceAlerts.selectPairPlaceholder')}`}
              onPress={() => setPicking(true)}
              style={({ pressed }) => [styles.selector, pressed && styles.pressed]}
            >
              <Body style={form.symbol === '' && styles.muted}>
                {form.symbol || t('priceAlerts.selectPairPlaceholder')}
              </Body>
              <Text style={styles.muted}>▼</Text>
            </Pressable>
          </Labelled>
          <Row style={styles.pair}>
            <Labelled style={styles.half} label={t('priceAlerts.market')}>
              <Segmented
                tinted
                fitted
                options={[
                  { value: 'SPOT', label: t('content.fees.colSpot') },
                  { value: 'FUTURES', label: t('wallet.history.walletType.contract') },
                ]}
                value={form.market}
                onChange={(market) => change({ market })}
              />
            </Labelled>
            <Labelled style={styles.half} label={t('priceAlerts.when')}>
              <Segmented
                tinted
                toneFor={(condition) => (condition === 'BELOW' ? 'down' : 'up')}
                options={[
                  { value: 'ABOVE', label: t('priceAlerts.above') },
                  { value: 'BELOW', label: t('priceAlerts.below') },
                ]}
                value={form.condition}
                onChange={(condition) => change({ condition })}
              />
            </Labelled>
          </Row>
          <Labelled label={t('priceAlerts.alertBy')}>
            <Segmented
              tinted
              options={[
                { value: 'PRICE', label: t('priceAlerts.modePrice') },
                { value: 'PERCENT', label: t('priceAlerts.modePercent') },
              ]}
              value={form.mode}
              onChange={(mode) => change({ mode })}
            />
          </Labelled>
          {form.mode === 'PRICE' ? (
            <AmountField
              label={t('dual.strike')}
              value={form.price}
              onChangeText={(price) => change({ price })}
            />
          ) : (
            <Labelled
              label={t(form.condition === 'ABOVE' ? 'priceAlerts.percentUp' : 'priceAlerts.percentDown')}
            >
              <Input
                value={form.percent}
                onChangeText={(percent) => change({ percent })}
                placeholder="5"
                aria-label={t('priceAlerts.modePercent')}
                keyboardType="decimal-pad"
              />
              <Label>{t('priceAlerts.percentHint')}</Label>
            </Labelled>
          )}
          <TextField
            label={t('pay.note')}
            value={form.note}
            onChangeText={(note) => change({ note })}
            placeholder={t('priceAlerts.notePlaceholder')}
            autoCapitalize="sentences"
            maxLength={140}
          />
          <Row style={styles.repeat}>
            <View style={styles.grows}>
              <Body>{t('priceAlerts.repeat')}</Body>
              <Label>{t('priceAlerts.repeatHint')}</Label>
            </View>
            <Switch
              label={t('priceAlerts.repeat')}
              on={form.repeat}
              onChange={(repeat) => change({ repeat })}
            />
          </Row>
          <Button title={t('priceAlerts.create')} loading={creating} onPress={create} />
        </Card>
        <Button variant="outline" title={`${t('priceAlerts.viewYourAlerts')} (${count})`} onPress={onList} />
      </ScrollView>
      <PairPickerModal
        rows={AlertPairRows}
        visible={picking}
        onSelect={(symbol) => change({ symbol })}
        onClose={() => setPicking(false)}
      />
    </>
  )
}

/**
 * `half` gives the market and the direction equal widths, and `flex-start` keeps their labels
 * level should one of the two grow taller.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingTop: spacing.sm, gap: spacing.md },
  card: { gap: spacing.lg },
  half: { flex: 1 },
  pair: { gap: spacing.md, alignItems: 'flex-start' },
  selector: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  pressed: { backgroundColor: colors.hover },
  muted: { color: colors.textMuted },
  repeat: { gap: spacing.md },
  grows: { flex: 1, gap: 2 },
})
