/*
 * Steps through enabling and disabling the app lock. Each completed PIN goes to `handleComplete`,
 * which acts by the current step and moves on through `goTo`.
 */
import { useState } from 'react'
import { useStepBack } from '#/core/actions/useStepBack'
import { useTask } from '#/core/actions/useTask'
import { useAppLock } from '#/core/session/appLock'

type Step = 'idle' | 'set-enter' | 'set-confirm' | 'disable-verify'

/** The message on the page, as the last part of its translation key. */
interface Said {
  problem?: 'pinMismatch' | 'wrongPin' | 'enableFailed'
  note?: 'enabledNote' | 'disabledNote'
}

/** Turns the lock on with a PIN that is typed twice, and off with the PIN in force. */
export function useLockSettings() {
  const { enabled, enable, disable, verifyPin } = useAppLock()
  const [step, setStep] = useState<Step>('idle')
  const [firstPin, setFirstPin] = useState('')
  const [said, setSaid] = useState<Said>({})
  const { busy, run } = useTask()

  // Sets all three states together. Whatever a caller leaves out is reset, so the first PIN is
  // kept only on the way to 'set-confirm'.
  function goTo(next: Step, words: Said = {}, first = '') {
    setStep(next)
    setFirstPin(first)
    setSaid(words)
  }

  async function handleComplete(pin: string) {
    if (step === 'set-enter') return goTo('set-confirm', {}, pin)
    // A mismatch starts over: 1234 followed by 1243 leads back to 'set-enter' with the first PIN
    // forgotten.
    if (step === 'set-confirm' && pin !== firstPin) return goTo('set-enter', { problem: 'pinMismatch' })
    if (step === 'set-confirm')
      await enable(pin).then(
        () => goTo('idle', { note: 'enabledNote' }),
        () => goTo('idle', { problem: 'enableFailed' }),
      )
    else if (await verifyPin(pin)) {
      // Reached only after the PIN in force was verified; a wrong one stays in this step with a
      // message.
      await disable()
      goTo('idle', { note: 'disabledNote' })
    } else goTo('disable-verify', { problem: 'wrongPin' })
  }

  const cancel = () => run(async () => goTo('idle'))
  // Stepping back cancels a step in progress; when idle no handler is given.
  useStepBack(step === 'idle' ? undefined : cancel)
  return {
    enabled,
    step,
    busy,
    ...said,
    begin: () => goTo(enabled ? 'disable-verify' : 'set-enter'),
    cancel,
    handleComplete: (pin: string) => run(() => handleComplete(pin)),
    clear: () => setSaid({}),
  }
}
