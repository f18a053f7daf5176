import { asRecord, readText } from '#/core/answers/readAnswer'
import { isWholeCode } from '#/core/inputs/codes'

type Value = string | number | null | undefined

/** The operation that a mailed code is good for, and for no other. */
export type StepUpBind =
  | { purpose: 'withdraw'; coin?: Value; networkId?: Value; address?: Value; amount?: Value }
  | { purpose: 'giftcard_create'; coin?: Value; amount?: Value }
  | { purpose: 'giftcard_release'; cardId?: Value; coin?: Value; amount?: Value }

/** What the user has to do before money may leave. */
export type StepUpKind = 'emailMissing' | 'require2fa' | 'emailOtp'

const boundFields: Record<StepUpBind['purpose'], string[]> = {
  withdraw: ['coin', 'networkId', 'address', 'amount'],
  giftcard_create: ['coin', 'amount'],
  giftcard_release: ['cardId', 'coin', 'amount'],
}

/** What is sent to ask for a code. */
export function otpBindFields(bind: StepUpBind | null | undefined): Record<string, string> {
  const names = bind && boundFields[bind.purpose]
  if (!names) return {}
  const values = names.map((name) => [name, readText(asRecord(bind)[name])] as const)
  return { purpose: bind.purpose, ...Object.fromEntries(values.filter(([, value]) => value.trim() !== '')) }
}

/** The same text means the same operation. When it changes, a code that was mailed is good for nothing. */
export const otpBindingKey = (bind: StepUpBind | null | undefined): string =>
  Object.entries(otpBindFields(bind))
    .sort(([one], [other]) => (one < other ? -1 : 1))
    .map(([name, value]) => `${name}=${value}`)
    .join('&')

export function stepUpKind(error: unknown): StepUpKind | undefined {
  const { code, data } = asRecord(error)
  if (code !== 400) return undefined
  const flags = asRecord(data)
  if (flags.emailMissing === true || flags.emailRequired === true) return 'emailMissing'
  if (flags.require2faForWithdraw === true) return 'require2fa'
  return flags.emailOtpRequired === true ? 'emailOtp' : undefined
}

/** The codes as they travel with the operation. */
export const stepUpParams = (
  emailCode: string,
  totpCode: string,
  googleState: number,
): { emailCode?: string; totpCode?: string } => ({
  ...(emailCode !== '' && { emailCode }),
  ...(googleState === 1 && totpCode !== '' && { totpCode }),
})

interface StepUpState {
  step: StepUpKind | undefined
  emailCode: string
  googleState: number
  totpCode: string
}

export function stepUpReady({ step, emailCode, googleState, totpCode }: StepUpState): boolean {
  if (step === 'emailMissing' || step === 'require2fa') return false
  return withdrawCodesReady({
    emailOtpStep: step === 'emailOtp',
    emailCode,
    twoFaEnabled: googleState === 1,
    totpCode,
  })
}

/** Authenticator codes live for half a minute, so their field opens only after the mailed code. */
export const stepTotpUnlocked = (emailCode: string): boolean => isWholeCode(emailCode)

interface WithdrawCodes {
  emailOtpStep: boolean
  emailCode: string
  twoFaEnabled: boolean
  totpCode: string
}

export const withdrawCodesReady = ({
  emailOtpStep,
  emailCode,
  twoFaEnabled,
  totpCode,
}: WithdrawCodes): boolean =>
  (!emailOtpStep || isWholeCode(emailCode)) && (!twoFaEnabled || isWholeCode(totpCode))
