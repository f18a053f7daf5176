import type { ComponentType } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import type { IconProps } from '#/core/icons/icons'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Figure } from '#/core/ui/text'

export interface ActionTile {
  label: TextKey
  icon: ComponentType<IconProps>
  open: () => void
}

/** Links with icons, side by side, to where people go most often. */
export function ActionTiles({ tiles }: { tiles: ActionTile[] }) {
  const { t } = useTranslation()
  return (
    <View style={styles.tiles}>
      {tiles.map(({ label, icon: Icon, open }) => (
        <Pressable key={label} role="link" onPress={open} style={fades(styles.tile)}>
          <Icon size={24} color={colors.green} />
          <Figure fits style={styles.label}>
            {t(label)}
          </Figure>
        </Pressable>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row' },
  tile: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 6, minHeight: 48 },
  label: { color: colors.textSecondary, fontSize: 12, letterSpacing: 0.3 },
})
