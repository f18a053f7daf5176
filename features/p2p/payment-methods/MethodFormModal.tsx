/*
 * Shows the form for adding or editing a payment method in a bottom sheet. The type chosen in the
 * draft decides which fields appear and which are marked as needed. `useMethodForm` holds the
 * draft, the upload and the saving, and the components here only draw its state and pass input
 * back to it. The QR code has its own part, since a stored picture and one just picked are shown
 * in different ways.
 */
import type { ComponentProps } from 'react'
import { Image, StyleSheet } from 'react-native'
import { PrivateImage } from '#/core/files/PrivateImage'
import { Chips } from '#/core/inputs/Chips'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled, Row } from '#/core/ui/layout'
import { TextLink } from '#/core/ui/TextLink'
import { FieldLabel } from '#/features/p2p/FieldLabel'
import { formTypeOf, METHOD_CURRENCIES, PAYMENT_METHOD_TYPES, type MethodField } from './methodForms'
import type { PaymentMethod } from './paymentMethods'
import { useMethodForm, type MethodForm } from './useMethodForm'

/**
 * Whether a method is given decides between editing and adding, in the title, the button and the
 * request.
 */
interface MethodFormModalProps {
  visible: boolean
  /** Undefined for a new payment method. */
  method: PaymentMethod | undefined
  /**
   * Also handed to the form as `onSaved`, so the sheet closes the same way after saving as by its
   * cross.
   */
  onClose: () => void
}

/**
 * The form's hook runs in `MethodFields`, inside the sheet, and not here: the draft lives as long
 * as the sheet's content stays mounted.
 */
export function MethodFormModal({ visible, method, onClose }: MethodFormModalProps) {
  const { t } = useTranslation()
  return (
    <BottomSheet
      // A tap beside the sheet must not lose what was typed.
      firm="cross"
      visible={visible}
      onClose={onClose}
      title={t(method ? 'p2p.paymentMethods.editTitle' : 'p2p.paymentMethods.addTitle')}
    >
      <MethodFields method={method} onSaved={onClose} />
    </BottomSheet>
  )
}

const keyboards: Partial<Record<MethodField, ComponentProps<typeof Input>>> = {
  accountName: { autoCapitalize: 'words' },
  bankName: { autoCapitalize: 'words' },
  bankBranch: { autoCapitalize: 'words' },
  email: { keyboardType: 'email-address' },
  phone: { keyboardType: 'phone-pad' },
}

/**
 * Changing the type redraws the fields: PayPal asks for a name and an e-mail address, a bank
 * transfer for six details. A saved type that the form doesn't know matches none of the chips and
 * gets the fields of a bank transfer.
 */
function MethodFields({ method, onSaved }: { method: PaymentMethod | undefined; onSaved: () => void }) {
  const { t } = useTranslation()
  const form = useMethodForm(method, onSaved)
  const { draft, change, labelOf } = form
  // `required` leaves out the account holder's name, which every type needs, so the label below
  // adds `accountName` itself.
  const { fields, required } = formTypeOf(draft.methodType)
  const optional = t('p2p.paymentMethods.optional')
  const labelName = `${t('p2p.paymentMethods.label')} ${optional}`
  // Saving is off during an upload, so that the method isn't sent without the picture just picked.
  // In the inputs, `keyboards` is spread before `value` and `onChangeText`, so an entry there
  // can't cut a field off from the draft.
  return (
    <Form
      of={form}
      button={method ? t('common.save') : form.title}
      disabled={form.uploading}
      onSubmit={form.submitMethod}
    >
      <Labelled label={t('p2p.paymentMethods.methodType')}>
        <Chips
          look="gold"
          options={PAYMENT_METHOD_TYPES.map(({ value }) => ({ value, label: value }))}
          value={draft.methodType}
          onChange={form.setType}
        />
      </Labelled>
      {fields.map((field) => (
        <Labelled
          key={field}
          label={
            <FieldLabel text={labelOf(field)} needed={field === 'accountName' || required.includes(field)} />
          }
        >
          <Input
            autoCorrect={false}
            {...keyboards[field]}
            placeholder={labelOf(field)}
            value={draft.values[field] ?? ''}
            onChangeText={(text) => form.setValue(field, text)}
          />
        </Labelled>
      ))}
      <TextField
        label={labelName}
        maxLength={30}
        placeholder={t('p2p.paymentMethods.labelPlaceholder')}
        value={draft.label}
        onChangeText={(label) => change({ label })}
      />
      <Labelled label={t('p2p.paymentMethods.card.currency')}>
        <Chips
          look="gold"
          options={METHOD_CURRENCIES.map((value) => ({ value, label: value }))}
          value={draft.currency}
          onChange={(currency) => change({ currency })}
        />
      </Labelled>
      <Labelled label={`${t('p2p.paymentMethods.qrCode')} ${optional}`}>
        <QrCode form={form} method={method} />
      </Labelled>
    </Form>
  )
}

/**
 * Goes by the draft, not by the saved method: once the address is emptied the upload button
 * returns, even though the stored method still has its picture until the form is saved.
 */
function QrCode({ form, method }: { form: MethodForm; method: PaymentMethod | undefined }) {
  const { t } = useTranslation()
  const { draft, preview, uploading, pickQr, removeQr } = form
  // During an upload the button stays in place but is disabled, so a second picture can't be
  // picked meanwhile.
  if (draft.qrCodeUrl === '')
    return (
      <Button
        variant="outline"
        title={t(uploading ? 'p2p.paymentMethods.uploading' : 'p2p.paymentMethods.uploadQr')}
        disabled={uploading}
        onPress={pickQr}
      />
    )
  // A saved picture is fetched by the method's id. One just picked isn't stored under that id yet,
  // and a new method has no id at all, so both are drawn from `preview`.
  return (
    <Row style={styles.picture}>
      {method && preview === '' ? (
        <PrivateImage
          fileRef={{ cls: 'p2p-qr', rowId: method.id, legacy: draft.qrCodeUrl }}
          style={styles.preview}
        />
      ) : (
        <Image source={{ uri: preview }} alt={t('p2p.paymentMethods.qrCode')} style={styles.preview} />
      )}
      <TextLink danger role="button" title={t('auth.l3Upload.remove')} onPress={removeQr} />
    </Row>
  )
}

const styles = StyleSheet.create({
  picture: { gap: spacing.lg },
  preview: { width: 72, height: 72, borderRadius: radius.md },
})
