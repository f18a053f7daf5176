import { Share } from 'react-native'
import { openOutside } from './unlocked'

/** The system's sheet of apps that take a text. Android knows no link beside it, so the link ends the text. */
export async function shareText(message: string, link?: string): Promise<void> {
  await openOutside(() => Share.share({ message: link === undefined ? message : `${message}\n${link}` }))
}
