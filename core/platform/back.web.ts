type Handle = () => boolean

const handles: Handle[] = []
/** Where the browser has to stay while back is held. */
const held: { state: unknown; address: string }[] = []

/** In a browser Escape stands for the phone's back, and the back arrow leaves the page as people expect. */
export function onBack(handle: Handle): () => void {
  if (handles.length === 0) window.addEventListener('keydown', onKey, true)
  handles.push(handle)
  return () => {
    handles.splice(handles.lastIndexOf(handle), 1)
    if (handles.length === 0) window.removeEventListener('keydown', onKey, true)
  }
}
// Called in the capture phase: text fields stop their key events.
function onKey(event: KeyboardEvent): void {
  if (event.key === 'Escape' && held.length === 0) handles.findLast((handle) => handle())
}

/** A browser has no way out: the page stays. */
export function leaveOnBack(): () => void {
  const page = { state: window.history.state as unknown, address: window.location.href }
  held.push(page)
  return () => void held.splice(held.indexOf(page), 1)
}

// A window calls its listeners in the order they were added: this one comes before the router's.
window.addEventListener('popstate', (event) => {
  const page = held.at(-1)
  if (!page) return
  event.stopImmediatePropagation()
  window.history.pushState(page.state, '', page.address)
})
