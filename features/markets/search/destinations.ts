/*
 * A fixed table of the app's screens becomes a list of search results, which a typed query then
 * narrows. The labels are translated when the list is built, so after a change of language the
 * list has to be built again with the new `t`. Filtering works on that finished list and leaves
 * the table alone, so both the full list and a filtered one keep the table's order.
 */
import type { Href } from 'expo-router'
import { fold } from '#/core/format/text'
import type { TFunction, TextKey } from '#/core/texts/i18n'

export interface SearchDestination {
  key: string
  label: string
  route: Href & string
  /** English words, whatever the app's language. */
  keywords: string
}

/**
 * The fifth member decides which shape an entry has. Without it, `labelKey` must be a known
 * `TextKey`, so a misspelt key fails the type check. With it, any string is accepted as the key
 * and the English words go to `t` as its second argument, as for 'apiKeys' with 'API Keys'.
 */
type Entry =
  | [key: string, labelKey: TextKey, route: Href & string, keywords: string, words?: undefined]
  // English in every language.
  | [key: string, labelKey: string, route: Href & string, keywords: string, words: string]

/**
 * Row order is result order, since nothing sorts later. Keys must stay unique if they are to tell
 * results apart.
 */
const table: Entry[] = [
  ['deposit', 'account.profile.deposit', '/wallet/deposit', 'add funds crypto receive'],
  ['withdraw', 'account.profile.withdraw', '/wallet/withdraw', 'send out cash'],
  ['transfer', 'account.profile.transfer', '/wallet/transfer', 'move between wallets'],
  ['convert', 'nav.footer.convert', '/convert', 'swap exchange flash'],
  ['buy', 'nav.header.menu.buyCrypto', '/fiat-deposit', 'fiat card on-ramp purchase'],
  ['earn', 'nav.header.menu.earn', '/earn', 'stake mining savings yield interest'],
  ['p2p', 'nav.commandPalette.page.p2p', '/p2p', 'peer merchant ads'],
  ['margin', 'nav.commandPalette.page.margin', '/margin', 'leverage borrow'],
  ['futures', 'wallet.history.walletType.contract', '/(tabs)/futures', 'perpetual contract leverage'],
  ['forex', 'account.profile.forex', '/forex', 'cfd currency fx'],
  ['options', 'nav.header.items.options', '/options', 'binary up down'],
  ['stocks', 'nav.header.items.stocks', '/stocks', 'equities shares'],
  ['copy', 'home.default.quickActions.copyTrade', '/copy-trading', 'follow trader social'],
  ['launchpad', 'home.default.quickActions.launchpad', '/launchpad', 'ieo token sale'],
  ['loans', 'nav.dashboard.items.loans', '/loans', 'borrow collateral'],
  ['giftcards', 'nav.header.items.giftCards', '/gift-cards', 'present voucher'],
  ['rewards', 'nav.commandPalette.page.rewards', '/rewards', 'tasks points bonus'],
  ['compete', 'nav.compete', '/competitions', 'competition tournament leaderboard'],
  ['vip', 'social.copyTrading.discover.vipBadge', '/vip', 'tier level fees'],
  ['referral', 'nav.header.items.referral', '/referral', 'invite friends commission'],
  ['orders', 'p2p.nav.orders', '/orders', 'history open trades'],
  ['wallet', 'nav.footer.wallet', '/(tabs)/wallet', 'balance assets portfolio'],
  ['security', 'account.profile.security', '/profile/security', '2fa password lock'],
  ['kyc', 'auth.kyc.mobileTitle', '/profile/kyc', 'verify identity document'],
  ['apiKeys', 'account.profile.apiKeys', '/profile/api-keys', 'api keys developer', 'API Keys'],
  ['appearance', 'account.menu.appearance', '/profile/appearance', 'theme dark light colorblind'],
  ['messages', 'account.messages.title', '/messages', 'messages inbox notifications mail'],
  ['feedback', 'account.feedback.title', '/feedback', 'feedback bug suggestion review'],
  ['help', 'account.help.title', '/help', 'help center faq guide'],
  ['support', 'account.support.titleHeader', '/support', 'support help chat ticket'],
  ['announcements', 'misc.announcements.title', '/announcements', 'announcements news updates'],
  ['priceAlerts', 'alerts.title', '/price-alerts', 'price alerts target notification', 'Price Alerts'],
]

/** Every part of the app that search can open, named in the current language. */
export const searchDestinations = (t: TFunction): SearchDestination[] =>
  table.map(([key, labelKey, route, keywords, words]) => ({
    key,
    label: words === undefined ? t(labelKey) : t(labelKey, words),
    route,
    keywords,
  }))

/**
 * A query that folds to nothing keeps the whole list, because every string includes the empty one.
 * No match gives an empty array, and the list passed in is not changed.
 */
export function filterSearchDestinations(
  destinations: readonly SearchDestination[],
  query: string,
): SearchDestination[] {
  // Folded once, outside the loop, and in the same way as the text it is compared with; folding
  // just one side would lose matches.
  const wanted = fold(query)
  // The query must occur as one unbroken piece: 'funds crypto' finds the deposit entry through its
  // keywords, but 'crypto funds' doesn't. Keywords let 'swap' find the convert screen even when
  // its label is in another language.
  return destinations.filter(({ label, keywords }) => fold(`${label}\n${keywords}`).includes(wanted))
}
