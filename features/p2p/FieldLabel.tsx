import { useTranslation } from '#/core/texts/i18n'
import { colors } from '#/core/theme/theme'
import { Span } from '#/core/ui/text'

interface FieldLabelProps {
  text: string
  needed?: boolean
  optional?: boolean
}

/** For `Labelled`: a label that also says whether the field may stay empty. */
export function FieldLabel({ text, needed = false, optional = false }: FieldLabelProps) {
  const { t } = useTranslation()
  return (
    <Span>
      {text}
      {needed && <Span style={{ color: colors.red }}> *</Span>}
      {optional && <Span style={{ color: colors.textMuted }}> ({t('common.optional')})</Span>}
    </Span>
  )
}
