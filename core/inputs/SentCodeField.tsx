import type { ComponentProps } from 'react'
import { StyleSheet, View } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled } from '#/core/ui/layout'
import { CodeInput } from './fields'

interface SentCodeFieldProps {
  label: string
  code: string
  onCode: (code: string) => void
  /** The button that asks for a code: what it says now, and whether it may be pressed. */
  send: Pick<ComponentProps<typeof Button>, 'title' | 'onPress' | 'disabled' | 'loading'>
  /** Puts the button below, when the field's placeholder needs the whole width. */
  stacked?: boolean
  /** Further props of the `CodeInput`. */
  field?: Partial<ComponentProps<typeof CodeInput>>
}

/** A code that the exchange sends, beside the button that asks for it. */
export function SentCodeField({ label, code, onCode, send, stacked = false, field }: SentCodeFieldProps) {
  return (
    <Labelled label={label}>
      <View style={stacked ? styles.column : styles.row}>
        <View style={!stacked && styles.field}>
          <CodeInput label={label} value={code} onCode={onCode} {...field} />
        </View>
        <Button variant="outline" {...send} style={styles.button} />
      </View>
    </Labelled>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: spacing.sm },
  column: { gap: spacing.sm },
  field: { flex: 1, minWidth: 0 },
  // As wide for "58s" as for "Send code", so that nothing jumps.
  button: { minWidth: 112, paddingHorizontal: spacing.md },
})
