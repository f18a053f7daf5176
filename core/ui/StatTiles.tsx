/*
 * Lays out tiles next to each other, each with a figure above its label. A tile with `onPress`
 * becomes a button that fades, and one without stays a plain view; both share the same content and
 * style, so they look alike at rest.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { colors, radius, spacing } from '#/core/theme/theme'
import { fades } from './fades'
import { Row } from './layout'
import { Label, Num } from './text'

interface StatTile {
  /**
   * Also the React key, so no two tiles may have the same label.
   */
  label: string
  value: string
  /** Opens what is counted. */
  onPress?: (() => void) | undefined
}

/** A few figures side by side that say what a screen is about. */
export function StatTiles({ tiles }: { tiles: readonly StatTile[] }) {
  return (
    <Row style={styles.tiles}>
      {tiles.map(({ label, value, onPress }) => {
        const content = (
          <>
            <Num fits size={18}>
              {value}
            </Num>
            <Label fits style={styles.label}>
              {label}
            </Label>
          </>
        )
        return onPress ? (
          <Pressable key={label} role="button" onPress={onPress} style={fades(styles.tile)}>
            {content}
          </Pressable>
        ) : (
          <View key={label} style={styles.tile}>
            {content}
          </View>
        )
      })}
    </Row>
  )
}

/**
 * `flex: 1` gives the tiles equal widths, and `stretch` makes them as high as the highest.
 */
const styles = StyleSheet.create({
  tiles: { gap: spacing.sm, alignItems: 'stretch' },
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: 2,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.xs,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    backgroundColor: colors.card,
  },
  label: { fontSize: 11, textAlign: 'center' },
})
