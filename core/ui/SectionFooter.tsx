import { router, Stack, usePathname, type Href } from 'expo-router'
import type { ComponentType, ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import type { IconProps } from '#/core/icons/icons'
import { colors, radius, type } from '#/core/theme/theme'
import { fades } from './fades'
import { Screen } from './Screen'
import { Text } from './text'
import { useInsets } from './useInsets'

export interface SectionPlace {
  label: string
  Icon: ComponentType<IconProps>
  /** '/' is the home tab, which is never marked. */
  href: Href & string
  /** Marked at this very address only, not at those below it. */
  exact?: boolean
  /** Also marked below these addresses. */
  covers?: readonly string[]
  /** The one in the middle that stands out. */
  framed?: boolean
}

interface SectionPageProps {
  /** Left out where the screen draws its own top. */
  title?: string
  headerRight?: () => ReactNode
  footer: ReactNode
  children: ReactNode
}

/** A screen above the bar of its section. The bar covers no content, and the keyboard covers the bar. */
export const SectionPage = ({ title, headerRight, footer, children }: SectionPageProps) => (
  <View style={styles.page}>
    <Screen edges={[]} belowBar={title !== undefined}>
      {title !== undefined && <Stack.Screen options={{ title, ...(headerRight && { headerRight }) }} />}
      {children}
    </Screen>
    {footer}
  </View>
)

/** Leads to the places of a section; stands at the foot of a `SectionPage`. */
export function SectionFooter({ places }: { places: readonly SectionPlace[] }) {
  const address = usePathname()
  const { bottom } = useInsets()
  return (
    <View role="tablist" style={[styles.bar, { paddingBottom: Math.max(bottom, 8) }]}>
      {places.map(({ label, Icon, href, exact, covers = [], framed = false }) => {
        const isBelow = (place: string) => address.startsWith(place)
        const here = href !== '/' && ((exact ? address === href : isBelow(href)) || covers.some(isBelow))
        const ink = here ? colors.green : colors.textMuted
        return (
          <Pressable
            key={href}
            role="tab"
            aria-selected={here}
            onPress={() => {
              // Goes back to a place that is open below, else puts it in place of this screen: places don't pile up.
              if (!here) router.dismissTo(href)
            }}
            style={fades(styles.place, 0.6)}
          >
            <View style={[styles.rail, here && styles.railHere]} />
            <View style={framed && [styles.frame, here && styles.frameHere]}>
              <Icon size={framed ? 24 : 22} color={ink} />
            </View>
            <Text numberOfLines={1} tight fits style={[styles.label, { color: ink }]}>
              {label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: {
    flexDirection: 'row',
    backgroundColor: colors.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  place: { flex: 1, height: 56, alignItems: 'center', gap: 3 },
  rail: { width: 26, height: 2, marginBottom: 4 },
  // The radius comes with the colour: Android loses one that was set before.
  railHere: { borderRadius: 2, backgroundColor: colors.green },
  // Higher than its neighbours, and no higher than the bar.
  frame: { marginTop: -7, marginBottom: -1, padding: 3 },
  frameHere: { borderRadius: radius.md, backgroundColor: colors.brandMuted },
  label: { fontSize: 10, fontFamily: type.displayMedium },
})
