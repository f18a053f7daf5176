import { Stack } from 'expo-router'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconCopy, IconHome, IconTrade, IconWallet } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { Screen } from '#/core/ui/Screen'
import { SectionFooter } from '#/core/ui/SectionFooter'

/** One of the screens that the bar below leads to. */
export function LoansPage({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.page}>
      <Screen edges={[]}>
        <Stack.Screen options={{ title }} />
        {children}
      </Screen>
      <LoansFooter />
    </View>
  )
}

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

const styles = StyleSheet.create({ page: { flex: 1 } })
