import type Big from 'big.js'
import { StyleSheet } from 'react-native'
import { TextField } from '#/core/inputs/fields'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import { SubKeys } from './SubKeys'
import type { SubAccount } from './subRules'
import { TransferFields } from './TransferFields'
import type { SubAccountsForm } from './useSubAccounts'

interface SubDialogsProps {
  form: SubAccountsForm
  subs: SubAccount[] | undefined
  /** The master's own coins. */
  spot: ReadonlyMap<string, Big> | undefined
}

export function SubDialogs({ form, subs, spot }: SubDialogsProps) {
  const { t } = useTranslation()
  const { dialog } = form
  const close = () => form.show(undefined)
  // As it is now, and not as it was when the dialog opened.
  const current = (opened: SubAccount) => subs?.find(({ id }) => id === opened.id) ?? opened
  const titleOf = (key: string) => `${t(key)} · ${dialog && 'name' in dialog ? dialog.name : ''}`
  return (
    <>
      <DialogCard visible={dialog?.kind === 'create'} onClose={close} title={t('subaccount.createTitle')}>
        <TextField
          label={t('account.addresses.labelOptional')}
          placeholder={t('subaccount.labelPlaceholder')}
          value={form.label}
          onChangeText={form.typeLabel}
        />
        <Buttons form={form} title={t('subaccount.create')} onPress={form.create} />
      </DialogCard>
      <DialogCard
        visible={dialog?.kind === 'transfer'}
        onClose={close}
        title={titleOf('subaccount.transferTitle')}
      >
        {dialog?.kind === 'transfer' && (
          <>
            <TransferFields form={form} sub={current(dialog.sub)} spot={spot} />
            <Buttons
              form={form}
              title={t('subaccount.transfer')}
              disabled={!form.canSend}
              onPress={() => form.send(dialog.sub)}
            />
          </>
        )}
      </DialogCard>
      <DialogCard visible={dialog?.kind === 'sweep'} onClose={close} title={t('subaccount.pushTitle')}>
        {dialog?.kind === 'sweep' && (
          <>
            <Body style={styles.text}>{t('subaccount.pushConfirm')}</Body>
            <Label>{`· ${dialog.name} (#${dialog.sub.id})`}</Label>
            <Buttons form={form} title={t('subaccount.sweepBtn')} onPress={() => form.sweep(dialog.sub)} />
          </>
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
            <ErrorBox text={form.problem} />
            <Button variant="outline" title={t('common.close')} onPress={close} />
          </>
        )}
      </DialogCard>
    </>
  )
}

interface ButtonsProps {
  form: SubAccountsForm
  title: string
  disabled?: boolean
  onPress: () => void
}

function Buttons({ form, title, disabled = false, onPress }: ButtonsProps) {
  const { t } = useTranslation()
  return (
    <>
      <ErrorBox text={form.problem} />
      <Row style={styles.buttons}>
        <Button
          variant="outline"
          title={t('common.cancel')}
          onPress={() => form.show(undefined)}
          style={styles.cancel}
        />
        <Button title={title} loading={form.busy} disabled={disabled} onPress={onPress} style={styles.go} />
      </Row>
    </>
  )
}

const styles = StyleSheet.create({
  text: { color: colors.textSecondary, lineHeight: 20 },
  buttons: { gap: spacing.md, marginTop: spacing.xs },
  cancel: { flex: 1 },
  go: { flex: 1.6 },
})
