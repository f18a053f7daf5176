/*
 * Shows a labelled hash in small monospace type that can be selected for copying, on two lines at
 * most, with a dash when there is none.
 */
import { StyleSheet, View } from 'react-native'
import { colors } from '#/core/theme/theme'
import { Label, Text } from '#/core/ui/text'

/** A hash of 64 digits below its label. */
export function HashLine({ label, hash }: { label: string; hash: string }) {
  return (
    <View style={styles.line}>
      <Label>{label}</Label>
      <Text selectable numberOfLines={2} tight style={styles.hash}>
        {hash || '—'}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  line: { gap: 4 },
  hash: { color: colors.text, fontFamily: 'monospace', fontSize: 11, lineHeight: 16 },
})
