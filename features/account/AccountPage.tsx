import { Stack } from 'expo-router'
import type { ComponentProps, ReactNode } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { spacing } from '#/core/theme/theme'
import { Screen } from '#/core/ui/Screen'

interface AccountPageProps {
  /** Names the page in its navigation bar. */
  title: string
  /** What somebody reads who is not signed in; a page without it is open to everybody. */
  signedOut?: string
  signedOutMessage?: string
  refreshControl?: ComponentProps<typeof ScrollView>['refreshControl']
  /** Only drawn for those who may see it, so that its queries wait for the session, too. */
  children: ReactNode
}

/** A page of the account's settings: one column of cards that scrolls. */
export function AccountPage(props: AccountPageProps) {
  const { title, signedOut, signedOutMessage, refreshControl, children } = props
  const page = (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title }} />
      <ScrollView
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl}
      >
        {children}
      </ScrollView>
    </Screen>
  )
  if (signedOut === undefined) return page
  return (
    <SignedOutGate variant="profile" headerTitle={title} title={signedOut} message={signedOutMessage}>
      {page}
    </SignedOutGate>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.xxl, gap: spacing.lg },
})
