/*
 * Shows which bank account a manual sale is paid to, and the way to add one if there is none. The
 * account comes from the sell form, which reads and maps it; nothing here changes the form. While
 * a waiting period runs for the account, a note tells when it ends, and the form keeps its button
 * disabled for as long.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Selector } from '#/core/inputs/Selector'
import { ListPickerModal } from '#/core/overlays/ListPickerModal'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Labelled } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { GoldNote, Loading } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { cardLine, type PayoutCard } from './sellRules'
import type { SellForm } from './useSell'

export function PayoutAccount({ form }: { form: SellForm }) {
  const { t } = useTranslation()
  const { payout, card, coolingEnd } = form
  // Emptiness is judged by the mapped card and not by the answer, since an answer can arrive
  // without an account in it. The note stands outside the QueryView and depends on the form alone,
  // so a waiting period learnt from a refused sale shows here too.
  return (
    <Labelled label={t('wallet.fiatWithdraw.payoutBankAccount')} style={styles.payout}>
      <QueryView query={payout} loading={<Loading pad={12} />} isEmpty={() => !card} empty={<NoAccount />}>
        {() => card && <Account card={card} />}
      </QueryView>
      {card && coolingEnd !== undefined && (
        <GoldNote framed text={t('wallet.fiatWithdraw.payoutCardCooling', { time: coolingEnd })} />
      )}
    </Labelled>
  )
}

function Account({ card }: { card: PayoutCard }) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  // Serves both to dismiss the picker and to choose in it: the single account is the selected one
  // already, so a choice has nothing to store.
  const close = () => setOpen(false)
  const title = t('wallet.fiatWithdraw.selectBankAccount')
  // A card without a bank name shows the title in its place, and one without a number leaves out
  // the second line. The picker compares options as text, hence the id turned into a string for
  // both the option and the selection.
  return (
    <>
      <Selector framed name={`${title}: ${card.bankName}`} onPress={() => setOpen(true)}>
        <View style={styles.account}>
          <Body style={styles.bank}>{card.bankName || title}</Body>
          {card.accountNumber !== '' && <Label>{cardLine(card)}</Label>}
        </View>
      </Selector>
      <ListPickerModal
        visible={open}
        title={title}
        options={[
          { value: `${card.id}`, label: card.bankName || t('account.bankCards.title'), sub: cardLine(card) },
        ]}
        selected={`${card.id}`}
        onClose={close}
        onSelect={close}
      />
    </>
  )
}

function NoAccount() {
  const { t } = useTranslation()
  return (
    <View style={styles.none}>
      <Label style={styles.noneText}>{t('wallet.fiatWithdraw.noBankAccount')}</Label>
      <TextLink
        title={t('wallet.fiatWithdraw.addBankAccount')}
        onPress={() => router.push('/profile/bank-cards')}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  payout: { gap: spacing.sm },
  account: { flex: 1, minWidth: 0, gap: 2, paddingVertical: spacing.sm },
  bank: { fontFamily: type.sansBold, fontSize: 15 },
  none: { gap: spacing.md, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  noneText: { lineHeight: 18 },
})
