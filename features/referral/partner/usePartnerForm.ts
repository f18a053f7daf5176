/*
 * Holds the name, website and submitted flag of a partner application and sends it through
 * useAction. The email belongs to the caller, who passes in its current text on each render. A
 * success sets `submitted`, and the refresh invalidates the status query that AffiliateCard reads.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { useTranslation } from '#/core/texts/i18n'
import { affiliateStatusQuery } from '#/features/referral/referralQueries'

interface Application {
  businessName: string
  email: string
  /** Left out when there is none. */
  url: string | undefined
}

export function usePartnerForm(email: string) {
  const { t } = useTranslation()
  const [name, setName] = useState('')
  const [website, setWebsite] = useState('')
  const [submitted, setSubmitted] = useState(false)

  const submitPartnerApplication = useAction({
    name: 'partner-application',
    send: (application: Application) => apiPost('/uc/partner/apply', application),
    // True when the affiliate status reports a pending application, which tells the action more
    // than the post's own answer can.
    lookUp: async () => (await readNow(affiliateStatusQuery)).hasApplied,
    refresh: (cache) => cache.invalidateQueries({ queryKey: affiliateStatusQuery.queryKey }),
    failureText: t('referral.applyFailed'),
    title: () => t('referral.partnerTitle'),
    successText: () => t('referral.applySuccess'),
    successTextStandsAlone: true,
    onSuccess: () => setSubmitted(true),
  })

  return {
    name,
    setName,
    website,
    setWebsite,
    submitted,
    busy: submitPartnerApplication.busy,
    problem: submitPartnerApplication.problem,
    submit() {
      // The names must keep the order of the array. Trimming makes a field of mere spaces count as
      // missing, and a blank website goes from '  ' to '' to undefined.
      const [businessName, contact, url] = [name, email, website].map((text) => text.trim())
      if (!businessName || !contact) submitPartnerApplication.refuse(t('referral.applyRequired'))
      else submitPartnerApplication.run({ businessName, email: contact, url: url || undefined })
    },
  }
}
