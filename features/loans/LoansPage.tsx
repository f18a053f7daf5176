/*
 * Puts a loan screen's title and content into the section page, above a shared footer that leads
 * to the loan screens and home.
 */
import type { ReactNode } from 'react'
import { IconCopy, IconHome, IconTrade, IconWallet } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { SectionFooter, SectionPage } from '#/core/ui/SectionFooter'

/** The frame of the three loan screens that the footer leads to. */
export const LoansPage = (props: { title: string; children: ReactNode }) => (
  <SectionPage {...props} footer={<LoansFooter />} />
)

/**
 * `/loans` is also how the other two loan paths begin, hence `exact`: a match by prefix would mark
 * Borrow on those screens, too.
 */
export function LoansFooter() {
  const { t } = useTranslation()
  return (
    <SectionFooter
      places={[
        { label: t('loans.footer.borrow', 'Borrow'), href: '/loans', Icon: IconWallet, exact: true },
        { label: t('loans.footer.myLoans'), href: '/loans/my-loans', Icon: IconCopy },
        { label: t('loans.footer.history', 'History'), href: '/loans/history', Icon: IconTrade },
        { label: t('loans.footer.home', 'Home'), href: '/', Icon: IconHome },
      ]}
    />
  )
}
