import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Body, Label } from '#/core/ui/text'

export interface LineEvent {
  key: string
  title: string
  /** Below the title; empty ones are left out. */
  lines?: readonly string[]
  /** Below the lines, smaller: when, and by whom. */
  note?: string
  color?: string
  /** Fills the ring, to mark the latest event. */
  filled?: boolean
}

/** What happened one after the other, joined by a line. */
export function EventLine({ events }: { events: readonly LineEvent[] }): ReactNode {
  return (
    <View>
      {events.map(({ key, title, lines = [], note = '', color = colors.gold, filled = false }, index) => (
        <View key={key} style={styles.event}>
          <View style={styles.rail}>
            <View style={[styles.ring, { borderColor: color }, filled && { backgroundColor: color }]} />
            {index < events.length - 1 && <View style={styles.line} />}
          </View>
          <View style={styles.words}>
            <Body style={styles.title}>{title}</Body>
            {lines.map((line, place) => line !== '' && <Body key={place}>{line}</Body>)}
            {note !== '' && <Label>{note}</Label>}
          </View>
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  event: { flexDirection: 'row', gap: spacing.md },
  rail: { width: 12, alignItems: 'center', paddingTop: 5 },
  ring: { width: 12, height: 12, borderRadius: radius.full, borderWidth: 2 },
  line: { flex: 1, width: 1, marginTop: 4, backgroundColor: colors.border },
  words: { flex: 1, minWidth: 0, gap: 2, paddingBottom: spacing.lg },
  title: { fontFamily: type.displayMedium },
})
