import { useLayoutEffect, useRef, type CSSProperties } from 'react'
import type { Picture as NativePicture } from './Picture'

/** One pixel that is not there. */
const NOTHING = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7'

/** One element for one picture after the other, in rows that turn from coin to coin: a new one costs more. */
export const Picture: typeof NativePicture = ({ address, onError, style }) => {
  const element = useRef<HTMLImageElement>(null)
  const failed = useRef(onError)
  useLayoutEffect(() => {
    failed.current = onError
  })
  useLayoutEffect(() => {
    let gone = false
    const show = (source: string) => {
      // Setting the same one again would load it again, too.
      if (!gone && element.current!.src !== source) element.current!.src = source
    }
    const picture = address && fetched(address)
    if (picture && !picture.complete) {
      // The last coin's picture must not stay until this one has come.
      show(NOTHING)
      picture.addEventListener('load', () => show(address))
      picture.addEventListener('error', () => !gone && failed.current())
    } else show(address ?? NOTHING)
    return () => {
      gone = true
    }
  }, [address])
  return <img ref={element} alt="" draggable={false} style={{ flexShrink: 0, ...(style as CSSProperties) }} />
}

/**
 * A browser forgets a picture as soon as nothing holds it. These come back all the time as lists are scrolled, and
 * fetching one again costs more than drawing its row.
 */
const kept = new Map<string, HTMLImageElement>()
function fetched(address: string): HTMLImageElement {
  const known = kept.get(address)
  if (known) return known
  const picture = new Image()
  picture.addEventListener('error', () => kept.delete(address))
  picture.src = address
  kept.set(address, picture)
  if (kept.size > 500) kept.delete(kept.keys().next().value!)
  return picture
}
