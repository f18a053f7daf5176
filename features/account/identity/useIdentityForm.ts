/*
 * Runs the level 2 application: it merges typed text with what is on file, collects photos through
 * `useDocuments` and sends everything as one action. Photos are uploaded when chosen, so the
 * application carries only their paths. With `redirect` it carries none, and the exchange may
 * answer with the address of a provider's page, which opens in a browser session before the state
 * is read again.
 */
import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { inLatin } from '#/core/format/text'
import { openBrowserSession, returnLink } from '#/core/platform/browserSession'
import { keptFields } from '#/core/session/keptForm'
import { useTranslation } from '#/core/texts/i18n'
import { choosePhoto } from './documents'
import type { KycDetail } from './identityQueries'
import { verificationPage } from './identityRules'
import { IDENTITY_PAGE, useDocuments } from './useDocuments'

/**
 * These names are also the keys of the kept slots and part of the file names: 'front' is uploaded
 * as `kyc-front.jpg`, or with the ending of a PNG or WebP.
 */
export const PHOTOS = ['front', 'back', 'selfie'] as const
type Photo = (typeof PHOTOS)[number]
type Field = 'realName' | 'idCard' | 'country'

interface Application {
  realName: string
  idCard: string
  /** Undefined fields stay out of the request. */
  country: string | undefined
  idCardFront?: string
  idCardBack?: string | undefined
  handHeldIdCard?: string | undefined
}

interface IdentityFormOptions {
  /** What is on file fills the fields that nobody has typed into. */
  detail: KycDetail | undefined
  /** An outside provider takes the photos. */
  redirect: boolean
  readAgain: () => Promise<unknown>
}

/** Level 2: proof of identity. Staff look at the photos, or a provider's page takes over. */
export function useIdentityForm({ detail, redirect, readAgain }: IdentityFormOptions) {
  const { t } = useTranslation()
  // Read on the first render only, so text that was kept while the user was in another app comes
  // back once and never overwrites later typing.
  const [typed, setTyped] = useState<Partial<Record<Field, string>>>(() =>
    asRecord(keptFields(IDENTITY_PAGE)?.typed),
  )
  const photos = useDocuments(PHOTOS, typed)
  // `??` and not `||`: a field that the user has emptied holds '' and must stay empty, instead of
  // jumping back to what is on file.
  const value = (field: Field) => typed[field] ?? detail?.[field] ?? ''
  const path = (photo: Photo) => photos.slot(photo).serverPath

  const submission = useAction({
    name: 'verify-identity',
    safeToRepeat: true,
    title: () => t('account.kyc.verifyTitle'),
    send: async (application: Application) => {
      const answer = asRecord(await apiPost('/uc/approve/real/name', application))
      // Without `redirect` this is false, so an address in the answer is ignored and the
      // application counts as submitted.
      const address = redirect && readText(answer.verificationUrl)
      if (!address) return true
      const page = verificationPage(address)
      // The exchange has already answered the application here; the error only keeps the page from
      // opening.
      if (!page) throw new Error(t('account.kyc.redirectUnsafe'))
      await openBrowserSession(page, returnLink('kyc'))
      // May make the exchange ask the provider for the result. The answer is not used: `refresh` reads the state.
      await apiGet('/uc/kyc/status', { retries: 0 }).catch(() => {})
      // Coming back from the page does not prove that the check was finished there, so
      // `successText` gets false and promises nothing.
      return false
    },
    failureText: t('account.kyc.submitFailed'),
    refresh: readAgain,
    busyUntilRefreshed: true,
    successTitle: () => t('account.kyc.submittedTitle'),
    successText: (submitted) => (submitted ? t('account.kyc.submittedDesc') : undefined),
  })

  return {
    value,
    type: (field: Field) => (text: string) => setTyped((now) => ({ ...now, [field]: text })),
    photo: photos.slot,
    pickImage(photo: Photo) {
      submission.clear()
      photos.choose(photo, () => choosePhoto(`kyc-${photo}`))
    },
    remove: photos.remove,
    uploading: photos.uploading,
    busy: submission.busy,
    problem: allProblems(photos.problem, submission.problem),
    submitKyc() {
      // Otherwise an old upload problem would still be listed beside the result of this attempt.
      photos.clearProblem()
      // Trimmed before the checks, so a field with nothing but spaces counts as missing.
      const [realName, idCard] = [value('realName').trim(), inLatin(value('idCard')).trim()]
      if (!realName) return submission.refuse(t('account.kyc.realNameRequired'))
      if (!idCard) return submission.refuse(t('account.kyc.idNumberRequired'))
      if (!redirect && !path('front')) return submission.refuse(t('account.kyc.frontRequired'))
      // Spreading false adds nothing, so with `redirect` the photo fields are absent. An empty
      // path for the back or the selfie becomes undefined, as only the front is required.
      return submission.run({
        realName,
        idCard,
        country: value('country') || undefined,
        ...(!redirect && {
          idCardFront: path('front'),
          idCardBack: path('back') || undefined,
          handHeldIdCard: path('selfie') || undefined,
        }),
      })
    },
  }
}
