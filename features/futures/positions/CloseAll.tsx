/*
 * Offers a link that closes the listed positions after a confirmation. The link opens the
 * question, confirming runs the action with the positions as listed at that moment, and the
 * callback given to useCloseAll hides the question again. While the action is busy, the link is
 * disabled and the modal shows loading.
 */
import { useState } from 'react'
import { ConfirmModal } from '#/core/overlays/ConfirmModal'
import { useTranslation } from '#/core/texts/i18n'
import { TextLink } from '#/core/ui/TextLink'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import { useCloseAll } from './positionActions'

interface CloseAllProps {
  /** The positions that the list shows. Only these are closed. */
  positions: readonly FuturesPosition[]
  /**
   * Serves only to compare lengths. Undefined equals no length, so the flag for useCloseAll is
   * false then.
   */
  all: readonly FuturesPosition[] | undefined
}

export function CloseAll({ positions, all }: CloseAllProps) {
  const { t } = useTranslation()
  const [asking, setAsking] = useState(false)
  // The first argument says whether the list shows as many positions as there are: 3 of 5 gives
  // false, 5 of 5 true.
  const closing = useCloseAll(positions.length === all?.length, () => setAsking(false))
  // Without this, the question would outlive the last position, and be about the next one that is opened.
  if (asking && positions.length === 0 && !closing.busy) setAsking(false)
  return (
    <>
      <TextLink
        role="button"
        title={
          closing.busy ? t('markets.futures.positions.closing') : t('markets.futures.closeAll', 'Close all')
        }
        disabled={closing.busy}
        onPress={() => setAsking(positions.length > 0)}
      />
      <ConfirmModal
        visible={asking}
        onClose={() => setAsking(false)}
        onConfirm={() => closing.run(positions)}
        title={t('markets.futures.positions.closeAllTitle')}
        message={t('markets.futures.positions.closeAllQuestion', { count: positions.length })}
        confirmText={t('markets.futures.closeAll', 'Close All')}
        cancelText={t('common.cancel')}
        confirmVariant="danger"
        icon="close"
        loading={closing.busy}
      />
    </>
  )
}
