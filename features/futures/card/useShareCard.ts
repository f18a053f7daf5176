/*
 * Captures the card on screen as a PNG and passes it to the system's share sheet. Both handlers
 * take the picture anew and go through the same task runner; they differ in what happens if the
 * file can't be shared. view must be attached to the card before a handler is called.
 */
import { useRef } from 'react'
import type { HostInstance } from 'react-native'
import { useTask } from '#/core/actions/useTask'
import { BRAND } from '#/core/api/config'
import { showAlert } from '#/core/overlays/alert'
import { shareFile } from '#/core/platform/openFile'
import { shareText } from '#/core/platform/shareText'
import { pictureOf } from '#/core/platform/viewPicture'
import { registrationLink, shareMessage, type PnlCardData } from './cardRules'

const NO_PICTURE = 'Could not generate card image'

/** One picture at a time, until the system's sheet has closed again. */
export function useShareCard(card: PnlCardData) {
  const view = useRef<HostInstance>(null)
  const { run } = useTask()

  // A failed capture becomes undefined, so both callers answer it with an alert instead of a
  // rejection.
  const handleCapture = async () => {
    const uri = await pictureOf(view, 'pnl-card.png').catch(() => undefined)
    return uri === undefined ? undefined : { uri, type: 'image/png' }
  }

  // target appears only in the sheet's title. Where shareFile reports false, message and link go
  // out as text.
  async function share(target: string) {
    const picture = await handleCapture()
    if (!picture) return showAlert('Share', NO_PICTURE)
    try {
      if (!(await shareFile(picture, `Share to ${target}`)))
        await shareText(shareMessage(card), registrationLink(card))
    } catch {
      // The user sees that no sheet has opened.
    }
  }

  async function download() {
    const picture = await handleCapture()
    if (!picture) return showAlert('Save Image', NO_PICTURE)
    try {
      if (!(await shareFile(picture, `Save ${BRAND} PnL Card`)))
        showAlert('Save Image', 'Sharing is not available on this device.')
    } catch (failure) {
      // Expo puts the name of the failed call before the phone's own reason.
      const { cause = failure } = failure as Error
      // Keeps what follows the last mark: "A Caused by: B" gives B, and a message without the mark
      // stays whole.
      const reason = (cause as Error).message.split('Caused by: ').at(-1)
      showAlert('Error', reason || 'Failed to save')
    }
  }

  return {
    view,
    handleShareApp: (target: string) => void run(() => share(target)),
    handleDownload: () => void run(download),
  }
}
