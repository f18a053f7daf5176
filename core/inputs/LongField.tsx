/*
 * Puts a label above the shared `Input` and lets it take several lines.
 */
import type { ComponentProps } from 'react'
import { StyleSheet } from 'react-native'
import { Labelled } from '#/core/ui/layout'
import { Input } from './Input'

interface LongFieldProps extends ComponentProps<typeof Input> {
  label: string
}

/** For a few sentences. */
export function LongField({ label, style, ...field }: LongFieldProps) {
  // `field` comes after the defaults, so a caller can replace them.
  return (
    <Labelled label={label}>
      <Input
        multiline
        autoCapitalize="sentences"
        aria-label={label}
        {...field}
        style={[styles.field, style]}
      />
    </Labelled>
  )
}

/**
 * Android would otherwise centre a short text in the tall field.
 */
const styles = StyleSheet.create({ field: { minHeight: 96, textAlignVertical: 'top' } })
