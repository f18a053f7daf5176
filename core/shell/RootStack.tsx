import { Stack } from 'expo-router'
import { colors } from '#/core/theme/theme'

/** Every address is a screen of this stack; listed are those that differ from the common header. */
export function RootStack() {
  return (
    <Stack
      screenOptions={{
        // Screens name themselves; until then the bar stays empty instead of showing the file's name.
        title: '',
        headerStyle: { backgroundColor: colors.bg },
        headerTintColor: colors.text,
        headerTitleStyle: { fontWeight: '700' },
        headerShadowVisible: false,
        contentStyle: { backgroundColor: colors.bg },
      }}
    >
      <Stack.Screen name="(tabs)" options={{ headerShown: false, headerBackTitle: '' }} />
      <Stack.Screen
        name="onboarding"
        options={{ headerShown: false, animation: 'fade', gestureEnabled: false }}
      />
      <Stack.Screen name="(auth)/login" options={{ presentation: 'modal' }} />
      <Stack.Screen name="(auth)/register" options={{ presentation: 'modal' }} />
      <Stack.Screen name="market/[symbol]" options={{ headerBackTitle: '' }} />
      {botScreens.map((name) => (
        <Stack.Screen key={name} name={name} options={{ headerShown: false }} />
      ))}
    </Stack>
  )
}

/** They draw their own top. */
const botScreens = [
  'bots/index',
  'bots/create',
  'bots/[id]',
  'bots/marketplace',
  'bots/backtest',
  'bots/template/[id]',
]
