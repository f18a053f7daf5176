/*
 * Puts a question between a button and the closing of all positions. The caller draws the button
 * from the title, state and handler it is given; pressing it opens the question, and confirming
 * hands the positions of that moment to `useCloseAll`, whose `busy` then drives both the button
 * and the dialog.
 */
import { useState, type ReactNode } from 'react'
import { ConfirmModal } from '#/core/overlays/ConfirmModal'
import { useTranslation } from '#/core/texts/i18n'
import type { ForexPosition } from './forexRecords'
import { useCloseAll } from './positionActions'

interface CloseAllProps {
  positions: readonly ForexPosition[]
  quiet?: boolean
  /** The button that opens the question. */
  children: (button: { title: string; disabled: boolean; onPress: () => void }) => ReactNode
}

export function CloseAll({ positions, quiet = false, children }: CloseAllProps) {
  const { t } = useTranslation()
  const [asking, setAsking] = useState(false)
  const closing = useCloseAll({ quiet })
  const title = t('markets.forex.closeAll')
  // The question ends with the last position, and must not come back for one that is opened later.
  if (asking && positions.length === 0) setAsking(false)
  return (
    <>
      {children({
        title: closing.busy ? t('common.loading') : title,
        disabled: closing.busy,
        onPress: () => setAsking(true),
      })}
      <ConfirmModal
        visible={asking || closing.busy}
        onClose={() => setAsking(false)}
        onConfirm={() => {
          // From here `busy` alone keeps the dialog up, so it goes away when the run ends. Were
          // `asking` still true, the question would stand there again after a run that left
          // positions open.
          setAsking(false)
          closing.run(positions)
        }}
        title={t('markets.forex.closeAllTitle')}
        message={t('markets.forex.closeAllQuestion', { count: positions.length })}
        confirmText={title}
        cancelText={t('common.cancel')}
        confirmVariant="danger"
        icon="close"
        loading={closing.busy}
      />
    </>
  )
}
