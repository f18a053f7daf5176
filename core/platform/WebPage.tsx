import { useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet } from 'react-native'
import { WebView } from 'react-native-webview'
import { mayLoad, scriptValue, type WebPageProps } from './webPageRules'

/** The one web view of the app, closed to everything that a screen does not ask for. */
export function WebPage(props: WebPageProps) {
  const { ref, label, html = '', baseUrl, file, style, background } = props
  const { scripts = false, storage = false, scrolls = false, holdsTouches = false, onMessage } = props
  const view = useRef<WebView<object>>(null)
  const [restarts, setRestarts] = useState(0)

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

  return (
    <WebView<object>
      // The system may end the page's process to free memory: then the page begins anew.
      key={restarts}
      onRenderProcessGone={() => setRestarts((count) => count + 1)}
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
      nestedScrollEnabled={scrolls || holdsTouches}
      overScrollMode="never"
      bounces={false}
      showsVerticalScrollIndicator={false}
      showsHorizontalScrollIndicator={false}
      setBuiltInZoomControls={file !== undefined}
      setDisplayZoomControls={false}
      androidLayerType="hardware"
      style={[styles.page, { backgroundColor: background }, style]}
      {...(onMessage && { onMessage: ({ nativeEvent }) => onMessage(nativeEvent.data) })}
      {...(props.onLoadEnd && { onLoadEnd: props.onLoadEnd })}
    />
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
