/*
 * Asks for confirmation before a position is turned from long to short or back, and sends the
 * reversal through `useReversePosition`. Whether the dialog shows depends only on `position`,
 * which the parent clears in `onClose`.
 */
import { plain } from '#/core/format/amount'
import { ConfirmModal } from '#/core/overlays/ConfirmModal'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import { useReversePosition } from './positionActions'
import { isLong, titleOf } from './positionFigures'

interface ReverseConfirmProps {
  /** Opens the question; undefined closes it. */
  position: FuturesPosition | undefined
  /**
   * Called on cancel, and also by the action itself once the reversal is through or the exchange
   * has refused it.
   */
  onClose: () => void
}

export function ReverseConfirm({ position, onClose }: ReverseConfirmProps) {
  const { t } = useTranslation()
  const reversing = useReversePosition(position, onClose)
  // Without a position the pair falls to short and long, which is never shown because the question
  // is then undefined.
  const [side, other]: [TextKey, TextKey] =
    position && isLong(position)
      ? ['markets.futures.long', 'markets.futures.short']
      : ['markets.futures.short', 'markets.futures.long']
  const question =
    position &&
    t('markets.futures.positions.reverseQuestion', {
      dir: t(side),
      targetDir: t(other),
      size: plain(position.volume),
    })
  return (
    <ConfirmModal
      visible={position !== undefined}
      onClose={onClose}
      onConfirm={() => position && reversing.run(position)}
      title={t('markets.futures.positions.reversePosition')}
      message={position ? `${question}\n\n${titleOf(position)}` : ''}
      confirmText={t('markets.futures.positions.confirmReverse')}
      cancelText={t('common.cancel')}
      icon="reverse"
      loading={reversing.busy}
    />
  )
}
