import { useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { WebPageProps } from './webPageRules'

/** Gives a page in a frame the same two ways to talk that it has inside the phone's web view. */
const bridge = `<script>
ReactNativeWebView = { postMessage: (text) => parent.postMessage(String(text), '*') }
// A call can come before the page has read what it calls.
addEventListener('message', ({ source, data }) => source === parent && window[data.name]?.(...data.given))
</script>`
/** Sends every link to a new window, which the sandbox refuses: the page stays where it is. */
const stay = '<base target="_blank">'
/** Lets relative links lead nowhere. Otherwise they would be addresses of the app, and open it in the frame. */
const alone = '<base href="about:srcdoc">'

/**
 * In the browser a page stands in a sandboxed frame of an origin of its own: it sees nothing of the app, opens no
 * window and moves no other page.
 */
export function WebPage(props: WebPageProps) {
  const { ref, label, html = '', file, scripts, scrolls, background } = props
  const frame = useRef<HTMLIFrameElement>(null)
  const [seen, setSeen] = useState(false)

  useImperativeHandle(
    ref,
    () => ({ call: (name, ...given) => frame.current?.contentWindow?.postMessage({ name, given }, '*') }),
    [],
  )
  const receive = useEffectEvent(({ source, data }: MessageEvent) => {
    if (source === frame.current?.contentWindow && typeof data === 'string') props.onMessage?.(data)
  })
  // Effects run only in a tab that is seen. So no page says anything in a hidden one, where nobody listens.
  useLayoutEffect(() => {
    const listener = (event: MessageEvent) => receive(event)
    window.addEventListener('message', listener)
    // eslint-disable-next-line react/set-state-in-effect
    setSeen(true)
    return () => window.removeEventListener('message', listener)
  }, [])

  const base = props.mayOpen ? (props.baseUrl === undefined ? alone : '') : stay
  const additions = base + (scripts ? bridge : '')
  const fill = { border: 0, width: '100%', height: '100%', background }
  if (!seen) return null
  return (
    <View style={styles.page}>
      {file === undefined ? (
        <iframe
          ref={frame}
          title={label}
          sandbox={scripts ? 'allow-scripts' : ''}
          srcDoc={html.replace(/^\s*(<!doctype[^>]*>)?/i, (start) => start + additions)}
          scrolling={scrolls ? 'auto' : 'no'}
          onLoad={props.onLoadEnd}
          style={fill}
        />
      ) : (
        // The type keeps the browser from treating the file as a page.
        <embed title={label} type="application/pdf" src={file} onLoad={props.onLoadEnd} style={fill} />
      )}
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
