import { useEffect, useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { WebView } from 'react-native-webview'
import { phone } from '#/core/platform/phone'
import { colors } from '#/core/theme/theme'
import { LoadFailed } from './states'
import { mayLoad, scriptValue, type WebPageProps } from './webPageRules'

const hasWebView = () => phone?.hasWebView() ?? true

/** The one web view of the app, closed to everything that a screen does not ask for. */
export function WebPage(props: WebPageProps) {
  const { ref, label, html = '', baseUrl, file, background } = props
  const { scripts = false, storage = false, scrolls = false, onMessage } = props
  const view = useRef<WebView<object>>(null)
  const [available, setAvailable] = useState(hasWebView)
  const [restarts, setRestarts] = useState(0)
  const beginAnew = () => setRestarts((count) => count + 1)
  const cameDown = useRef({ x: 0, y: 0 })
  const [held, setHeld] = useState(false)

  useImperativeHandle(
    ref,
    () => ({
      call: (name, ...given) =>
        view.current?.injectJavaScript(
          `window[${scriptValue(name)}](${given.map(scriptValue).join(',')});true;`,
        ),
    }),
    [],
  )
  useEffect(() => {
    if (!available) props.onLoadEnd?.()
  })

  if (!available)
    return (
      <View style={[styles.page, styles.failed]}>
        <LoadFailed alone onRetry={() => setAvailable(hasWebView())} />
      </View>
    )
  return (
    <WebView<object>
      // The page begins anew when the system has ended its process to free memory, and when a link led to nothing:
      // there is no way back from there.
      key={restarts}
      onRenderProcessGone={beginAnew}
      onError={beginAnew}
      ref={view}
      accessibilityLabel={label}
      source={file === undefined ? { html, ...(baseUrl !== undefined && { baseUrl }) } : { uri: file }}
      // An address outside this list would be handed to the system, which opens it: so all of them pass here,
      // and the line below decides.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url, isTopFrame }) => mayLoad(url, props, isTopFrame === false)}
      javaScriptEnabled={scripts}
      domStorageEnabled={storage}
      allowFileAccess={file !== undefined}
      allowFileAccessFromFileURLs={false}
      allowUniversalAccessFromFileURLs={false}
      setSupportMultipleWindows={false}
      javaScriptCanOpenWindowsAutomatically={false}
      thirdPartyCookiesEnabled={false}
      mixedContentMode="never"
      saveFormDataDisabled
      webviewDebuggingEnabled={__DEV__}
      scrollEnabled={scrolls}
      // Without `scrolls`, a drag up or down moves the screen around the page; across or with two fingers, the page.
      nestedScrollEnabled={scrolls || held}
      onTouchStart={({ nativeEvent: { pageX, pageY, touches } }) => {
        cameDown.current = { x: pageX, y: pageY }
        setHeld(touches.length > 1)
      }}
      onTouchMove={({ nativeEvent: { pageX, pageY } }) => {
        const across = Math.abs(pageX - cameDown.current.x)
        if (across > 8 && across > 2 * Math.abs(pageY - cameDown.current.y)) setHeld(true)
      }}
      onTouchEnd={() => setHeld(false)}
      onTouchCancel={() => setHeld(false)}
      overScrollMode="never"
      bounces={false}
      showsVerticalScrollIndicator={false}
      showsHorizontalScrollIndicator={false}
      // Charts have letters of fixed size. Larger ones would cover what is drawn.
      {...(scripts && { textZoom: 100 })}
      setBuiltInZoomControls={file !== undefined}
      setDisplayZoomControls={false}
      androidLayerType="hardware"
      style={[styles.page, { backgroundColor: background }]}
      {...(onMessage && { onMessage: ({ nativeEvent }) => onMessage(nativeEvent.data) })}
      {...(props.onLoadEnd && { onLoadEnd: props.onLoadEnd })}
    />
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // Some charts are dark in both palettes, and the words are not.
  failed: { backgroundColor: colors.bg },
})
