import { View, type ViewProps } from 'react-native'

/** A live region: screen readers read out what appears or changes in it. On Android a bare `View` might be left out. */
export const Announced = (view: ViewProps) => <View collapsable={false} aria-live="polite" {...view} />
