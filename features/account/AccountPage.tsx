import { Stack } from 'expo-router'
import {
  createContext,
  useContext,
  useRef,
  type ComponentProps,
  type ComponentRef,
  type ReactNode,
} from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { WithUser } from '#/core/session/WithUser'
import { spacing } from '#/core/theme/theme'
import { Screen } from '#/core/ui/Screen'
import { Outcome } from '#/core/ui/states'

interface AccountPageProps {
  /** Names the page in its navigation bar. */
  title: string
  /** Shown to users who aren't signed in. Without it, the page is open to everybody. */
  signedOut?: string
  signedOutMessage?: string
  /** The picture shown with `signedOut`. */
  variant?: ComponentProps<typeof SignedOutGate>['variant']
  /** False for a page that doesn't wait for the user record. */
  readsUser?: boolean
  refreshControl?: ComponentProps<typeof ScrollView>['refreshControl']
  /** Rendered only for users who may see it, so that its queries wait for the session, too. */
  children: ReactNode
}

const ScrollTo = createContext((_y: number) => {})

/** A page of the account's settings: one column of cards that scrolls. */
export function AccountPage(props: AccountPageProps) {
  const { title, signedOut, signedOutMessage, variant = 'profile', refreshControl, children } = props
  const readsUser = props.readsUser ?? signedOut !== undefined
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null)
  const scrollTo = (y: number) => scroller.current?.scrollTo({ y: y - spacing.lg })
  const page = (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title }} />
      <ScrollView
        ref={scroller}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl}
      >
        <ScrollTo value={scrollTo}>{readsUser ? <WithUser>{children}</WithUser> : children}</ScrollTo>
      </ScrollView>
    </Screen>
  )
  if (signedOut === undefined) return page
  return (
    <SignedOutGate variant={variant} headerTitle={title} title={signedOut} message={signedOutMessage}>
      {page}
    </SignedOutGate>
  )
}

/**
 * What came of the last press, above a form or list. The button may stand far below, with the keyboard over the rest,
 * so the page scrolls up to this text.
 */
export function PageOutcome({ problem, success = '' }: { problem: string; success?: string }) {
  const scrollTo = useContext(ScrollTo)
  const words = problem || success
  if (words === '') return null
  return (
    // With `key`, new words mount a new view, whose `onLayout` scrolls the page again.
    <View key={words} onLayout={({ nativeEvent }) => scrollTo(nativeEvent.layout.y)}>
      <Outcome of={{ problem, success }} />
    </View>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.xxl, gap: spacing.lg },
})
