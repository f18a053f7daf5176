import { View, type ViewProps } from 'react-native'

// Tests have no browser inside the app: a page is an empty box under its name.
export const WebView = ({ accessibilityLabel }: ViewProps) => <View accessibilityLabel={accessibilityLabel} />
