import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { changeDraft, useOrderDraft } from './draft'

/** Switches the form between opening positions and closing them. */
export function ModeSwitch() {
  const { t } = useTranslation()
  const mode = useOrderDraft(({ closing }) => (closing ? 'close' : 'open'))
  function choose(chosen: typeof mode) {
    if (chosen === mode) return
    changeDraft(chosen === 'close' ? { closing: true, orderType: 'market' } : { closing: false })
    // The slider takes a share of the balance in one mode, and of the open position in the other.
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
