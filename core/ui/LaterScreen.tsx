import { Text, View } from 'react-native'

/** Stands at the address of every screen that isn't written yet. It goes with the last of them. */
export function LaterScreen() {
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 }}>
      <Text accessibilityRole="header" style={{ color: '#8a9a92', fontSize: 16, textAlign: 'center' }}>
        This part of the app isn’t built yet.
      </Text>
    </View>
  )
}
