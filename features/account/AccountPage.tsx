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
  /** What somebody reads who is not signed in; a page without it is open to everybody. */
  signedOut?: string
  signedOutMessage?: string
  /** The picture beside it. */
  variant?: ComponentProps<typeof SignedOutGate>['variant']
  /** False for a page that shows nothing of the user record. */
  readsUser?: boolean
  refreshControl?: ComponentProps<typeof ScrollView>['refreshControl']
  /** Only drawn for those who may see it, so that its queries wait for the session, too. */
  children: ReactNode
}

const ScrollTo = createContext((_y: number) => {})

/** A page of the account's settings: one column of cards that scrolls. */
export function AccountPage(props: AccountPageProps) {
  const {
    title,
    signedOut,
    signedOutMessage,
    variant = 'profile',
    readsUser = signedOut !== undefined,
    refreshControl,
    children,
  } = props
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
 * What came of the last press, at the head of a form. The button may stand far below, with the keyboard over the rest, so
 * the page goes there.
 */
export function PageOutcome({ problem, success = '' }: { problem: string; success?: string }) {
  const scrollTo = useContext(ScrollTo)
  const words = problem || success
  if (words === '') return null
  return (
    // Other words are another view, which tells its place anew.
    <View key={words} onLayout={({ nativeEvent }) => scrollTo(nativeEvent.layout.y)}>
      <Outcome of={{ problem, success }} />
    </View>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.xxl, gap: spacing.lg },
})
