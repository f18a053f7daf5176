/*
 * Draws the form that adds or edits the bank account for payouts. It holds no state of its own:
 * values, locks, the error and the actions all come in `bank`, and what is typed goes straight
 * back through `bank.type`. Once saving requires a verification, VerifyAccount takes the place of
 * the buttons, while the fields stay in view above it.
 */
import { StyleSheet, View } from 'react-native'
import { Input } from '#/core/inputs/Input'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled, Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Label, Title } from '#/core/ui/text'
import type { BankField } from './bankcardRules'
import type { BankAccount } from './useBankAccount'
import { VerifyAccount } from './VerifyAccount'

interface FieldTexts {
  /**
   * Names the value in `bank.form` that the input shows and that typing changes; it is the key of
   * the row as well.
   */
  field: BankField
  label: TextIn<'account.bankCards'>
  placeholder: TextIn<'account.bankCards'>
  /** True for names of people, banks and places; the other fields hold codes and numbers. */
  words?: boolean
}

/**
 * The fields appear in this order. An entry without `words` gets capitals and the plain keyboard,
 * which suits codes such as an IBAN; a new field for ordinary words needs the flag. The entry
 * `realName` is treated apart below, with its own lock and a hint.
 */
const fields: FieldTexts[] = [
  {
    field: 'realName',
    label: 'accountHolderNameRequired',
    placeholder: 'accountHolderPlaceholder',
    words: true,
  },
  { field: 'bankName', label: 'bankNameLabel', placeholder: 'bankNamePlaceholder', words: true },
  { field: 'country', label: 'country', placeholder: 'countryPlaceholder', words: true },
  { field: 'bankAccount', label: 'accountNumberLabel', placeholder: 'accountNumberPlaceholder' },
  { field: 'iban', label: 'ibanLabel', placeholder: 'ibanPlaceholder' },
  { field: 'swift', label: 'swiftLabel', placeholder: 'swiftPlaceholder' },
  { field: 'routingNumber', label: 'routingLabel', placeholder: 'routingPlaceholder' },
  { field: 'address', label: 'bankAddress', placeholder: 'bankAddressPlaceholder', words: true },
]

export function BankAccountForm({ bank }: { bank: BankAccount }) {
  const { t } = useTranslation()
  // `account` is the saved account, if there is one. It decides between editing and adding: the
  // title, the text of the main button, and whether there is a cancel button at all.
  const { account, nameLocked, verification } = bank
  return (
    <View style={styles.form}>
      <Title style={styles.title}>
        {t(account ? 'account.bankCards.editBankAccount' : 'account.bankCards.addBankAccount')}
      </Title>
      {fields.map(({ field, label, placeholder, ...kind }) => {
        // `readOnly` fixes the whole form, `nameLocked` just the holder's name. With `nameLocked`
        // true and `readOnly` false, the name is grey and cannot be edited while the other fields
        // still can.
        const fixed = bank.readOnly || (field === 'realName' && nameLocked)
        return (
          <Labelled key={field} label={t(`account.bankCards.${label}`)}>
            <Input
              autoCapitalize={kind.words ? 'words' : 'characters'}
              // A keyboard with suggestions would write a letter twice when the app changes it to a capital.
              keyboardType={kind.words ? 'default' : 'visible-password'}
              autoCorrect={false}
              spellCheck={false}
              aria-label={t(`account.bankCards.${label}`)}
              placeholder={t(`account.bankCards.${placeholder}`)}
              value={bank.form[field]}
              onChangeText={(typed) => bank.type(field, typed)}
              editable={!fixed}
              style={fixed && styles.fixed}
            />
            {field === 'realName' && (
              <Label style={styles.hint}>
                {t(nameLocked ? 'account.bankCards.nameLockedHint' : 'account.bankCards.nameUnverifiedHint')}
              </Label>
            )}
          </Labelled>
        )
      })}
      <ErrorBox text={bank.error} />
      {verification ? (
        <VerifyAccount bank={bank} verification={verification} />
      ) : (
        <Row style={styles.buttons}>
          {account && (
            <Button
              variant="outline"
              title={t('common.cancel')}
              disabled={bank.isSending}
              onPress={bank.cancelEdit}
              style={styles.cancel}
            />
          )}
          <Button
            title={t(account ? 'account.bankCards.updateAccount' : 'account.bankCards.saveAccount')}
            loading={bank.isSending}
            onPress={bank.handleSave}
            style={styles.save}
          />
        </Row>
      )}
    </View>
  )
}

/**
 * Beside the cancel button the save button gets two thirds of the free width; on its own it fills
 * the row.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.lg },
  title: { fontSize: 15 },
  fixed: { color: colors.textSecondary },
  hint: { lineHeight: 17 },
  buttons: { gap: spacing.md },
  cancel: { flex: 1 },
  save: { flex: 2 },
})
