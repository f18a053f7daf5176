import { StyleSheet } from 'react-native'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'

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
        {availableLabel !== undefined && (
          <Row between style={styles.line}>
            <Label style={styles.available}>{availableLabel}</Label>
            {onMax && <TextLink role="button" title={maxLabel} onPress={onMax} />}
          </Row>
        )}
        <Input
          value={value}
          onChangeText={onChangeText}
          placeholder={placeholder}
          aria-label={t('common.amount')}
          keyboardType="decimal-pad"
        />
      </Form>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({
  line: { gap: spacing.md },
  available: { flexShrink: 1 },
})
