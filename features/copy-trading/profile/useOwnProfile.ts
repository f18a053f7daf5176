/*
 * Holds the draft of the profile form and its two actions, saving and changing the picture. Edits
 * and a finished upload both go into `draft`, and nothing reaches the profile until `save` sends
 * it. `untouched` is the state to compare with: it tells whether a newly read record may replace
 * the draft.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useTask } from '#/core/actions/useTask'
import { apiPost } from '#/core/api/client'
import { apiUpload } from '#/core/files/upload'
import { amountReason } from '#/core/inputs/amountReason'
import { pickPhoto } from '#/core/platform/filePicker'
import { useTranslation } from '#/core/texts/i18n'
import { notifyError } from '#/core/ui/toast'
import { QK } from '#/features/copy-trading/copyQueries'
import { ownProfileQuery, type OwnTraderProfile } from '#/features/copy-trading/leadQueries'
import { draftOf, isSame, shareToSend, type ProfileDraft } from './profileRules'

export function useOwnProfile(record: OwnTraderProfile) {
  const { t } = useTranslation()
  const [draft, setDraft] = useState(() => draftOf(record))
  /** The draft as last read or saved. As long as the user hasn't changed it, a new record replaces it. */
  const [untouched, setUntouched] = useState(draft)
  const [shown, setShown] = useState(record)
  // State is set during rendering, so React renders again before the old draft is shown.
  // `setShown` must come first in effect: without it the condition would hold on each pass and
  // never end.
  if (record !== shown) {
    setShown(record)
    if (isSame(draft, untouched)) {
      setDraft(draftOf(record))
      setUntouched(draftOf(record))
    }
  }
  // Builds on the latest draft, so text typed during an upload survives when the new `avatar`
  // arrives.
  const change = (part: Partial<ProfileDraft>) => setDraft((now) => ({ ...now, ...part }))

  const save = useAction({
    name: 'trader-profile',
    safeToRepeat: true,
    title: () => t('copyTrading.profile.title'),
    // Works on the draft given to `run`, not on the current one.
    send: ({ draft: sent, share }: { draft: ProfileDraft; share: string }) =>
      apiPost('/uc/copy-trader/my-profile', {
        nickname: sent.nickname.trim(),
        introduction: sent.introduction.trim(),
        coins: sent.coins.trim(),
        avatar: sent.avatar,
        profitSharePct: share,
      }),
    refresh: (cache) =>
      Promise.all(
        [ownProfileQuery.queryKey, QK.traders, QK.detail].map((queryKey) =>
          cache.invalidateQueries({ queryKey }),
        ),
      ),
    failureText: t('copyTrading.profile.saveFailed'),
    asToast: true,
    successText: () => t('copyTrading.profile.saved'),
    onSuccess(_answer, { draft: sent, share }) {
      // `share` may have been lowered to the cap.
      const saved = { ...sent, profitSharePct: share }
      // Both get the same object, so the draft counts as unchanged and the next record can replace
      // it.
      setUntouched(saved)
      setDraft(saved)
    },
  })

  const upload = useTask()
  // Choosing no photo leaves the draft as it is.
  async function changeAvatar(): Promise<void> {
    const photo = await pickPhoto()
    if (!photo) return
    const { uri, fileName, mimeType } = photo
    const file = { uri, name: fileName || 'avatar.jpg', type: mimeType || 'image/jpeg' }
    change({ avatar: await apiUpload(file) })
  }
  const avatarFailed = (failure: Error) =>
    notifyError(failure.message || t('copyTrading.profile.avatarFailed'))

  return {
    draft,
    change,
    saving: save.busy,
    // With a cap of 50, a typed 80 is sent as 50. An empty field is sent as an empty text, while
    // something that is no number is refused with a reason and sends nothing.
    save: () => {
      const share = shareToSend(draft.profitSharePct, record.profitShareCap)
      if (share === undefined)
        save.refuse(
          amountReason(
            draft.profitSharePct,
            t('copyTrading.profile.shareHint', { cap: record.profitShareCap }),
            t,
          ),
        )
      else save.run({ draft, share })
    },
    uploading: upload.busy,
    // The failure is caught inside the task, which therefore ends normally after the message.
    pickAvatar: () => void upload.run(() => changeAvatar().catch(avatarFailed)),
  }
}
