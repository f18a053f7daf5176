/*
 * Puts the form for creating or changing an API key into a bottom sheet. The subject decides
 * whether the sheet is open and which wording it uses. `useKeyForm` holds the fields and does the
 * saving, while the components here draw its values and hand input back to it. The sheet follows a
 * running save by its name, `SAVE_KEY`, and cannot be closed until that ends.
 */
import { StyleSheet } from 'react-native'
import { useIsRunning } from '#/core/actions/running'
import { Chip } from '#/core/inputs/Chip'
import { CodeField, TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Labelled, Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import type { ApiKeyRecord, CreatedApiKey } from './apiKeyQueries'
import { GRANTABLE_PERMS } from './apiKeyRules'
import { SAVE_KEY, useKeyForm } from './useKeyForm'

interface KeyFormSheetProps {
  /** The key to change, or "new"; the sheet is closed while it is undefined. */
  subject: ApiKeyRecord | 'new' | undefined
  /**
   * Not called while a save is running, even if the user tries to close the sheet.
   */
  onClose: () => void
  /**
   * Called without a key when there is no secret to show.
   */
  onSaved: (created?: CreatedApiKey) => void
}

export function KeyFormSheet({ subject, onClose, onSaved }: KeyFormSheetProps) {
  const { t } = useTranslation()
  // Looked up by name because the form's own `busy` lives in `KeyForm`, below this component.
  const saving = useIsRunning(SAVE_KEY)
  // Undefined both for a new key and for a closed sheet, so `visible` has to look at `subject`
  // itself.
  const editingKey = subject === 'new' ? undefined : subject
  return (
    <BottomSheet
      visible={subject !== undefined}
      // Stays open while saving: the answer may hold the secret of a new key.
      onClose={() => !saving && onClose()}
      title={t(editingKey ? 'account.apiKeys.editModalTitle' : 'account.apiKeys.createModalTitle')}
    >
      <KeyForm editingKey={editingKey} onSaved={onSaved} />
    </BottomSheet>
  )
}

function KeyForm({
  editingKey,
  onSaved,
}: {
  editingKey: ApiKeyRecord | undefined
  onSaved: KeyFormSheetProps['onSaved']
}) {
  const { t } = useTranslation()
  // One object for the whole form: `Form` and each chip get it too, so they all work on the same
  // state.
  const form = useKeyForm(editingKey, onSaved)
  // A text for the button, unlike the flag of the same name in `KeyFormSheet`.
  const saving = t(editingKey ? 'account.apiKeys.saving' : 'account.apiKeys.creating')
  const save = t(editingKey ? 'account.apiKeys.saveChanges' : 'account.apiKeys.createApiKey')
  // The code field comes and goes with `needsTotp`, which can change with every press on a
  // permission: adding Trade to a key that only reads brings it up, and taking Trade away removes
  // it.
  return (
    <Form of={form} button={form.busy ? saving : save} onSubmit={form.submit}>
      <TextField
        label={t('account.apiKeys.label')}
        placeholder={t('account.apiKeys.labelPlaceholder')}
        maxLength={64}
        value={form.label}
        onChangeText={form.setLabel}
      />
      <Labelled label={t('account.apiKeys.permissionsLabel')}>
        <Row style={styles.chips}>
          {GRANTABLE_PERMS.map((name) => (
            <PermChip key={name} name={name} form={form} />
          ))}
        </Row>
        <Label style={styles.hint}>{t('account.apiKeys.noWithdrawNote')}</Label>
      </Labelled>
      <Labelled label={`${t('account.apiKeys.ipWhitelist')} · ${t('common.optional')}`}>
        <Input
          multiline
          aria-label={t('account.apiKeys.ipWhitelist')}
          placeholder={t('account.apiKeys.ipPlaceholder')}
          autoCorrect={false}
          spellCheck={false}
          value={form.addresses}
          onChangeText={form.setAddresses}
          style={styles.addresses}
        />
        <Label style={styles.hint}>{t('account.apiKeys.ipWhitelistHint')}</Label>
      </Labelled>
      {form.needsTotp && (
        <CodeField
          label={t('account.apiKeys.twoFaCode')}
          placeholder={t('account.apiKeys.twoFaPlaceholder')}
          value={form.code}
          onCode={form.setCode}
        />
      )}
    </Form>
  )
}

function PermChip({ name, form }: { name: string; form: ReturnType<typeof useKeyForm> }) {
  const { t } = useTranslation()
  // The permission's name in small letters ends the text key: 'Read' looks up
  // `account.apiKeys.permissions.read`.
  const text = t(`account.apiKeys.permissions.${name.toLowerCase()}`, name)
  const chosen = form.chosen.includes(name)
  // The tick is only in the label. `name` stays the same, so the chip can be found as "Trade"
  // whether it is chosen or not.
  return (
    <Chip
      active={chosen}
      name={text}
      label={chosen ? `✓ ${text}` : text}
      onPress={() => form.togglePerm(name)}
    />
  )
}

/**
 * Android would otherwise centre the text in the tall address field, where iOS starts at the top.
 */
const styles = StyleSheet.create({
  chips: { gap: spacing.sm },
  hint: { lineHeight: 17, letterSpacing: 0 },
  addresses: { minHeight: 84, textAlignVertical: 'top' },
})
