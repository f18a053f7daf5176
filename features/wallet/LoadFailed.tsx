import { useTranslation } from 'react-i18next'
import { Button } from '#/core/ui/Button'
import { ErrorBox } from '#/core/ui/states'

/** Inside a card, in place of what could not be read. */
export function LoadFailed({ text, onRetry }: { text?: string; onRetry: () => void }) {
  const { t } = useTranslation()
  return (
    <>
      <ErrorBox text={text ?? t('common.loadError')} />
      <Button size="sm" variant="outline" title={t('common.retry')} onPress={onRetry} />
    </>
  )
}
