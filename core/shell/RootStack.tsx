import { Stack, usePathname, useSegments } from 'expo-router'
import type { ComponentProps } from 'react'
import { TouchRest } from '#/core/overlays/TouchRest'
import { colors } from '#/core/theme/theme'
import { inFrame } from './ScreenFrame'

type Options = Exclude<
  ComponentProps<typeof Stack>['screenOptions'],
  undefined | ((...args: never[]) => unknown)
>

const common: Options = {
  // Screens name themselves; until then the bar stays empty instead of showing the file's name.
  title: '',
  headerStyle: { backgroundColor: colors.bg },
  headerTintColor: colors.text,
  // The phone's own face, by the name that browsers know, too.
  headerTitleStyle: { fontFamily: 'System', fontWeight: '700' },
  headerShadowVisible: false,
  contentStyle: { backgroundColor: colors.bg },
}
/** They draw their own top. */
const bare: Options = { headerShown: false }

const special: Record<string, Options> = {
  '(tabs)': { headerShown: false, headerBackTitle: '' },
  onboarding: { headerShown: false, animation: 'fade', gestureEnabled: false },
  '(auth)/login': { presentation: 'modal' },
  '(auth)/register': { presentation: 'modal' },
  'market/[symbol]': { headerBackTitle: '' },
  'bots/index': bare,
  'bots/create': bare,
  'bots/[id]': bare,
  'bots/marketplace': bare,
  'bots/backtest': bare,
  'bots/template/[id]': bare,
}

/** Every address is a screen of this stack. Listing screens here would put them in a new order at each start. */
export function RootStack() {
  const [group] = useSegments()
  const address = usePathname()
  return (
    <>
      <Stack screenLayout={inFrame} screenOptions={({ route }) => ({ ...common, ...special[route.name] })} />
      {/* While a screen slides in, the one below can still be touched: a double tap would open it twice. */}
      <TouchRest top={group === '(tabs)' ? 'tabs' : address} />
    </>
  )
}
