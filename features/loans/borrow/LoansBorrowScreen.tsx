/*
 * Brings the loan offers, the user's loans and the spot wallet together on one page. The offers
 * come from a plain query, the loans and balances from account queries. Each offer becomes a card
 * that is given the free balance of its coin, and a single `openId` decides which card shows its
 * form. The loans are read here only to count the running ones.
 */
import { useQuery } from '@tanstack/react-query'
import Big from 'big.js'
import { useState } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { IconShield } from '#/core/icons/icons'
import { FirstRows } from '#/core/lists/FirstRows'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { StatTiles } from '#/core/ui/StatTiles'
import { Body, Title } from '#/core/ui/text'
import { loanConfigsQuery, loanOrdersQuery } from '#/features/loans/loanQueries'
import { isLiveLoan } from '#/features/loans/loanRecords'
import { LoansPage } from '#/features/loans/LoansPage'
import { ConfigCard } from './ConfigCard'

export function LoansBorrowScreen() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const configs = useQuery(loanConfigsQuery)
  const loans = useAccountQuery(loanOrdersQuery)
  const wallet = useAccountQuery(spotBalancesQuery).data
  // One id for the whole list means that opening a card shuts the one before: with 3 open, a
  // toggle of 5 leaves just 5 open, and another toggle of 5 leaves none.
  const [openId, setOpenId] = useState<number>()

  // Keeps "nothing" and "not known yet" apart. Signed out the balance is 0; signed in it is
  // undefined until the wallet has loaded, and the card passes that on to its form.
  const free = (coin: string) => (signedIn ? wallet && availableOf(wallet, coin) : new Big(0))
  // Follows the same rule: 0 when signed out, undefined while the loans load. The tile turns only
  // undefined into `--`; because of `??`, a real count of 0 is shown as 0.
  const running = signedIn ? loans.data?.filter(isLiveLoan).length : 0
  return (
    <LoansPage title={t('misc.sitemap.links.loans')}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <StatTiles
          tiles={[
            { value: String(configs.data?.length ?? '--'), label: t('earn.loans.assets') },
            { value: '75%', label: t('earn.loans.maxLtv') },
            { value: String(running ?? '--'), label: t('earn.loans.activeLoans') },
          ]}
        />
        <Row style={styles.banner}>
          <IconShield size={20} color={colors.green} />
          <Body style={styles.words}>{t('loans.subtitle')}</Body>
        </Row>
        <Title>{t('earn.loans.borrow')}</Title>
        <QueryView
          query={configs}
          loading={<SkeletonList flush rows={6} />}
          empty={t('earn.loans.noAssetsTitle')}
          failedText={t('loans.configsLoadFailed')}
        >
          {(list) => (
            <FirstRows items={list}>
              {(config) => (
                <ConfigCard
                  key={config.id}
                  config={config}
                  available={free(config.coinName)}
                  isOpen={config.id === openId}
                  onToggle={() => setOpenId(config.id === openId ? undefined : config.id)}
                />
              )}
            </FirstRows>
          )}
        </QueryView>
      </ScrollView>
    </LoansPage>
  )
}

const styles = StyleSheet.create({
  content: { gap: spacing.md, padding: spacing.lg },
  banner: {
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.greenMuted,
  },
  words: { flex: 1, fontSize: 13, lineHeight: 18 },
})
