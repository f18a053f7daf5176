import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Label } from '#/core/ui/text'

interface FieldLabelProps {
  text: string
  needed?: boolean
  optional?: boolean
}

/** A field's label that also says whether the field may stay empty. */
export function FieldLabel({ text, needed = false, optional = false }: FieldLabelProps) {
  const { t } = useTranslation()
  return (
    <Label>
      {text}
      {needed && <Label style={{ color: colors.red }}> *</Label>}
      {optional && <Label style={{ color: colors.textMuted }}> ({t('common.optional')})</Label>}
    </Label>
  )
}
