import { useState } from 'react'
import { placeOnce } from '#/core/actions/placeOnce'
import { allProblems } from '#/core/actions/problems'
import type { Press } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { IMAGE_UPLOAD_PATH } from '#/core/files/uploadRules'
import { usePictureUpload } from '#/core/files/usePictureUpload'
import { useTranslation } from '#/core/texts/i18n'
import { merchantInfoQuery, type MerchantInfo } from './merchantInfo'
import { applicationGate, draftOf, merchantRequest, type MerchantDraft } from './merchantRules'

export type MerchantForm = ReturnType<typeof useMerchantForm>

/** A second application would take a second bond, even if the first was sent from another device. */
function applyOnce(press: Press, request: object): Promise<unknown> {
  let hasApplied = false
  return placeOnce(press, {
    kind: 'merchant',
    sent: '',
    async read() {
      const now = await readNow(merchantInfoQuery)
      hasApplied = now.isMerchant || applicationGate(now).isInReview
      return hasApplied ? [now] : []
    },
    isSame: () => true,
    place: async () => (hasApplied ? undefined : apiPost('/uc/p2p/save-merchant', request)),
  })
}

export function useMerchantForm(info: MerchantInfo) {
  const { t } = useTranslation()
  const { isMerchant } = info
  const [draft, setDraft] = useState(() => draftOf(info))
  const [agreed, setAgreed] = useState(false)
  const change = (part: Partial<MerchantDraft>) => setDraft((now) => ({ ...now, ...part }))

  const title = t(isMerchant ? 'p2p.merchant.apply.updateBtn' : 'p2p.merchant.apply.submitBtn')
  const save = useAction({
    name: 'p2p-merchant',
    send: (request: Record<string, string | undefined>, press) =>
      isMerchant ? apiPost('/uc/p2p/update-merchant-profile', request) : applyOnce(press, request),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('auth.l3Upload.errors.submissionFailed'),
    successMs: Infinity,
    title: () => title,
    successText: () => t(isMerchant ? 'p2p.merchant.apply.profileUpdated' : 'p2p.merchant.apply.submitted'),
  })
  const picture = usePictureUpload('merchant-logo', {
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
      if (draft.name.trim() === '') save.refuse(t('p2p.merchantApply.nameRequired'))
      else if (!isMerchant && !agreed) save.refuse(t('p2p.merchant.apply.mustAgree'))
      else save.run(merchantRequest(draft, info))
    },
  }
}
