export function onNetworkChange(tell: (online: boolean) => void): () => void {
  const report = () => tell(navigator.onLine)
  report()
  const events = ['online', 'offline']
  events.forEach((event) => window.addEventListener(event, report))
  return () => events.forEach((event) => window.removeEventListener(event, report))
}
