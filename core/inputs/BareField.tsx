import {
  createContext,
  use,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentProps,
} from 'react'
import { StyleSheet, TextInput, type TextInputInstance } from 'react-native'
import { sanitizeNum } from '#/core/format/text'
import { select } from '#/core/platform/focus'
import { colors } from '#/core/theme/theme'
import { useNoteTyping } from '#/core/ui/typedPages'
import { isPressWaiting, useAfterRender, useTyped } from '#/core/ui/useAfterRender'
import { followTyping } from './numberRules'

/** True while a form is being sent: the field in use takes no input, but keeps its keyboard for a correction. */
export const IsSending = createContext(false)

interface BareFieldProps extends Omit<ComponentProps<typeof TextInput>, 'onSubmitEditing' | 'onBlur'> {
  /** For an amount with another keyboard than `decimal-pad`, such as a whole number. */
  isAmount?: boolean
  /** What the field shows is being sent, and what is typed now is something new. */
  isSent?: boolean
  onSubmitEditing?: (() => void) | undefined
  onBlur?: (() => void) | undefined
}

/** What all text fields have in common, without a frame. */
export function BareField(props: BareFieldProps) {
  const { isAmount: asAmount, isSent = false, onChangeText, onSubmitEditing, onBlur, style, ...field } = props
  const isAmount = asAmount ?? field.keyboardType === 'decimal-pad'
  const noteTyping = useNoteTyping(Boolean(field.value))
  const isSending = use(IsSending)
  const [readTyping] = useState(followTyping)
  const { shown, typed, latest, change } = useTyped(field.value ?? '', (text) => onChangeText?.(text))
  /** The user has typed since the press: the next amount. */
  const [isNext, setIsNext] = useState(false)
  if (isNext && !isSent) setIsNext(false)
  // A form may keep "1,000" as 1000.
  const isTyped = typed !== undefined && sanitizeNum(typed) === sanitizeNum(shown)
  // An amount that the app has written, such as the market's price or a maximum, gives way to the first key, and so
  // does one that is being sent. What the user has typed stays, to be corrected, also after a refusal.
  const isOwn = isTyped && (isNext || !isSent)
  const givesWay = isAmount && field.selectTextOnFocus !== false && shown !== '' && !isOwn

  const input = useRef<TextInputInstance>(null)
  /** Whether the whole text is selected: "soon" until the phone says so. Undefined once the user has set the caret. */
  const selected = useRef<'soon' | 'now'>(undefined)
  const selectAll = useEffectEvent(() => {
    selected.current = givesWay && select(input.current, 0, shown.length) ? 'soon' : undefined
  })
  // A tap on a button leaves a field in use. Android selects nothing there by itself, and after a refusal it would keep
  // the text selected.
  useLayoutEffect(() => {
    if (givesWay) selectAll()
    else if (selected.current) select(input.current, shown.length, shown.length)
  }, [givesWay, shown])
  // An amount that the app has written may have got a caret before the press.
  useLayoutEffect(() => {
    if (isSent && !selected.current) selectAll()
  }, [isSent])
  return (
    <TextInput
      ref={input}
      placeholderTextColor={colors.textMuted}
      selectTextOnFocus={givesWay}
      {...field}
      value={shown}
      onChangeText={(text) => {
        // A digit typed just after "Buy" must not change that order.
        if (isSending || (isAmount && isPressWaiting())) return
        // What was searched for is soon typed again.
        if (field.returnKeyType !== 'search') noteTyping()
        change(isAmount ? readTyping(latest(), text, selected.current === 'soon') : text)
        selected.current = undefined
        setIsNext(isSent)
      }}
      onSelectionChange={({ nativeEvent: { selection } }) => {
        const isAll = shown !== '' && selection.end - selection.start === shown.length
        selected.current = isAll ? 'now' : undefined
      }}
      onSubmitEditing={useAfterRender(onSubmitEditing)}
      onBlur={useAfterRender(onBlur, false)}
      style={[styles.field, style]}
    />
  )
}

const styles = StyleSheet.create({
  // Without `minWidth` a browser keeps the field wider than a narrow frame.
  field: { minWidth: 0, color: colors.text, outlineWidth: 0, outlineStyle: 'solid' },
})
