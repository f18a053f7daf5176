/*
 * Lists the groups and rows of the profile menu as plain data, without any rendering. The profile
 * screen walks through it in order, translates the titles and labels, and fills in the badges. The
 * order here is therefore the order on the screen, and a new entry needs no change elsewhere
 * unless it brings a new kind of badge.
 */
import type { Href } from 'expo-router'
import type { ComponentType } from 'react'
import {
  IconAppearance,
  IconBell,
  IconChat,
  IconChevronRight,
  IconCopy,
  IconFutures,
  IconShield,
  IconStar,
  IconUser,
  IconUsers,
  type IconProps,
} from '#/core/icons/icons'
import type { TextKey } from '#/core/texts/i18n'

/**
 * One row of the menu, naming what to show and where to go.
 */
interface MenuEntry {
  /**
   * Also the row's React key, so it must not occur twice in one group.
   */
  label: TextKey
  /**
   * The component itself and not a rendered element, which leaves size and colour to the row.
   */
  icon: ComponentType<IconProps>
  /**
   * Typed as a route, so it can be passed to the router as it stands.
   */
  href: Href
  /** The setting whose current value is shown beside the label. */
  badge?: 'language' | 'theme'
}

/**
 * Icons repeat, even within a group, so they cannot identify an entry. Only the language and
 * appearance rows carry a `badge`; it names a setting, and the screen looks up the current value
 * under that name. A further badge name has to be added to the type above and to the `badges`
 * object in the screen's `Menu`.
 */
export const profileMenu: { title: TextKey; rows: MenuEntry[] }[] = [
  {
    title: 'markets.forex.account',
    rows: [
      { label: 'auth.kyc.mobileTitle', icon: IconUser, href: '/profile/kyc' },
      { label: 'account.profile.security', icon: IconShield, href: '/profile/security' },
      { label: 'account.bindEmail.title', icon: IconChat, href: '/profile/bind-email' },
      { label: 'account.menu.appLock', icon: IconShield, href: '/profile/app-lock' },
    ],
  },
  {
    title: 'account.section.assets',
    rows: [
      { label: 'wallet.withdraw.addressBook', icon: IconCopy, href: '/profile/addresses' },
      { label: 'account.menu.allowlist', icon: IconShield, href: '/profile/withdrawal-allowlist' },
      { label: 'account.bankCards.title', icon: IconUser, href: '/profile/bank-cards' },
      { label: 'account.apiKeys.title', icon: IconCopy, href: '/profile/api-keys' },
      { label: 'subaccount.statsTotal', icon: IconUsers, href: '/sub-accounts' },
    ],
  },
  {
    title: 'nav.header.menu.activity',
    rows: [
      { label: 'p2p.nav.orders', icon: IconCopy, href: '/orders' },
      { label: 'nav.dashboard.items.futuresReport', icon: IconFutures, href: '/futures-report' },
      { label: 'account.notifications.title', icon: IconBell, href: '/notifications' },
      { label: 'account.messages.title', icon: IconBell, href: '/messages' },
      { label: 'nav.header.items.rewards', icon: IconStar, href: '/rewards' },
    ],
  },
  {
    title: 'nav.footer.support',
    rows: [
      { label: 'account.help.title', icon: IconUsers, href: '/help' },
      { label: 'account.support.tabs.myTickets', icon: IconChat, href: '/support' },
      { label: 'account.feedback.title', icon: IconChat, href: '/feedback' },
      { label: 'misc.announcements.title', icon: IconBell, href: '/announcements' },
    ],
  },
  {
    title: 'home.default.more',
    rows: [
      { label: 'nav.header.items.referral', icon: IconUsers, href: '/referral' },
      { label: 'social.copyTrading.discover.vipBadge', icon: IconShield, href: '/vip' },
      { label: 'account.profile.language', icon: IconUsers, href: '/profile/language', badge: 'language' },
      {
        label: 'account.menu.appearance',
        icon: IconAppearance,
        href: '/profile/appearance',
        badge: 'theme',
      },
      { label: 'account.menu.moreHub', icon: IconChevronRight, href: '/more' },
    ],
  },
]
