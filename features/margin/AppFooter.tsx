/*
 * Hands SectionFooter five fixed places, each with a label, an icon and a route. Trade is the one
 * that is framed. Four labels pass an English text along with their key; the one for home passes
 * its key alone.
 */
import { IconFutures, IconHome, IconMarkets, IconTrade, IconWallet } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { SectionFooter } from '#/core/ui/SectionFooter'

/** The app's tab bar, for a screen that covers the real one. */
export function AppFooter() {
  const { t } = useTranslation()
  return (
    <SectionFooter
      places={[
        { label: t('nav.home'), Icon: IconHome, href: '/' },
        { label: t('nav.markets', 'Markets'), Icon: IconMarkets, href: '/markets' },
        { label: t('nav.trade', 'Trade'), Icon: IconTrade, href: '/trade', framed: true },
        { label: t('nav.futures', 'Futures'), Icon: IconFutures, href: '/futures' },
        { label: t('nav.wallet', 'Wallet'), Icon: IconWallet, href: '/wallet' },
      ]}
    />
  )
}
