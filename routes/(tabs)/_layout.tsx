import { Tabs } from 'expo-router/js-tabs'
import { Suspense } from 'react'

export default function TabsLayout() {
  return (
    <Suspense>
      <Tabs screenOptions={{ headerShown: false }}>
        <Tabs.Screen name="index" />
        <Tabs.Screen name="markets" />
        <Tabs.Screen name="trade" />
        <Tabs.Screen name="futures" />
        <Tabs.Screen name="wallet" />
      </Tabs>
    </Suspense>
  )
}
