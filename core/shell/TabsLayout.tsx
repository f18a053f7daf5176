import { Tabs } from 'expo-router/js-tabs'
import { Suspense, type ComponentType } from 'react'
import { StyleSheet, Text, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { IconFutures, IconHome, IconMarkets, IconTrade, IconWallet } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'

type Icon = ComponentType<{ color?: string }>
interface Look {
  focused: boolean
}
const tint = (focused: boolean): string => (focused ? colors.green : colors.textMuted)

export function TabsLayout() {
  const { t } = useTranslation()
  const { bottom } = useSafeAreaInsets()
  const inset = Math.max(bottom, 8)

  const tab = (title: string, Icon: Icon) => ({
    title,
    tabBarIcon: ({ focused }: Look) => <TabIcon Icon={Icon} focused={focused} />,
  })
  return (
    // A screen whose code is still on its way must not take the tab bar with it.
    <Suspense>
      <Tabs
        // Tabs out of sight keep their state and rest: no drawing, no polling, no sockets.
        activityEnabled
        screenOptions={{
          headerShown: false,
          sceneStyle: { backgroundColor: colors.bg },
          tabBarStyle: {
            height: 58 + inset,
            paddingTop: 6,
            paddingBottom: inset,
            backgroundColor: colors.card,
            borderTopWidth: 1,
            borderTopColor: colors.border,
          },
          tabBarLabel: TabLabel,
          // Also in half a screen, which is wider than high.
          tabBarLabelPosition: 'below-icon',
          tabBarIconStyle: styles.iconSpace,
        }}
      >
        <Tabs.Screen name="index" options={tab(t('nav.bottomNav.home', 'Home'), IconHome)} />
        <Tabs.Screen name="markets" options={tab(t('nav.footer.markets', 'Markets'), IconMarkets)} />
        <Tabs.Screen
          name="trade"
          options={{ title: t('nav.bottomNav.trade', 'Trade'), tabBarIcon: TradeButton }}
        />
        <Tabs.Screen
          name="futures"
          options={tab(t('wallet.history.walletType.contract', 'Futures'), IconFutures)}
        />
        <Tabs.Screen name="wallet" options={tab(t('nav.footer.wallet', 'Wallet'), IconWallet)} />
      </Tabs>
    </Suspense>
  )
}

function TabLabel({ focused, children }: Look & { children: string }) {
  return (
    <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.label, { color: tint(focused) }]}>
      {children}
    </Text>
  )
}

function TabIcon({ Icon, focused }: Look & { Icon: Icon }) {
  return (
    <View style={styles.icon}>
      <View style={[styles.focusBar, focused && styles.focusBarOn]} />
      <Icon color={tint(focused)} />
    </View>
  )
}

/** The raised button in the middle. */
function TradeButton({ focused }: Look) {
  return (
    <View style={[styles.trade, focused && styles.tradeOn]}>
      <IconTrade color={focused ? colors.black : tint(focused)} />
    </View>
  )
}

const glow = (radius: number, opacity: number, elevation: number) => ({
  shadowColor: colors.green,
  shadowOffset: { width: 0, height: 0 },
  shadowRadius: radius,
  shadowOpacity: opacity,
  elevation,
})

const styles = StyleSheet.create({
  label: { fontSize: 10, fontWeight: '600', textAlign: 'center' },
  iconSpace: { width: 44, height: 30 },
  icon: { alignItems: 'center' },
  focusBar: { width: 20, height: 3, borderRadius: 2, marginBottom: 4 },
  focusBarOn: { backgroundColor: colors.green },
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
