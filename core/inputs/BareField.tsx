import { useState, type ComponentProps } from 'react'
import { StyleSheet, TextInput } from 'react-native'
import { colors } from '#/core/theme/theme'
import { useAfterTyping, useTyped } from '#/core/ui/useAfterTyping'
import { followTyping, type typedAmount } from './numberRules'

interface BareFieldProps extends Omit<ComponentProps<typeof TextInput>, 'onSubmitEditing' | 'onBlur'> {
  /** How an amount is read while it is typed. */
  reads?: typeof typedAmount | undefined
  /** What stands here is on its way. */
  isSent?: boolean
  onSubmitEditing?: (() => void) | undefined
  onBlur?: (() => void) | undefined
}

/** What all text fields have in common, without a frame. */
export function BareField(props: BareFieldProps) {
  const { reads, isSent = false, onChangeText, onSubmitEditing, onBlur, style, ...field } = props
  const { value = '' } = field
  const [readTyping] = useState(followTyping)
  const { typed, latest, change } = useTyped(value, (text) => onChangeText?.(text))
  // What the app has written into an amount, such as the market's price or a maximum, gives way to the first key, and so
  // does what is being sent. What people have typed themselves stays until then, to be mended.
  const givesWay = reads !== undefined && value !== '' && (isSent || value !== typed)
  return (
    <TextInput
      placeholderTextColor={colors.textMuted}
      selectTextOnFocus={givesWay}
      {...field}
      onChangeText={(text) => change(reads ? readTyping(latest(), text, reads) : text)}
      onSubmitEditing={useAfterTyping(onSubmitEditing)}
      onBlur={useAfterTyping(onBlur)}
      style={[styles.field, style]}
    />
  )
}

const styles = StyleSheet.create({
  // Without `minWidth` a browser keeps the field wider than a narrow frame.
  field: { minWidth: 0, color: colors.text, outlineWidth: 0, outlineStyle: 'solid' },
})
