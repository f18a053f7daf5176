import { File } from 'expo-file-system'
import { startActivityAsync } from 'expo-intent-launcher'
import * as Sharing from 'expo-sharing'
import { openOutside } from './unlocked'

export const ANDROID_VIEW = 'android.intent.action.VIEW'
export const FLAG_GRANT_READ_URI_PERMISSION = 1

interface CachedFile {
  uri: string
  type?: string | undefined
  /** Apple's name for the type; Android ignores it. */
  uniformType?: string | undefined
}

/** The phone's web view cannot draw a PDF: another app has to. */
export const showsPdf = false

/** The system's sheet of apps that take the file. False when there is no such sheet. */
export async function shareFile(
  { uri, type, uniformType }: CachedFile,
  dialogTitle?: string,
): Promise<boolean> {
  if (!(await Sharing.isAvailableAsync())) return false
  await openOutside(() =>
    Sharing.shareAsync(uri, {
      ...(type && { mimeType: type }),
      ...(uniformType && { UTI: uniformType }),
      ...(dialogTitle && { dialogTitle }),
    }),
  )
  return true
}

/** Shows the file in an app made for its type, which may read this one file. Fails when there is none. */
export async function viewFile({ uri, type }: CachedFile): Promise<void> {
  await openOutside(() =>
    startActivityAsync(ANDROID_VIEW, {
      data: new File(uri).contentUri,
      flags: FLAG_GRANT_READ_URI_PERMISSION,
      ...(type && { type }),
    }),
  )
}
