import { useImperativeHandle, type Ref } from 'react'
import { View, type ViewProps } from 'react-native'

interface PageProps extends ViewProps {
  ref?: Ref<{ injectJavaScript(script: string): void }>
}

/** What the app ran inside its pages, oldest first. */
export const ranInside: string[] = []

// Tests have no browser inside the app: a page is an empty box under its name, which shows how it was set up.
export function WebView({ ref, ...props }: PageProps) {
  useImperativeHandle(ref, () => ({ injectJavaScript: (script) => void ranInside.push(script) }), [])
  return <View {...props} />
}
