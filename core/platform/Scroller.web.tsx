import { useEffect, useRef } from 'react'
import type { Scroller as NativeScroller } from './Scroller'

/** Tells a movement to the list alone; a `ScrollView` in the browser sends it through the whole app. */
export const Scroller: typeof NativeScroller = ({ children, onMove, onHeight }) => {
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const element = box.current!
    const moved = () => onMove(element.scrollTop)
    element.addEventListener('scroll', moved, { passive: true })
    const sizes = new ResizeObserver(() => onHeight(element.clientHeight))
    sizes.observe(element)
    return () => {
      element.removeEventListener('scroll', moved)
      sizes.disconnect()
    }
  }, [onMove, onHeight])
  return (
    <div ref={box} style={{ flex: '1 1 0%', minHeight: 0, overflowY: 'auto', overflowX: 'hidden' }}>
      {children}
    </div>
  )
}
