import { queryOptions, type QueryClient } from '@tanstack/react-query'
import { asRecord } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { accountOf, coolingUntil, readBankcardDetail, trimmedForm, type BankFields } from './bankcardRules'

const fetchDetail = async () => readBankcardDetail(await apiGet('/uc/bankcard/detail'))

export const bankcardDetailQuery = queryOptions({
  queryKey: ['wallet', 'bankcard-detail'],
  queryFn: fetchDetail,
})

/** For selling coins: the account that is paid to, and until when it can't receive anything yet. */
export const payoutAccountQuery = queryOptions({
  queryKey: ['wallet', 'fiat-sell-bankcard'],
  queryFn: async () => {
    const detail = await fetchDetail()
    const account = accountOf(detail)
    return { account, coolingEnd: account && coolingUntil(detail, Date.now()) }
  },
})

/** Which codes have to be typed in before an account is saved. */
export interface Verification {
  emailSent: boolean
  need2fa: boolean
}

export async function mailBankcardCode(): Promise<Verification> {
  const { sent, need2fa } = asRecord(await apiPost('/uc/bankcard/send-otp'))
  return { emailSent: sent === true, need2fa: need2fa === true }
}

export interface BankcardSave {
  form: BankFields
  emailCode: string
  totpCode: string
}

export const saveBankcard = ({ form, emailCode, totpCode }: BankcardSave): Promise<unknown> =>
  apiPost('/uc/bankcard/save', {
    ...trimmedForm(form),
    emailCode: emailCode || undefined,
    totpCode: totpCode || undefined,
  })

/** Resets the queries, so that the old account isn't shown while the new one is read. */
export const readAccountAgain = (cache: QueryClient): Promise<unknown> =>
  Promise.all(
    [bankcardDetailQuery, payoutAccountQuery].map(({ queryKey }) => cache.resetQueries({ queryKey })),
  )
