import { useContext, useEffect, useEffectEvent } from 'react'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { onBack } from '#/core/platform/back'
import { useTypedPage } from '#/core/ui/typedPages'

/**
 * For a page of several steps: while a later one shows, the system's back does what the page's own "Back" or "Cancel" does.
 * `goBack` is undefined at the first step, where the system's back leaves the page.
 */
export function useStepBack(goBack: (() => unknown) | undefined): void {
  const inFront = useContext(ScreenInFront)
  const handle = useEffectEvent(() => {
    if (!inFront || !goBack) return false
    goBack()
    return true
  })
  // Listens from the beginning, not only from a later step on: a dialog above the page has to hear of the press first.
  useEffect(() => onBack(() => handle()), [])

  // What was typed at the steps before is still there, though its fields are gone: no link may close the page.
  useTypedPage(goBack !== undefined)
}
