/*
 * Keeps the state of the merchant form and sends it, either as a first application or as a change
 * to an existing profile. `isMerchant` picks the request, the texts and whether a repeat is
 * allowed. The draft starts from the stored record, a logo upload writes its path into it, and
 * `submit` builds the request from draft and record. Applications go through `applyOnce`, which
 * looks for an earlier one first.
 */
import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { ifReadable } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { apiPost, holdSession } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { IMAGE_UPLOAD_PATH } from '#/core/files/uploadRules'
import { usePictureUpload } from '#/core/files/usePictureUpload'
import { useTranslation } from '#/core/texts/i18n'
import { merchantInfoQuery, type MerchantInfo } from './merchantInfo'
import { applicationGate, draftOf, merchantRequest, type MerchantDraft } from './merchantRules'

export type MerchantForm = ReturnType<typeof useMerchantForm>

/** A second application would take a second bond, even if the first was sent from another device. */
async function applyOnce(request: object): Promise<unknown> {
  // Taken before the lookup and called after it, because the session could change while the answer
  // is awaited.
  const needSameSession = holdSession()
  const isDone = await ifReadable(hasApplied())
  needSameSession()
  // An application already made returns true and nothing is posted; a falsy result goes on to the
  // post.
  return isDone || apiPost('/uc/p2p/save-merchant', request)
}

/**
 * Status 0 and 2 count as applied. A rejected user, at -1, does not and can apply again.
 */
async function hasApplied(): Promise<boolean> {
  const info = await readNow(merchantInfoQuery)
  return info.isMerchant || applicationGate(info).isInReview
}

export function useMerchantForm(info: MerchantInfo) {
  const { t } = useTranslation()
  const { isMerchant } = info
  // Read on the first render alone, so a refreshed `info` doesn't overwrite what the user has
  // typed.
  const [draft, setDraft] = useState(() => draftOf(info))
  const [agreed, setAgreed] = useState(false)
  // Merges into the latest draft, so text typed during an upload survives when the logo's path
  // arrives.
  const change = (part: Partial<MerchantDraft>) => setDraft((now) => ({ ...now, ...part }))

  const title = t(isMerchant ? 'p2p.merchant.apply.updateBtn' : 'p2p.merchant.apply.submitBtn')
  const save = useAction({
    name: 'p2p-merchant',
    send: (request: Record<string, string | undefined>) =>
      isMerchant ? apiPost('/uc/p2p/update-merchant-profile', request) : applyOnce(request),
    safeToRepeat: () => isMerchant,
    // For a merchant `hasApplied` would be true whether or not the edit was saved, so it proves
    // nothing and the answer is false.
    lookUp: async () => !isMerchant && hasApplied(),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('auth.l3Upload.errors.submissionFailed'),
    successMs: Infinity,
    title: () => title,
    successText: () => t(isMerchant ? 'p2p.merchant.apply.profileUpdated' : 'p2p.merchant.apply.submitted'),
  })
  const picture = usePictureUpload('merchant-logo', {
    anySize: true,
    failureText: t('p2p.merchant.apply.logoUploadFailed'),
    uploadPath: IMAGE_UPLOAD_PATH,
  })

  return {
    title,
    draft,
    change,
    preview: picture.preview,
    pickLogo() {
      save.clear()
      picture.upload(({ path }) => change({ logo: path }))
    },
    removeLogo() {
      change({ logo: '' })
      picture.clearPreview()
    },
    uploading: picture.busy,
    agreed,
    setAgreed,
    busy: save.busy,
    problem: allProblems(save.problem, picture.problem),
    success: save.success,
    submit() {
      picture.clearProblem()
      save.run(merchantRequest(draft, info))
    },
  }
}
