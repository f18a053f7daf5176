import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { fmtAmount } from '#/core/format/numbers'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { cardsChanged, lookupQuery } from '#/features/gift-cards/giftCardQueries'
import { readClaimed } from '#/features/gift-cards/giftCardRecords'
import { isSecretKey, readCardCode, readSecretKey } from '#/features/gift-cards/giftCardRules'

export type ClaimForm = ReturnType<typeof useClaimCard>

/** Claims a card by its secret key. Its code only shows what is in it. `showing`: whether the form is in sight. */
export function useClaimCard(showing: boolean) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const [code, setCode] = useState('')
  const [secretKey, setSecretKey] = useState('')
  const preview = useQuery(lookupQuery(code)).data

  const claim = useAction({
    name: 'gift-card-claim',
    typed: [secretKey, String(showing)],
    send: async (key: string) => readClaimed(await apiPost('/uc/giftcard/claim', { code: key })),
    refresh: cardsChanged,
    failureText: t('giftCards.claim.claimFailed'),
    title: (key) => ofSubject(t('earn.giftCards.myCards.claimModalTitle'), `****${key.slice(-4)}`, t),
    successMs: Infinity,
    successText: ({ amount, coin }) => t('giftCards.claim.youReceived', { amount: fmtAmount(amount), coin }),
    onSuccess(_paid, key) {
      // Keeps the key of another card that was picked from the list meanwhile.
      setSecretKey((now) => (now === key ? '' : now))
      setCode('')
    },
  })

  return {
    signedIn,
    code,
    setCode: (typed: string) => setCode((now) => readCardCode(typed, now)),
    preview,
    secretKey,
    setSecretKey(typed: string) {
      setSecretKey((now) => readSecretKey(typed, now))
      claim.clear()
    },
    /** From a card in the list; one without a key leaves the field as it was. */
    fill(key: string) {
      claim.clear()
      if (key !== '') setSecretKey(readSecretKey(key))
    },
    busy: claim.busy,
    problem: claim.problem,
    success: claim.success,
    ready: !signedIn || isSecretKey(secretKey),
    doClaim() {
      if (!signedIn) router.push('/(auth)/login')
      else claim.run(secretKey)
    },
  }
}
