import { useEffect, useLayoutEffect, useRef } from 'react'
import type { Scroller as NativeScroller } from './Scroller'

/** Tells a movement to the list alone; a `ScrollView` in the browser sends it through the whole app. */
export const Scroller: typeof NativeScroller = ({ children, onMove, onHeight, content }) => {
  const box = useRef<HTMLDivElement>(null)
  const shown = useRef(content)
  useLayoutEffect(() => {
    // Not when a tab only comes back into sight.
    if (shown.current !== content) box.current!.scrollTop = 0
    shown.current = content
  }, [content])
  useEffect(() => {
    const element = box.current!
    const moved = (event: Event) => {
      if (event.target !== element) return
      // React and React Native look for somebody to tell on every frame of a fling.
      event.stopPropagation()
      onMove(element.scrollTop)
    }
    const options = { capture: true, passive: true }
    window.addEventListener('scroll', moved, options)
    const sizes = new ResizeObserver(() => onHeight(element.clientHeight))
    sizes.observe(element)
    return () => {
      window.removeEventListener('scroll', moved, options)
      sizes.disconnect()
    }
  }, [onMove, onHeight])
  return (
    // `contain`: whoever taps beside the list does not have to wait until all of its rows have been asked.
    <div
      ref={box}
      style={{ flex: '1 1 0%', minHeight: 0, overflowY: 'auto', overflowX: 'hidden', contain: 'content' }}
    >
      {children}
    </div>
  )
}
