import type { RefObject } from 'react'
import type { HostInstance } from 'react-native'
import { captureRef } from 'react-native-view-shot'
import { moveToCache } from './cacheFolder'

/** The address of a PNG picture of this view, as it is on the screen. The view needs `collapsable={false}`. */
export async function pictureOf(view: RefObject<HostInstance | null>, name: string): Promise<string> {
  const taken = await captureRef(view, { format: 'png', quality: 1, result: 'tmpfile' })
  // Moved to where signing out removes it.
  return moveToCache(taken.startsWith('file:') ? taken : `file://${taken}`, name)
}
