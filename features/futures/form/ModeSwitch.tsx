import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { changeDraft, useOrderDraft } from './draft'

/** Opens positions, or reduces them. */
export function ModeSwitch() {
  const { t } = useTranslation()
  const closing = useOrderDraft((draft) => draft.closing)
  return (
    <Segmented
      compact
      options={[
        { value: 'open', label: t('markets.futures.form.open') },
        { value: 'close', label: t('markets.futures.form.close') },
      ]}
      value={closing ? 'close' : 'open'}
      onChange={(mode) =>
        changeDraft(mode === 'close' ? { closing: true, orderType: 'market' } : { closing: false })
      }
    />
  )
}
