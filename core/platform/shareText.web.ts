import { saveToCache } from './cacheFolder'
import { shareFile } from './openFile'

/** Where the browser has no sheet of apps, as most on a computer, a new tab shows the text. */
export async function shareText(message: string, link?: string): Promise<void> {
  const text = link === undefined ? message : `${message}\n${link}`
  if ('share' in navigator) await navigator.share({ text })
  else await shareFile({ uri: await saveToCache('', text, 'text/plain;charset=utf-8') })
}
