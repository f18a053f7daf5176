import { Stack, usePathname, useSegments } from 'expo-router'
import type { ComponentProps } from 'react'
import { useWindowDimensions, type ScaledSize, type ViewStyle } from 'react-native'
import { TouchRest, useMoves } from '#/core/overlays/TouchRest'
import { useReopenedForm } from '#/core/session/keptForm'
import { colors } from '#/core/theme/theme'
import { setPageInFront } from '#/core/ui/typedPages'
import { pageRouter } from './pageRouter'
import { inFrame } from './ScreenFrame'

type Options = Exclude<
  ComponentProps<typeof Stack>['screenOptions'],
  undefined | ((...args: never[]) => unknown)
>

/** The phone's own font, under a name that works in browsers, too. */
const titleFace = { fontFamily: 'System', fontWeight: '700' } as const
/** As high as the bar on a phone, which ignores this. */
const barInBrowser: ViewStyle = { height: 56 }
const common: Options = {
  // Screens name themselves; until then the bar stays empty instead of showing the file's name.
  title: '',
  headerStyle: { backgroundColor: colors.bg, ...barInBrowser },
  headerTintColor: colors.text,
  headerShadowVisible: false,
  contentStyle: { backgroundColor: colors.bg },
}
/** These screens have a header of their own. */
const bare: Options = { headerShown: false }

const special: Record<string, Options> = {
  '(tabs)': bare,
  onboarding: { headerShown: false, animation: 'fade', gestureEnabled: false },
  '(auth)/login': { presentation: 'modal' },
  '(auth)/register': { presentation: 'modal' },
  'bots/index': bare,
  'bots/create': bare,
  'bots/[id]': bare,
  'bots/marketplace': bare,
  'bots/backtest': bare,
  'bots/template/[id]': bare,
}

/** A title has one line. Android neither makes a long one smaller, nor sets a limit to larger letters. */
const titleSize = ({ width, fontScale }: ScaledSize) =>
  Math.round((width < 400 ? 16 : 18) * Math.min(1, 1.2 / fontScale))

/** All screens but the single tabs are in this stack. The router finds them by their files. */
export function RootStack() {
  const [group] = useSegments()
  const address = usePathname()
  const moves = useMoves()
  useReopenedForm()
  const title = { headerTitleStyle: { ...titleFace, fontSize: titleSize(useWindowDimensions()) } }
  return (
    // While a screen slides in, the one below can still be touched: a double tap would open it twice.
    <TouchRest top={group === '(tabs)' ? 'tabs' : address} arrivals={moves}>
      <Stack
        UNSTABLE_router={pageRouter}
        screenListeners={({ route }) => ({ focus: () => setPageInFront(route.key) })}
        screenLayout={inFrame}
        screenOptions={({ route }) => ({ ...common, ...title, ...special[route.name] })}
      />
    </TouchRest>
  )
}
