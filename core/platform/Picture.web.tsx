import type { CSSProperties } from 'react'
import type { Picture as NativePicture } from './Picture'

export const Picture: typeof NativePicture = ({ address, onError, style }) => (
  <img
    alt=""
    draggable={false}
    src={address}
    onLoad={() => keep(address)}
    onError={onError}
    style={{ flexShrink: 0, ...(style as CSSProperties) }}
  />
)

/**
 * A browser forgets a picture as soon as no element shows it. These come back all the time as lists are scrolled, and
 * fetching one again costs more than drawing its row.
 */
const kept = new Map<string, HTMLImageElement>()
function keep(address: string): void {
  if (kept.has(address)) return
  const picture = new Image()
  picture.src = address
  kept.set(address, picture)
  if (kept.size > 500) kept.delete(kept.keys().next().value!)
}
