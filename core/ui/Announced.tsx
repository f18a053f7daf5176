import { View, type ViewProps } from 'react-native'

/** What appears or changes in it is read out. Android leaves out views that only arrange others, and their wish with them. */
export const Announced = (view: ViewProps) => <View collapsable={false} aria-live="polite" {...view} />
