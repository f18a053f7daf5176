import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { changeDraft, useDraft } from './draft'

/** Opens positions, or reduces them. */
export function ModeSwitch() {
  const { t } = useTranslation()
  const closing = useDraft((draft) => draft.closing)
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
