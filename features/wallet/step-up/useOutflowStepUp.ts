import { useLayoutEffect, useRef, useState } from 'react'
import { useReturn } from '#/core/actions/useReturn'
import { useSession } from '#/core/session/session'
import { stepUpKind, stepUpParams, stepUpReady, type StepUpBind, type StepUpKind } from './stepUpRules'
import { useBoundCode } from './useBoundCode'

export type OutflowStepUp = ReturnType<typeof useOutflowStepUp>

/**
 * The second factor in front of money that leaves: what the exchange asks for, and the codes typed. Show
 * `OutflowStepUpFields` above the button, open that only while `ready()`, send `params()` along, and hand every refusal
 * to `handleRefusal`. After a success, and when it is called off, `reset()`.
 */
export function useOutflowStepUp(onError: (message: string) => void, bind?: StepUpBind) {
  const googleState = useSession(({ user }) => (user?.googleState === 1 ? 1 : 0))
  const [step, setStep] = useState<StepUpKind>()
  const [totpCode, setTotpCode] = useState('')
  const mailed = useBoundCode(bind)
  const emailCode = mailed.code
  // What was missing may have been added there; the next press asks the exchange again.
  useReturn(() => setStep((now) => (now === 'emailOtp' ? now : undefined)))

  // A refusal is handed over by the press that sent the operation, and things have moved on since.
  const latest = useRef({ step, onError })
  useLayoutEffect(() => {
    latest.current = { step, onError }
  })
  const tell = (error: unknown) => {
    if (error instanceof Error && error.message) latest.current.onError(error.message)
  }

  async function sendOtp(): Promise<void> {
    try {
      const isMissing = ({ emailMissing, emailRequired }: Record<string, unknown>) =>
        Boolean(emailMissing) || Boolean(emailRequired)
      const answer = await mailed.send((one) => !isMissing(one) && Boolean(one.sent))
      if (isMissing(answer)) setStep('emailMissing')
    } catch (error) {
      tell(error)
    }
  }

  return {
    googleState,
    step,
    emailCode,
    totpCode,
    otpSending: mailed.sending,
    otpCooldown: mailed.seconds,
    setEmailCode: mailed.setCode,
    setTotpCode,
    sendOtp,
    params: () => stepUpParams(emailCode, totpCode, googleState),
    ready: () => stepUpReady({ step, emailCode, googleState, totpCode }),
    /** True when the form now shows what to do; any other refusal is the caller's to tell. */
    handleRefusal(error: unknown): boolean {
      const kind = stepUpKind(error)
      if (!kind) return false
      setStep(kind)
      if (kind !== 'emailOtp') return true
      if (latest.current.step === 'emailOtp') {
        tell(error)
        return true
      }
      mailed.setCode('')
      setTotpCode('')
      void sendOtp()
      return true
    },
    reset() {
      setStep(undefined)
      mailed.setCode('')
      setTotpCode('')
      mailed.forget()
    },
  }
}
