import { createContext, use, useState, type ComponentProps } from 'react'
import { StyleSheet, TextInput } from 'react-native'
import { colors } from '#/core/theme/theme'
import { useAfterTyping, useTyped } from '#/core/ui/useAfterTyping'
import { followTyping } from './numberRules'

/** The field in use keeps its keyboard while it is sent, for whoever has to correct it, but takes no letters. */
export const IsSending = createContext(false)

interface BareFieldProps extends Omit<ComponentProps<typeof TextInput>, 'onSubmitEditing' | 'onBlur'> {
  /** Where it isn't plain from the keyboard: whole numbers have another one. */
  isAmount?: boolean
  /** What stands here is on its way. */
  isSent?: boolean
  onSubmitEditing?: (() => void) | undefined
  onBlur?: (() => void) | undefined
}

/** What all text fields have in common, without a frame. */
export function BareField(props: BareFieldProps) {
  const { isAmount = props.keyboardType === 'decimal-pad', isSent = false, ...rest } = props
  const { onChangeText, onSubmitEditing, onBlur, style, ...field } = rest
  const isSending = use(IsSending)
  const [readTyping] = useState(followTyping)
  const { shown, isTyped, latest, change } = useTyped(field.value ?? '', (text) => onChangeText?.(text))
  // What the app has written into an amount, such as the market's price or a maximum, gives way to the first key, and so
  // does what is being sent. What people have typed themselves stays until then, to be mended.
  const givesWay = isAmount && shown !== '' && (isSent || !isTyped)
  return (
    <TextInput
      placeholderTextColor={colors.textMuted}
      selectTextOnFocus={givesWay}
      {...field}
      value={shown}
      onChangeText={(text) => {
        if (!isSending) change(isAmount ? readTyping(latest(), text) : text)
      }}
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
