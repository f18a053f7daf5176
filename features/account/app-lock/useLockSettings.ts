import { useState } from 'react'
import { useStepBack } from '#/core/actions/useStepBack'
import { PIN_LENGTH, useAppLock } from '#/core/session/appLock'

type Step = 'idle' | 'set-enter' | 'set-confirm' | 'disable-verify'

/** What was said last, as the end of its text's key. */
interface Said {
  problem?: 'pinMismatch' | 'wrongPin' | 'enableFailed'
  note?: 'enabledNote' | 'disabledNote'
}

/** Turns the lock on with a PIN that is typed twice, and off with the PIN in force. */
export function useLockSettings() {
  const { enabled, enable, disable, verifyPin } = useAppLock()
  const [step, setStep] = useState<Step>('idle')
  const [entry, setEntry] = useState('')
  const [firstPin, setFirstPin] = useState('')
  const [busy, setBusy] = useState(false)
  const [said, setSaid] = useState<Said>({})

  function goTo(next: Step, words: Said = {}, first = '') {
    setStep(next)
    setEntry('')
    setFirstPin(first)
    setSaid(words)
  }

  async function handleComplete(pin: string) {
    if (step === 'set-enter') return goTo('set-confirm', {}, pin)
    if (step === 'set-confirm' && pin !== firstPin) return goTo('set-enter', { problem: 'pinMismatch' })
    setBusy(true)
    if (step === 'set-confirm')
      await enable(pin).then(
        () => goTo('idle', { note: 'enabledNote' }),
        () => goTo('idle', { problem: 'enableFailed' }),
      )
    else if (await verifyPin(pin)) {
      await disable()
      goTo('idle', { note: 'disabledNote' })
    } else goTo('disable-verify', { problem: 'wrongPin' })
    setBusy(false)
  }

  const change = (next: string) => {
    if (busy) return
    setSaid({})
    setEntry(next)
    if (next.length === PIN_LENGTH) void handleComplete(next)
  }
  const cancel = () => goTo('idle')
  useStepBack(step === 'idle' ? undefined : () => busy || cancel())
  return {
    enabled,
    step,
    filled: entry.length,
    busy,
    ...said,
    begin: () => goTo(enabled ? 'disable-verify' : 'set-enter'),
    cancel,
    digit: (digit: string) => change((entry + digit).slice(0, PIN_LENGTH)),
    backspace: () => change(entry.slice(0, -1)),
  }
}
