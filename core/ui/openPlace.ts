import { router, type Href } from 'expo-router'

/**
 * Goes to a tab, from wherever. The tabs lie below all other screens: pushed like one of those they would be there
 * twice, with one set of live screens under the other.
 */
export const openTab = (tab: Tab): void => router.dismissTo(tab)

const tabs = ['/', '/markets', '/trade', '/futures', '/futures?coinM=1', '/wallet'] as const
type Tab = (typeof tabs)[number]

export const isTab = (address: string): address is Tab => tabs.some((tab) => tab === address)

/**
 * Goes to a place of the app, whether tab or screen. Each is there once: one that lies below already comes up as it
 * was, with all that was typed there.
 */
export function openPlace(address: Href & string): void {
  const place = address.replace('/(tabs)', '')
  if (isTab(place)) openTab(place)
  else router.navigate(address, { dangerouslySingular: true })
}
