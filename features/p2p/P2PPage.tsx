/*
 * Wraps a P2P screen in the common section page and gives it the footer with the five places of
 * the section. The footer is exported as well, for use without the page.
 */
import type { ReactNode } from 'react'
import { IconCopy, IconMarkets, IconShield, IconTrade, IconWallet } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { SectionFooter, SectionPage } from '#/core/ui/SectionFooter'

/**
 * These props are passed on whole to `SectionPage`. The footer is set after the spread, so the
 * page's own footer wins over one that slips in with them.
 */
interface P2PPageProps {
  /** Left out where the screen draws its own header. */
  title?: string
  headerRight?: () => ReactNode
  children: ReactNode
}

/** A screen of the P2P section, above the bar that leads to its places. */
export const P2PPage = (props: P2PPageProps) => <SectionPage {...props} footer={<P2PFooter />} />

/**
 * The address '/p2p' is also the start of all the other ones, and it alone is marked `exact`.
 * `covers` ties further addresses to a place, such as '/p2p/order' to the one at '/p2p/my-orders'.
 */
export function P2PFooter() {
  const { t } = useTranslation()
  return (
    <SectionFooter
      places={[
        {
          label: t('p2p.footer.market', 'Market'),
          Icon: IconMarkets,
          href: '/p2p',
          exact: true,
          covers: ['/p2p/ad'],
        },
        {
          label: t('p2p.footer.orders', 'Orders'),
          Icon: IconCopy,
          href: '/p2p/my-orders',
          covers: ['/p2p/order'],
        },
        {
          label: t('p2p.footer.ads', 'My Ads'),
          Icon: IconTrade,
          href: '/p2p/my-ads',
          covers: ['/p2p/post-ad'],
        },
        {
          label: t('p2p.footer.merchant', 'Merchant'),
          Icon: IconShield,
          href: '/p2p/merchant/dashboard',
          covers: ['/p2p/merchant'],
        },
        {
          label: t('p2p.footer.pay', 'Pay'),
          Icon: IconWallet,
          href: '/p2p/payment-methods',
          covers: ['/p2p/appeals'],
        },
      ]}
    />
  )
}
