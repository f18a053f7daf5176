import { Share } from 'react-native'
import { unlocked } from './unlocked'

/** The system's sheet of apps that take a text. Android knows no link beside it, so the link ends the text. */
export async function shareText(message: string, link?: string): Promise<void> {
  await unlocked.wait()
  await Share.share({ message: link === undefined ? message : `${message}\n${link}` })
}
