/*
 * Gives the copy trading screens their common frame: a page with a title, the content and a bar of
 * links to the places of the section. `CopyPage` passes its props on and adds the bar, which is
 * also exported by itself for screens that build their own page.
 */
import type { ReactNode } from 'react'
import { IconCopy, IconHome, IconMarkets, IconTrade, IconUsers } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { SectionFooter, SectionPage } from '#/core/ui/SectionFooter'

interface CopyPageProps {
  title: string
  headerRight?: () => ReactNode
  children: ReactNode
}

/** A screen of the copy trading section, with the section's bar below. */
export const CopyPage = (props: CopyPageProps) => <SectionPage {...props} footer={<CopyTradingFooter />} />

/**
 * '/copy-trading' is also the beginning of the leaderboard, portfolio and orders paths, so Desk is
 * matched exactly to keep it apart from them. Some labels carry an English fallback as the second
 * argument of `t`.
 */
export function CopyTradingFooter() {
  const { t } = useTranslation()
  return (
    <SectionFooter
      places={[
        {
          label: t('copyTrading.footer.desk', 'Desk'),
          Icon: IconMarkets,
          href: '/copy-trading',
          exact: true,
        },
        {
          label: t('copyTrading.footer.discover', 'Discover'),
          Icon: IconUsers,
          href: '/copy-trading/leaderboard',
        },
        {
          label: t('copyTrading.footer.portfolio', 'Portfolio'),
          Icon: IconCopy,
          href: '/copy-trading/portfolio',
        },
        { label: t('copyTrading.footer.orders'), Icon: IconTrade, href: '/copy-trading/orders' },
        { label: t('copyTrading.footer.home', 'Home'), Icon: IconHome, href: '/' },
      ]}
    />
  )
}
