import { router } from 'expo-router'

/**
 * Goes to a tab, from wherever. The tabs lie below all other screens: pushed like one of those they would be there
 * twice, with a second set of live screens under the first.
 */
export function openTab(tab: Tab | `/(tabs)${Tab}`): void {
  router.dismissTo(tab)
}
const tabs = ['/', '/markets', '/trade', '/futures', '/futures?coinM=1', '/wallet'] as const
type Tab = (typeof tabs)[number]

export const isTab = (address: string): address is Tab => tabs.some((tab) => tab === address)
