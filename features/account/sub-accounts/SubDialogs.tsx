/*
 * Holds the four dialogs of the sub-accounts screen: create, transfer, sweep and API keys. Which
 * one is visible follows from the single dialog value in the form, so two can never be open at
 * once. Submitting calls back into the same form, which also supplies the busy state and outcome
 * shown inside.
 */
import type Big from 'big.js'
import { StyleSheet } from 'react-native'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { FloatingOutcome } from '#/core/ui/FloatingOutcome'
import { Body, Label } from '#/core/ui/text'
import { SubKeys } from './SubKeys'
import type { SubAccount } from './subRules'
import { TransferFields } from './TransferFields'
import { LONGEST_LABEL, type SubAccountsForm } from './useSubAccounts'

interface SubDialogsProps {
  form: SubAccountsForm
  /**
   * Undefined while the list has not been read; the transfer dialog then works with the account it
   * was opened with.
   */
  subs: SubAccount[] | undefined
  /** The master's own balances, by coin. */
  spot: ReadonlyMap<string, Big> | undefined
}

export function SubDialogs({ form, subs, spot }: SubDialogsProps) {
  const { t } = useTranslation()
  const { dialog } = form
  // With no dialog left, a message still held by the form moves to the strip below the list in
  // MasterView.
  const close = () => form.show(undefined)
  // The sub-account as it is now, not as it was when the dialog opened.
  const current = (opened: SubAccount) => subs?.find(({ id }) => id === opened.id) ?? opened
  // The titles are worked out even while their dialogs are hidden, and the create dialog has no
  // name, hence the check for the field. For an account called "Grid bot" the result is the
  // translated title, a dot and "Grid bot".
  const titleOf = (key: TextKey) => `${t(key)} · ${dialog && 'name' in dialog ? dialog.name : ''}`
  // The cards stay mounted and only their visibility changes, while the contents are built just
  // for the matching kind. That check also tells TypeScript that sub and name exist. Balances in
  // the transfer fields follow the refreshed account, whereas sending, sweeping and the keys use
  // the one the dialog was opened with.
  return (
    <>
      <DialogCard visible={dialog?.kind === 'create'} onClose={close} title={t('subaccount.createTitle')}>
        <Form of={form} button={t('subaccount.create')} onSubmit={form.create} onCancel={close}>
          <TextField
            label={t('account.addresses.labelOptional')}
            placeholder={t('subaccount.labelPlaceholder')}
            value={form.label}
            onChangeText={form.typeLabel}
            maxLength={LONGEST_LABEL}
          />
        </Form>
      </DialogCard>
      <DialogCard
        visible={dialog?.kind === 'transfer'}
        onClose={close}
        title={titleOf('subaccount.transferTitle')}
      >
        {dialog?.kind === 'transfer' && (
          <Form
            of={form}
            button={t('subaccount.transfer')}
            disabled={!form.canSend}
            onSubmit={() => form.send(dialog.sub, dialog.name)}
            onCancel={close}
          >
            <TransferFields form={form} sub={current(dialog.sub)} spot={spot} />
          </Form>
        )}
      </DialogCard>
      <DialogCard visible={dialog?.kind === 'sweep'} onClose={close} title={t('subaccount.pushTitle')}>
        {dialog?.kind === 'sweep' && (
          <Form
            of={form}
            button={t('subaccount.sweepBtn')}
            onSubmit={() => form.sweep(dialog.sub, dialog.name)}
            onCancel={close}
          >
            <Body style={styles.text}>{t('subaccount.pushConfirm')}</Body>
            <Label>{`· ${dialog.name} (#${dialog.sub.id})`}</Label>
          </Form>
        )}
      </DialogCard>
      <DialogCard
        visible={dialog?.kind === 'keys'}
        onClose={close}
        title={titleOf('subaccount.apiKeysTitle')}
      >
        {dialog?.kind === 'keys' && (
          <>
            <SubKeys form={form} sub={dialog.sub} />
            {/* "Revoke" asks no question, so the outcome floats: no key may move under the finger. */}
            <FloatingOutcome {...form} onClose={() => form.show(dialog)}>
              <Button variant="outline" title={t('common.close')} onPress={close} />
            </FloatingOutcome>
          </>
        )}
      </DialogCard>
    </>
  )
}

const styles = StyleSheet.create({
  text: { color: colors.textSecondary, lineHeight: 20 },
})
