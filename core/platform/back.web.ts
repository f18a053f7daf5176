type Handle = () => boolean

const handles: Handle[] = []
let holds = 0

/** Stays on the page that the browser has just left. */
function stay(event: PopStateEvent, page: Page): void {
  event.stopImmediatePropagation()
  window.history.pushState(page.state, '', page.address)
}
interface Page {
  state: unknown
  address: string
}
const currentPage = (): Page => ({ state: window.history.state, address: window.location.href })

/** In a browser Escape stands for the phone's back, and the back arrow leaves the page as people expect. */
export function onBack(handle: Handle): () => void {
  if (handles.length === 0) window.addEventListener('keydown', onKey, true)
  handles.push(handle)
  return () => {
    handles.splice(handles.lastIndexOf(handle), 1)
    if (handles.length === 0) window.removeEventListener('keydown', onKey, true)
  }
}
// Listens before the page does: text fields keep their keys to themselves.
function onKey(event: KeyboardEvent): void {
  if (event.key === 'Escape' && holds === 0) handles.findLast((handle) => handle())
}

export function holdBack(): () => void {
  holds += 1
  const page = currentPage()
  const onPop = (event: PopStateEvent) => stay(event, page)
  // Before the router's own listener, which would open the earlier page.
  window.addEventListener('popstate', onPop, { capture: true })
  return () => {
    holds -= 1
    window.removeEventListener('popstate', onPop, { capture: true })
  }
}
