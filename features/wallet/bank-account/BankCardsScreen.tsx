/*
 * Shows the user's bank account for payouts, or the form to add or change it, behind a gate for
 * signed-out visitors. All data and actions come from one call of useBankAccount, whose result is
 * handed to the form whole. Messages about success, a missing security factor and the waiting
 * period stand above the card, and the page scrolls up when one of the first two appears.
 */
import { useEffect, useRef, type ComponentRef } from 'react'
import { ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconWallet } from '#/core/icons/icons'
import { StepUpCard } from '#/core/step-up/StepUpParts'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Card, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Empty, GoldNote, SuccessBox } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { BankAccountForm } from './BankAccountForm'
import { SavedAccount } from './SavedAccount'
import { useBankAccount } from './useBankAccount'

/**
 * The hook is called in BankCards and not here, so it starts only when the gate renders its
 * children.
 */
export function BankCardsScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="profile"
      headerTitle={t('account.bankCards.title')}
      title={t('account.bankCards.loginTitle')}
    >
      <BankCards />
    </SignedOutGate>
  )
}

function BankCards() {
  const { t } = useTranslation()
  const bank = useBankAccount()
  // `coolingEnd` goes into the text as it is, so it must already be readable. The note about it is
  // hidden during editing.
  const { account, coolingEnd, editing, factorMissing, success } = bank

  const page = useRef<ComponentRef<typeof ScrollView>>(null)
  // Runs when either value changes, and does nothing while there is no success text and no missing
  // factor. The same success text twice in a row scrolls again only if it was emptied in between.
  useEffect(() => {
    // Success and a missing factor show at the top of the page, far above the button that was pressed.
    if (success !== '' || factorMissing) page.current?.scrollTo({ y: 0 })
  }, [success, factorMissing])

  // While `editing` is true the form replaces QueryView entirely, so a new read of the account, or
  // a failed one, cannot take away the form with what was typed. Otherwise QueryView handles
  // loading and failure, and `isEmpty` goes by the `account` from the hook, not by the raw answer.
  // Both the empty state and the saved account open the form through the same `startAddEdit`.
  return (
    <Screen edges={['bottom']}>
      <ScrollView ref={page} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <SuccessBox text={success} />
        {factorMissing && (
          <StepUpCard
            outline
            text={t('account.bankCards.addSecurityFactor')}
            button={t('account.bankCards.openSecurity')}
            to="/profile/security"
          />
        )}
        {coolingEnd !== undefined && !editing && (
          <GoldNote text={t('account.bankCards.coolingUntil', { time: coolingEnd })} />
        )}
        <Gathered queries={[bank.detail]}>
          <Card>
            {editing ? (
              <BankAccountForm bank={bank} />
            ) : (
              <QueryView
                query={bank.detail}
                isEmpty={() => !account}
                empty={
                  <Empty
                    icon={<IconWallet size={32} color={colors.textMuted} />}
                    title={t('account.bankCards.noCard')}
                    text={t('account.bankCards.noCardDesc')}
                    actionLabel={t('account.bankCards.addBankAccount')}
                    onAction={bank.startAddEdit}
                  />
                }
              >
                {() => account && <SavedAccount account={account} onEdit={bank.startAddEdit} />}
              </QueryView>
            )}
          </Card>
          <Card>
            <Row style={styles.info}>
              <IconWallet size={18} color={colors.green} />
              <Label style={styles.infoText}>{t('account.bankCards.infoNote')}</Label>
            </Row>
          </Card>
        </Gathered>
      </ScrollView>
    </Screen>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  info: { alignItems: 'flex-start', gap: spacing.md },
  infoText: { flex: 1, lineHeight: 18 },
})
