import * as Clipboard from 'expo-clipboard'

/** `sensitive` keeps keys and codes out of the preview that Android shows of what was copied. */
export async function copyText(text: string, { sensitive = false } = {}): Promise<void> {
  await Clipboard.setStringAsync(text, { android: { isSensitive: sensitive } })
}

/** Empty when nothing can be read. */
export const pasteText = (): Promise<string> => Clipboard.getStringAsync().catch(() => '')
