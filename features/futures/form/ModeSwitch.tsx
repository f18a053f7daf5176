import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { changeDraft, useOrderDraft } from './draft'

/** Opens positions, or reduces them. */
export function ModeSwitch() {
  const { t } = useTranslation()
  const mode = useOrderDraft(({ closing }) => (closing ? 'close' : 'open'))
  function choose(chosen: typeof mode) {
    if (chosen === mode) return
    changeDraft(chosen === 'close' ? { closing: true, orderType: 'market' } : { closing: false })
    // What the slider made of the money is no share of what is open.
    if (useOrderDraft.getState().percent !== undefined) changeDraft({ amount: '', percent: undefined })
  }
  return (
    <Segmented
      compact
      options={[
        { value: 'open', label: t('markets.futures.form.open') },
        { value: 'close', label: t('markets.futures.form.close') },
      ]}
      value={mode}
      onChange={choose}
    />
  )
}
