/*
 * Draws the search form of the wallet history and keeps no state of its own. Values come from the
 * `panel` object of `useHistory`, and each edit goes back to it as a partial change, so the fields
 * not named in it are meant to stay. Checking and applying the input is left to `applyPanel`,
 * whose complaint returns as `panel.error` and is shown above the buttons. The type group has its
 * own value and setter beside the other fields.
 */
import { StyleSheet, View } from 'react-native'
import { Chip } from '#/core/inputs/Chip'
import { Chips } from '#/core/inputs/Chips'
import { TextField } from '#/core/inputs/fields'
import { Input } from '#/core/inputs/Input'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { DateField } from './DateField'
import { lastDays } from './historyFilters'
import type { useHistory } from './useHistory'
import { TYPE_GROUP_OPTIONS } from './walletLog'

/** The fields narrow the history only when "Search" is pressed. */
export function SearchPanel({ panel }: { panel: ReturnType<typeof useHistory>['panel'] }) {
  const { t } = useTranslation()
  // The fields are texts just as typed, and an empty one sets no limit. That is why the "any" type
  // and the "all" direction are options with an empty value.
  const { fields, change } = panel
  // Restricts the keys to the search texts, so a misspelt one fails the type check.
  const text = (key: TextIn<'wallet.history.search'>) => t(`wallet.history.search.${key}`)
  // The range chips fill in both dates at once and count today: 7 days pressed on 10 March give 4
  // to 10 March. The clock is read at the press, so a panel left open past midnight still gets the
  // right days. The end date gets the chosen start as its earliest day. The amount placeholders, 0
  // and ∞, stand for an open limit and are not values that get sent.
  return (
    <Card style={styles.panel}>
      <Row style={styles.pair}>
        <DateField
          label={text('dateFrom')}
          value={fields.dateFrom}
          onChange={(dateFrom) => change({ dateFrom })}
        />
        <DateField
          label={text('dateTo')}
          value={fields.dateTo}
          earliest={fields.dateFrom}
          onChange={(dateTo) => change({ dateTo })}
        />
      </Row>
      <View style={styles.ranges}>
        {[7, 30, 90].map((days) => (
          <Chip
            key={days}
            narrow
            label={t('mobile.wallet.history.lastDays', { days })}
            onPress={() => change(lastDays(days, new Date()))}
          />
        ))}
      </View>
      <Labelled label={text('type')} style={styles.types}>
        <Chips
          options={[
            { value: '', label: text('typeAny') },
            ...TYPE_GROUP_OPTIONS.map(({ value, key }) => ({ value, label: text(key) })),
          ]}
          value={panel.group}
          onChange={panel.setGroup}
        />
      </Labelled>
      <Row style={styles.pair}>
        {(['amountMin', 'amountMax'] as const).map((field) => (
          <Labelled key={field} label={text(field)} style={styles.half}>
            <Input
              aria-label={text(field)}
              placeholder={field === 'amountMin' ? '0' : '∞'}
              keyboardType="decimal-pad"
              value={fields[field]}
              onChangeText={(typed) => change({ [field]: typed })}
            />
          </Labelled>
        ))}
      </Row>
      <TextField
        label={text('keyword')}
        placeholder={text('keywordPlaceholder')}
        maxLength={64}
        autoCorrect={false}
        value={fields.keyword}
        onChangeText={(keyword) => change({ keyword })}
      />
      <Segmented
        compact
        options={[
          { value: '', label: text('dirAll') },
          { value: 'in', label: text('dirIn') },
          { value: 'out', label: text('dirOut') },
        ]}
        value={fields.direction}
        onChange={(direction) => change({ direction })}
      />
      <ErrorBox text={panel.error} />
      <Row style={styles.pair}>
        <Button variant="outline" title={text('reset')} onPress={panel.reset} style={styles.half} />
        <Button title={text('search')} onPress={panel.applyPanel} style={styles.half} />
      </Row>
    </Card>
  )
}

/**
 * Both halves of a pair take equal width through `flex: 1`, whatever the length of their labels.
 */
const styles = StyleSheet.create({
  panel: { gap: spacing.md, marginHorizontal: spacing.lg, marginVertical: spacing.sm },
  // An error below one field must not move the other.
  pair: { alignItems: 'flex-start', gap: spacing.md },
  half: { flex: 1 },
  ranges: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  types: { gap: 10 },
})
