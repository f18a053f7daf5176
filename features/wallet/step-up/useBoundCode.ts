import { useLayoutEffect, useRef, useState } from 'react'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { asRecord, type ServerRecord } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { otpBindFields, otpBindingKey, type StepUpBind } from './stepUpRules'

export const OUTFLOW_OTP_PATH = '/uc/withdraw/send-otp'

/**
 * A mailed code for one operation. When the operation changes, also while the mail is on its way, the code is dropped,
 * and another one may be asked for at once.
 */
export function useBoundCode(bind: StepUpBind | undefined) {
  const [code, setCode] = useState('')
  const [sending, setSending] = useState(false)
  const { seconds, start } = useCountdown()
  const [sentFor, setSentFor] = useState<string>()
  const key = otpBindingKey(bind)
  if (sentFor !== undefined && sentFor !== key) {
    setSentFor(undefined)
    setCode('')
    start(0)
  }

  const current = useRef(bind)
  useLayoutEffect(() => {
    current.current = bind
  })

  /** `isSent` reads from the answer whether a mail went out. */
  async function send(isSent: (answer: ServerRecord) => boolean): Promise<ServerRecord> {
    const operation = current.current
    setSending(true)
    try {
      const answer = asRecord(await apiPost(OUTFLOW_OTP_PATH, otpBindFields(operation)))
      if (isSent(answer)) {
        setSentFor(otpBindingKey(operation))
        start(RESEND_WAIT)
      }
      return answer
    } finally {
      setSending(false)
    }
  }

  return { code, setCode, sending, seconds, send, forget: () => setSentFor(undefined) }
}
