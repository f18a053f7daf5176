import { useLayoutEffect, useRef, type CSSProperties } from 'react'
import { mayShow, onLanding } from '#/core/ui/fling'
import type { Picture as NativePicture } from './Picture'

/**
 * Puts the picture itself into the row, and keeps it when the row turns to another coin: giving an element another
 * address costs as much as all the texts of a row, even when the picture has been loaded long ago.
 */
export const Picture: typeof NativePicture = ({ address, onError, style }) => {
  const ground = useRef<HTMLDivElement>(null)
  const failed = useRef(onError)
  useLayoutEffect(() => {
    failed.current = onError
  })
  useLayoutEffect(() => {
    let picture: HTMLImageElement | undefined
    let stopWaiting: (() => void) | undefined
    const fail = () => failed.current()
    const show = () => {
      if (picture || !mayShow(address)) return
      picture = take(address)
      picture.addEventListener('error', fail)
      ground.current!.append(picture)
      stopWaiting?.()
    }
    show()
    if (!picture) stopWaiting = onLanding(show)
    return () => {
      stopWaiting?.()
      if (!picture) return
      picture.removeEventListener('error', fail)
      picture.remove()
      keep(address, picture)
    }
  }, [address])
  return <div ref={ground} style={{ flexShrink: 0, ...(style as CSSProperties) }} />
}

/** Pictures that no row shows just now. */
const spare = new Map<string, HTMLImageElement>()
const broken = new WeakSet<HTMLImageElement>()

function take(address: string): HTMLImageElement {
  const known = spare.get(address)
  if (known && spare.delete(address) && !broken.has(known)) return known
  const picture = new Image()
  picture.alt = ''
  picture.draggable = false
  picture.style.cssText = 'display: block; width: 100%; height: 100%; border-radius: inherit'
  picture.addEventListener('error', () => broken.add(picture))
  picture.src = address
  return picture
}

function keep(address: string, picture: HTMLImageElement): void {
  spare.set(address, picture)
  if (spare.size > 500) spare.delete(spare.keys().next().value!)
}
