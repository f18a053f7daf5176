/*
 * Draws a bottom sheet with one amount field and one submit button and keeps no state of its own.
 * The typed text comes in as `value` and goes out through `onChangeText`, so a key press shows
 * once the parent passes the new text back.
 */
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { Label } from '#/core/ui/text'

interface InputSheetProps {
  visible: boolean
  title: string
  hint?: string | undefined
  placeholder: string
  value: string
  onChangeText: (typed: string) => void
  onClose: () => void
  onSubmit: () => void
  submitting: boolean
  submitLabel: string
  availableLabel?: string | undefined
  /**
   * Left undefined where there is no maximum to offer, as when adding collateral; it reaches
   * AmountField unchanged, beside a `maxLabel` that falls back to 'MAX'.
   */
  onMax?: (() => void) | undefined
  maxLabel?: string
}

/** Asks for one amount. */
export function InputSheet(props: InputSheetProps) {
  const { t } = useTranslation()
  const { visible, title, hint, placeholder, value, onChangeText, onClose, onSubmit } = props
  const { submitting, submitLabel, availableLabel, onMax, maxLabel = 'MAX' } = props
  return (
    <BottomSheet visible={visible} onClose={onClose} title={title}>
      <Form of={{ busy: submitting }} button={submitLabel} onSubmit={onSubmit}>
        {hint !== undefined && <Label>{hint}</Label>}
        <AmountField
          label={t('common.amount')}
          note={availableLabel}
          value={value}
          onChangeText={onChangeText}
          placeholder={placeholder}
          onMax={onMax}
          maxLabel={maxLabel}
        />
      </Form>
    </BottomSheet>
  )
}
