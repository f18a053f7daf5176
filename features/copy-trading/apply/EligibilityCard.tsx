/*
 * Lists what the exchange asks of a lead trader as rows with a mark, a text and, where something
 * is lacking, a link to the screen that helps. `requirementsOf` decides which rows appear and
 * whether they are met, and `wordsFor` supplies the texts and link targets under the same names.
 * The card keeps no state: it shows the record that it is given.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { maxAmount } from '#/core/format/amount'
import { fmtPrice } from '#/core/format/numbers'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Text } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import type { LeadTraderRequirements } from '#/features/copy-trading/leadQueries'
import { requirementsOf, type Requirement } from './applyRules'

/** The requirements, with a link beside each that isn't met yet. */
export function EligibilityCard({ requirements }: { requirements: LeadTraderRequirements }) {
  const { t } = useTranslation()
  // Words are made for all three requirements, even for those that don't apply. With
  // `requiredMinTrades` 5 and `requiredKycStatus` 0, the rows are deposit and trades, and the
  // words for identity go unused.
  const words = wordsFor(requirements, t)
  return (
    <Card style={styles.card}>
      <Label style={styles.title}>{t('copyTrading.apply.checksTitle')}</Label>
      {requirementsOf(requirements).map(({ name, met }) => {
        // `name` is both the key into the words and the row's React key, which works because
        // `requirementsOf` lists a requirement at most once.
        const { label, detail, fix, open } = words[name]
        return (
          <Row key={name} style={styles.row}>
            <Text style={[styles.mark, met && styles.met]}>{met ? '✓' : '○'}</Text>
            <View style={styles.words}>
              <Body>{label}</Body>
              {detail !== undefined && <Label>{detail}</Label>}
            </View>
            {!met && <TextLink title={fix} onPress={open} />}
          </Row>
        )
      })}
    </Card>
  )
}

interface Words {
  label: string
  /**
   * Left out where there is no progress to show, as for identity; the row then has no second line.
   */
  detail?: string
  fix: string
  open: () => void
}

/**
 * The `Record` over `Requirement` makes the compiler ask for words as soon as a new requirement is
 * added to that type, so the lookup in the card can't come back empty.
 */
function wordsFor(record: LeadTraderRequirements, t: TFunction): Record<Requirement, Words> {
  return {
    deposit: {
      label: t('copyTrading.apply.checkDeposit', { required: fmtPrice(record.requiredUsdt, 2) }),
      detail: t('copyTrading.apply.checkDepositDetail', {
        balance: fmtPrice(maxAmount(record.balanceUsdt, 2), 2),
      }),
      fix: t('content.fees.deposit'),
      open: () => router.push('/wallet/deposit'),
    },
    trades: {
      label: t('copyTrading.apply.checkTrades', { required: record.requiredMinTrades }),
      detail: t('copyTrading.apply.checkTradesDetail', { closed: record.closedTrades }),
      fix: t('p2p.home.col.trade'),
      open: () => router.push('/futures'),
    },
    identity: {
      label: t('copyTrading.apply.checkKyc'),
      fix: t('copyTrading.apply.verify'),
      open: () => router.push('/profile/kyc'),
    },
  }
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { textTransform: 'uppercase', fontSize: 11 },
  row: { gap: spacing.md },
  mark: { width: 16, color: colors.textMuted, fontSize: 15, textAlign: 'center' },
  met: { color: colors.green },
  words: { flex: 1, gap: 2 },
})
