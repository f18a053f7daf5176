import type { Href } from 'expo-router'
import { entryOf, readText } from '#/core/answers/readAnswer'
import type { NotificationItem } from './notificationRecords'

type Place = Href & string

/** How a notification's link begins, and the route that it opens: the link itself when none is given. */
type PathRule = [beginning: RegExp, route?: Place]

// The first rule that fits counts.
const pathRules: PathRule[] = [
  [/^\/support/],
  [/^\/(help|chat)/, '/help'],
  [/^\/messages/, '/messages'],
  [/^\/gift-?card/, '/gift-cards'],
  [/^\/announcement/],
  [/^\/reward/, '/rewards'],
  [/^\/feedback/, '/feedback'],
  [/^\/(vip|fees)/, '/vip'],
  [/^\/deposit/, '/wallet/deposit'],
  [/^\/withdraw/, '/wallet/withdraw'],
  [/^\/spot/, '/(tabs)/trade'],
  [/^\/futures/, '/(tabs)/futures'],
  [/^\/margin/, '/margin'],
  [/^\/forex/, '/forex'],
  [/^\/options/, '/options'],
  [/^\/markets/, '/(tabs)/markets'],
  [/^\/wallet\/(deposit|withdraw|fiat-withdraw|history|transfer|dust)/],
  [/^\/wallet/, '/(tabs)/wallet'],
  [/^\/orders/, '/orders'],
  [/^\/p2p\/merchant($|\?)/, '/p2p/merchant/dashboard'],
  [/^\/p2p\/orders/, '/p2p/my-orders'],
  [/^\/p2p\/(order\/|my-orders|my-ads|appeals|merchant\/apply|merchant\/dashboard|ad\/)/],
  [/^\/p2p/, '/p2p'],
  [/^\/competitions/, '/competitions'],
  [/^\/copy/, '/copy-trading'],
  [/^\/(earn|finance)/, '/earn'],
  [/^\/loan/, '/loans'],
  [/^\/kyc/, '/profile/kyc'],
  [/^\/(security|profile)/, '/profile/security'],
]

// For a notification's words in lower case. To `\b` a dot or a hyphen ends a word, an underscore doesn't.
const wordRules: [wording: RegExp, route: Place][] = [
  [/\bvip\b/, '/vip'],
  [/\b(ticket|support)\b/, '/support'],
  [/gift ?card/, '/gift-cards'],
  [/\b(kyc|identity|verification)\b/, '/profile/kyc'],
  [/\bchat\b|live chat/, '/help'],
  [/\bcompetitions?\b/, '/competitions'],
  [/\b(p2p|appeal)\b/, '/p2p/my-orders'],
  [/\bdeposits?\b/, '/wallet/deposit'],
  [/\bwithdraw(al|als|n|s)?\b/, '/wallet/withdraw'],
  [/\bfeedback\b/, '/feedback'],
  [/\b(orders?|filled|liquidated|liquidation)\b/, '/orders'],
]

const typeRoutes: Record<string, Place> = {
  trading: '/orders',
  account: '/(tabs)/wallet',
  security: '/profile/security',
  PRICE_ALERT: '/price-alerts',
  price_alert: '/price-alerts',
  support: '/support',
  p2p: '/p2p/my-orders',
}

const inboxTypes = ['message', 'messages', 'admin_message']

/** The route of the screen that a notification is about. Some are about none. */
export function routeForNotification(notification: NotificationItem): Place | undefined {
  const { type, title, message, reasonCode, metadata } = notification
  const action = (notification.action ?? '').trim()
  const path = pathRules.find(([beginning]) => beginning.test(action))
  // The web site says /announcement/42, the app /announcements/42.
  if (path) return path[1] ?? (action.replace(/^\/announcement\b/, '/announcements') as Place)
  if (readText(metadata?.source) === 'admin-message' || inboxTypes.includes(type)) return '/messages'
  const words = `${title} ${message} ${reasonCode ?? ''}`.toLowerCase()
  return wordRules.find(([wording]) => wording.test(words))?.[1] ?? entryOf(typeRoutes, type)
}
