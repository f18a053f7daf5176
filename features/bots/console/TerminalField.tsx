/*
 * Wraps the shared `Input` with a label above, a hint below and a tick along its left edge. It
 * tracks the focus itself, just to light up the tick and the frame, and passes both focus events
 * on to the caller. Other props go straight to the `Input`, but `leftSlot` and `frameStyle` come
 * after the spread, so the ones set here win over a caller's.
 */
import { useState, type ComponentProps } from 'react'
import { StyleSheet, View } from 'react-native'
import { Input } from '#/core/inputs/Input'
import { useNameId } from '#/core/ui/layout'
import { cc, ccFont, ccSpace, LARGEST, tint } from './palette'
import { MicroLabel, Prose } from './texts'

interface TerminalFieldProps extends ComponentProps<typeof Input> {
  label?: string
  hint?: string | undefined
}

export function TerminalField({ label, hint, onFocus, onBlur, style, ...field }: TerminalFieldProps) {
  const nameId = useNameId()
  const [focused, setFocused] = useState(false)
  return (
    <View style={styles.field}>
      {label !== undefined && <MicroLabel id={nameId}>{label}</MicroLabel>}
      <Input
        aria-label={label}
        aria-labelledby={label && nameId}
        maxFontSizeMultiplier={LARGEST}
        {...field}
        leftSlot={<View style={[styles.tick, focused && styles.focusedTick]} />}
        frameStyle={[styles.frame, focused && styles.focusedFrame]}
        style={[styles.text, style]}
        onFocus={(event) => {
          // `onFocus` and `onBlur` are taken out of `field`, so the caller's handlers run only
          // because they are called here.
          setFocused(true)
          onFocus?.(event)
        }}
        onBlur={() => {
          // Passes no event on, unlike the focus handler.
          setFocused(false)
          onBlur?.()
        }}
      />
      {hint !== undefined && (
        <Prose size={11} color={cc.faint}>
          {hint}
        </Prose>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  field: { gap: 6 },
  frame: { overflow: 'hidden', paddingLeft: ccSpace.md, backgroundColor: cc.raised, borderColor: cc.line },
  focusedFrame: { borderColor: tint(cc.lime, 0x66) },
  tick: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3, backgroundColor: cc.line },
  focusedTick: { backgroundColor: cc.lime },
  text: { fontFamily: ccFont.monoMed, color: cc.text },
})
