import { router } from 'expo-router'
import { useState } from 'react'
import { useSignedIn } from '#/core/session/session'
import { useFollowedIds } from '#/features/copy-trading/copyQueries'
import type { CopyTrader } from '#/features/copy-trading/copyRows'
import { JoinModal } from './JoinModal'

/** For every screen with a button to copy a trader: who is copied already, what the button does, and its sheet. */
export function useCopying() {
  const signedIn = useSignedIn()
  const [trader, setTrader] = useState<CopyTrader>()
  return {
    followedIds: useFollowedIds(),
    copy: (next: CopyTrader) => (signedIn ? setTrader(next) : router.push('/(auth)/login')),
    // The session may end while the sheet is open.
    sheet: <JoinModal trader={signedIn ? trader : undefined} onClose={() => setTrader(undefined)} />,
  }
}
