import type { ComponentProps } from 'react'
import { StyleSheet, View } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled } from '#/core/ui/layout'
import { TextLink } from '#/core/ui/TextLink'
import { useAfterRender } from '#/core/ui/useAfterRender'
import { CodeInput } from './fields'

type Send = Pick<ComponentProps<typeof Button>, 'title' | 'onPress' | 'disabled' | 'loading'>

interface SentCodeFieldProps {
  label: string
  code: string
  onCode: (code: string) => void
  /** The button that asks for a code: what it says now, and whether it may be pressed. */
  send: Send
  /** Puts the button below, when the field's placeholder needs the whole width. */
  stacked?: boolean
  /** For a code that was mailed unasked: a line of text below the field, in place of the button, sends another one. */
  resends?: boolean
  /** Further props of the `CodeInput`. */
  field?: Partial<ComponentProps<typeof CodeInput>>
}

/** A code that the exchange mails, beside the button that asks for it. */
export function SentCodeField(props: SentCodeFieldProps) {
  const { label, code, onCode, send, stacked = false, resends = false, field } = props
  const input = <CodeInput label={label} value={code} onCode={onCode} autoComplete="email-otp" {...field} />
  if (resends)
    return (
      <Labelled label={label}>
        {input}
        <ResendLine {...send} />
      </Labelled>
    )
  return (
    <Labelled label={label}>
      <View style={stacked ? styles.column : styles.row}>
        <View style={!stacked && styles.field}>{input}</View>
        <Button variant="outline" {...send} style={styles.button} />
      </View>
    </Labelled>
  )
}

function ResendLine({ title, disabled = false, onPress }: Send) {
  const press = useAfterRender(() => disabled || onPress?.())
  return (
    <TextLink
      role="button"
      size="md"
      title={title}
      disabled={disabled}
      onPress={press}
      style={styles.resend}
    />
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: spacing.sm },
  column: { gap: spacing.sm },
  // Room for six digits, also with large letters. Long words on the button break before that.
  field: { flex: 1, minWidth: 152 },
  // As high as the field, and about as wide for "58s" as for "Send code", so that nothing jumps.
  button: { height: 'auto', minHeight: 48, minWidth: '35%', flexShrink: 1, paddingHorizontal: spacing.md },
  // High enough for a finger, up to the edge of the field.
  resend: { alignSelf: 'flex-start', marginTop: -6, marginBottom: -spacing.sm },
})
