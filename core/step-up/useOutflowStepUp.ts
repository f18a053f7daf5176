import { asRecord } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { hasTwoFactor, useSession } from '#/core/session/session'
import {
  otpBindFields,
  otpBindingKey,
  stepUpKind,
  stepUpParams,
  stepUpReady,
  type StepUpBind,
  type StepUpKind,
} from './stepUpRules'
import { useStepUp, type GuardedForm } from './useStepUp'

export const OUTFLOW_OTP_PATH = '/uc/withdraw/send-otp'
const steps = { emailMissing: 'set up', require2fa: 'set up', emailOtp: 'mailed' } as const

export type OutflowStepUp = ReturnType<typeof useOutflowStepUp>

/**
 * The second factor in front of withdrawals and gift cards: what the exchange asks for, and the codes typed. Show
 * `OutflowStepUpFields` above the button, open that only while `ready()`, send `params()` along, and hand every refusal
 * to `handleRefusal`. After a success, and when it is called off, `reset()`. Withdrawals show and check the codes in
 * their own way.
 */
export function useOutflowStepUp(
  form: GuardedForm,
  bind: StepUpBind | undefined,
  read: (failure: unknown) => StepUpKind | undefined = stepUpKind,
) {
  const refreshUser = useSession((session) => session.refreshUser)
  const isKnown = useSession(({ user }) => user !== null)
  const googleState = useSession(({ user }) => (hasTwoFactor(user) ? 1 : 0))
  const { sending, seconds, sendCode, ...stepUp } = useStepUp<StepUpKind>({
    steps,
    read,
    async mail() {
      const answer = asRecord(await apiPost(OUTFLOW_OTP_PATH, otpBindFields(bind)))
      const isMissing = answer.emailMissing || answer.emailRequired
      // For a withdrawal only `sent` counts: a code may have gone out beside these flags.
      return isMissing && bind?.purpose !== 'withdraw' ? 'emailMissing' : Boolean(answer.sent)
    },
    operation: otpBindingKey(bind),
    form,
  })
  const { step, emailCode, totpCode } = stepUp
  return {
    ...stepUp,
    handleRefusal(failure: unknown): boolean {
      // An authenticator may have been added on another device: then its code was missing.
      void refreshUser()
      return stepUp.handleRefusal(failure)
    },
    googleState,
    /** False while nobody knows which codes this account has to give. */
    isKnown,
    otpSending: sending,
    otpCooldown: seconds,
    sendOtp: sendCode,
    params: () => stepUpParams(emailCode, totpCode, googleState),
    ready: () => isKnown && stepUpReady({ step, emailCode, googleState, totpCode }),
  }
}
