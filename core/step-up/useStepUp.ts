import { useLayoutEffect, useRef, useState } from 'react'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { useReturn } from '#/core/actions/useReturn'
import { notifyError } from '#/core/ui/toast'

/** What a step wants: a code that is mailed, one that the user has, or something to be set up on another screen. */
type Want = 'mailed' | 'typed' | 'set up'

/** The `useAction` that the codes are for: what is wrong with them is told where its own problems are. */
export interface GuardedForm {
  problem: string
  refuse: (text: string) => void
  clearUnlessWarning: () => void
}

interface StepUpOptions<Step extends string> {
  form: GuardedForm
  steps: Readonly<Record<Step, Want>>
  /** The step that a refusal asks for; nothing when it says something else. */
  read: (failure: unknown) => Step | undefined
  /** Asks for a mailed code, and tells whether one went out, or which step has to come first. */
  mail: () => Promise<boolean | Step>
  /** Tells one operation from another: a mailed code is good for one only. */
  operation?: string
  /** For a form that opens again as it was left: the step that this operation had come to. */
  begunAt?: Step | undefined
}

/**
 * Codes that the exchange wants before it does something. Hand every refusal to `handleRefusal`, send the codes along,
 * and `reset` after a success, or when it is called off. Withdrawals and gift cards have `useOutflowStepUp`.
 */
export function useStepUp<Step extends string>(options: StepUpOptions<Step>) {
  const { steps, operation = '', begunAt } = options
  // What had to be set up first may have been by now.
  const [step, setStep] = useState(begunAt && steps[begunAt] === 'set up' ? undefined : begunAt)
  const [emailCode, setEmailCode] = useState('')
  const [totpCode, setTotpCode] = useState('')
  const [sending, setSending] = useState(false)
  /** Counts the operations that were done or called off. The mail for one of them may still be under way. */
  const closed = useRef(0)
  const { seconds, start } = useCountdown()

  // When the operation changes, also while the mail is on its way, its code is worth nothing.
  const [sentFor, setSentFor] = useState(begunAt && operation)
  if (sentFor !== undefined && sentFor !== operation) {
    setSentFor(undefined)
    setEmailCode('')
    start(0)
  }
  // On another screen, what was missing may have been added; the next press asks the exchange again.
  useReturn(() => setStep((now) => (now && steps[now] !== 'set up' ? now : undefined)))

  // `handleRefusal` comes from the render that sent the operation, and things have moved on since.
  const latest = useRef({ ...options, operation, step })
  useLayoutEffect(() => {
    latest.current = { ...options, operation, step }
  })

  async function sendCode(): Promise<void> {
    const { mail, read, operation: mailedFor, form } = latest.current
    const closedBefore = closed.current
    // What was refused was the last code.
    form.clearUnlessWarning()
    setSending(true)
    try {
      const answer = await mail()
      if (typeof answer === 'string') setStep(answer)
      else if (answer) {
        setSentFor(mailedFor)
        start(RESEND_WAIT)
      }
    } catch (failure) {
      const first = read(failure)
      const { message } = failure as Error
      // Once the operation is done or called off, nobody needs to know why its code wasn't mailed.
      const isWanted = closed.current === closedBefore
      if (first && steps[first] === 'set up') setStep(first)
      else if (isWanted && latest.current.form.problem === '') latest.current.form.refuse(message)
      else if (isWanted) notifyError(message)
    }
    setSending(false)
  }

  return {
    step,
    emailCode,
    setEmailCode,
    totpCode,
    setTotpCode,
    sending,
    /** The time until another code may be asked for. */
    seconds,
    sendCode,
    /** True when the form now shows what to do; any other refusal is the caller's to tell. */
    handleRefusal(failure: unknown): boolean {
      const { read, step: before } = latest.current
      const next = read(failure)
      if (!next) return false
      setStep(next)
      if (steps[next] === 'set up') return true
      if (before && steps[before] !== 'set up') {
        latest.current.form.refuse((failure as Error).message)
        return true
      }
      setEmailCode('')
      setTotpCode('')
      if (steps[next] === 'mailed') void sendCode()
      return true
    },
    reset() {
      closed.current++
      setStep(undefined)
      setEmailCode('')
      setTotpCode('')
      setSentFor(undefined)
    },
  }
}
