/*
 * Lays out the five main tabs and draws the bar that switches between them. `tabs` gives the order
 * in the bar, while the navigator gets the same entries sorted its own way, so the bar finds each
 * route by name and never by position. A press is first announced to the screens and then moves to
 * the tab, unless it is already open or a listener objects. Every tab gets a frame of its own,
 * which deals with errors and ended sessions.
 */
import { Tabs, type BottomTabBarProps } from 'expo-router/js-tabs'
import type { ComponentType } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { IconFutures, IconHome, IconMarkets, IconTrade, IconWallet } from '#/core/icons/icons'
import { useMissingUser } from '#/core/session/WithUser'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import { inFrame } from './ScreenFrame'

interface Look {
  focused: boolean
}
const tint = (focused: boolean): string => (focused ? colors.green : colors.textMuted)

/**
 * From the start of the bar to its end. The names must match the route names. An entry without an
 * `Icon` is drawn as the raised button.
 */
const tabs = [
  { name: 'index', title: 'nav.bottomNav.home', Icon: IconHome },
  { name: 'markets', title: 'nav.footer.markets', Icon: IconMarkets },
  { name: 'trade', title: 'nav.bottomNav.trade' },
  { name: 'futures', title: 'wallet.history.walletType.contract', Icon: IconFutures },
  { name: 'wallet', title: 'nav.footer.wallet', Icon: IconWallet },
] as const

/** The order in which the router starts with the tabs. In any other, all screens would be sorted and rendered again. */
const declared = [...tabs].sort(
  (one, other) => one.name.length - other.name.length || (one.name < other.name ? -1 : 1),
)

/**
 * The screens are declared as index, trade, wallet, futures, markets: shorter names first, equal
 * lengths by alphabet. That sorting works on a copy, because `sort` changes its array and would
 * reorder the bar too.
 */
export function TabsLayout() {
  const { t } = useTranslation()
  useMissingUser()
  return (
    <Tabs
      // Tabs out of sight keep their state and rest: no drawing, no polling, no sockets.
      activityEnabled
      screenLayout={inFrame}
      tabBar={(bar) => <TabBar {...bar} />}
      screenOptions={{ headerShown: false, sceneStyle: { backgroundColor: colors.bg } }}
    >
      {declared.map(({ name, title }) => (
        <Tabs.Screen key={name} name={name} options={{ title: t(title) }} />
      ))}
    </Tabs>
  )
}

/** The router's own bar draws each icon twice and slides in at every start, when a phone has enough to do. */
function TabBar({ state, emitter, navigateToTab }: BottomTabBarProps) {
  const { t } = useTranslation()
  const { bottom } = useInsets()
  // Keeps at least 8 free below the labels. With a bottom inset of 34 the bar is 92 high, with
  // none it is 66; the space for icon and label is the same in both.
  const inset = Math.max(bottom, 8)
  return (
    <View role="tablist" style={[styles.bar, { height: 58 + inset, paddingBottom: inset }]}>
      {tabs.map(({ name, title, ...tab }) => {
        // `state.index` counts in the order of the routes. In the declared order wallet has index
        // 2, though it is the fifth in the bar.
        const place = state.routes.findIndex((route) => route.name === name)
        const focused = place === state.index
        const press = () => {
          const target = state.routes[place]!.key
          // Sent for the open tab too, so its screen can react to a second tap; only the move is
          // left out then.
          const event = emitter.emit({ type: 'tabPress', target, canPreventDefault: true })
          if (!focused && !event.defaultPrevented) navigateToTab(target)
        }
        return (
          <Pressable key={name} role="tab" aria-selected={focused} onPress={press} style={styles.tab}>
            <View style={styles.iconSpace}>
              {'Icon' in tab ? (
                <TabIcon Icon={tab.Icon} focused={focused} />
              ) : (
                <TradeButton focused={focused} />
              )}
            </View>
            <Text numberOfLines={1} tight fits style={[styles.label, { color: tint(focused) }]}>
              {t(title)}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * The bar above the icon is always there and only gets its colour with the focus. Its 3 and the
 * margin of 4 keep their place, so the icon doesn't jump.
 */
function TabIcon({ Icon, focused }: Look & { Icon: ComponentType<{ color?: string }> }) {
  return (
    <View style={styles.icon}>
      <View style={[styles.focusBar, focused && styles.focusBarOn]} />
      <Icon color={tint(focused)} />
    </View>
  )
}

/** The raised button in the middle. */
function TradeButton({ focused }: Look) {
  // In focus the circle itself is green, and an icon in the usual tint would vanish on it: hence
  // black.
  return (
    <View style={[styles.trade, focused && styles.tradeOn]}>
      <IconTrade color={focused ? colors.black : tint(focused)} />
    </View>
  )
}

/**
 * Without an offset the glow spreads evenly to all sides. Radius and opacity are for iOS, while
 * Android goes by `elevation`.
 */
const glow = (radius: number, opacity: number, elevation: number) => ({
  shadowColor: colors.green,
  shadowOffset: { width: 0, height: 0 },
  shadowRadius: radius,
  shadowOpacity: opacity,
  elevation,
})

/**
 * The raised button is 44 high and pulled up by 14, which leaves the 30 of `iconSpace`: it sticks
 * out at the top, while its label stays in line with the others.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    paddingTop: 6,
    backgroundColor: colors.card,
    borderTopWidth: 1,
    borderTopColor: colors.border,
  },
  // No padding below the label: large letters need the room.
  tab: { flex: 1, alignItems: 'center', paddingTop: 5, paddingHorizontal: 5 },
  label: { fontSize: 10, fontWeight: '600', textAlign: 'center' },
  iconSpace: { width: 44, height: 30 },
  icon: { alignItems: 'center' },
  focusBar: { width: 20, height: 3, marginBottom: 4 },
  // The radius comes with the colour: Android loses one that was set before.
  focusBarOn: { borderRadius: 2, backgroundColor: colors.green },
  trade: {
    width: 44,
    height: 44,
    borderRadius: 22,
    marginTop: -14,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    ...glow(6, 0.18, 3),
  },
  tradeOn: { borderColor: colors.green, backgroundColor: colors.green, ...glow(12, 0.45, 8) },
})
