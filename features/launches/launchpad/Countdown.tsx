/*
 * Shows a prefix and the time left until a target, worked out anew from the shared clock, and
 * nothing when there is no target.
 */
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { type NumTone, Num } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { countdownText } from './projectRules'

interface CountdownProps {
  /** Epoch milliseconds; 0 shows nothing. */
  target: number
  prefix: string
  tone: NumTone
}

export function Countdown({ target, prefix, tone }: CountdownProps) {
  const { t } = useTranslation()
  // A passed target does not hide the line: `countdownText` then stays at '0m 0s'.
  const left = useClock((now) => (target > 0 ? countdownText(target, now, t) : ''))
  if (left === '') return null
  return (
    <Num size={11} weight="700" tone={tone} style={styles.line}>
      {prefix} {left}
    </Num>
  )
}

const styles = StyleSheet.create({ line: { alignSelf: 'flex-start' } })
