import type { PrivateFileRef } from '#/core/files/privateFiles'

export interface Message {
  id: string
  /** What the system says stands in the middle, without a bubble. */
  from: 'own' | 'other' | 'system'
  text: string
  /** Above the bubble: who wrote it, and when. */
  heading?: string
  /** Inside the bubble, below everything else. */
  time?: string
  /** Stands above the text, which is its caption. */
  picture?: PrivateFileRef | undefined
  /** Stands below the text. */
  attachment?: PrivateFileRef | undefined
}

/** What is in the composer when the user presses Send. */
export interface Draft<File> {
  text: string
  file: File | undefined
  /** The id of the last message before this one. */
  after?: string | undefined
}

/** Whether a message agrees with this draft in all that it tells. */
export const isLike = ({ text, file }: Draft<unknown>, message: Message): boolean =>
  message.from === 'own' &&
  message.text.trim() === text &&
  Boolean(message.picture ?? message.attachment) === (file !== undefined)
