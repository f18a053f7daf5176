import { API_BASE } from '#/core/api/config'

type Piece = { text: string } | { attachment: string }

/** Cuts a message into its texts and the addresses of its attachments, written as [Attachment: address]. */
export function cutMessage(content: string): Piece[] {
  return content
    .split(/\[Attachment:([^\]]+)\]/)
    .map((piece, index) => (index % 2 ? { attachment: piece.trim() } : { text: piece.trim() }))
    .filter((piece) => 'attachment' in piece || piece.text !== '')
}

/** The full address, on our own site or elsewhere on the web; nothing for any other kind. */
export function resolveAttachment(address: string): string | undefined {
  const trimmed = address.trim()
  if (/^\/(?!\/)/.test(trimmed)) return API_BASE.replace(/\/$/, '') + trimmed
  return /^https?:\/\//i.test(trimmed) ? trimmed : undefined
}

export const isPictureAddress = (address: string): boolean =>
  /\.(jpe?g|png|gif|webp|bmp)(\?|$)/i.test(address)

export function attachmentName(address: string): string {
  const name = address.split(/[?#]/)[0]!.split('/').pop()!
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** Some labels begin with a paperclip, which the button draws already. */
export const attachLabel = (label: string): string => label.replace(/^\s*📎\s*/u, '')
