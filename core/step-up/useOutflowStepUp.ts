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
 * The codes that withdrawals and gift cards need, by mail and from an authenticator app. Show `OutflowStepUpFields` above
 * the form's button, disable the button until `ready()`, and send `params()` with the request. Pass every refusal to
 * `handleRefusal`, and call `reset()` after a success or when the user cancels. The withdrawal form has fields of its own.
 *
 * `bind` is the operation that a mailed code is good for, `begunAt` the step of a form that opens again as it was left.
 */
export function useOutflowStepUp(
  form: GuardedForm,
  bind: StepUpBind | undefined,
  read: (failure: unknown) => StepUpKind | undefined = stepUpKind,
  begunAt?: StepUpKind,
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
    begunAt,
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
