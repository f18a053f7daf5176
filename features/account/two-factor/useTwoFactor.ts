import { router } from 'expo-router'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { useStepBack } from '#/core/actions/useStepBack'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiGet, apiPost } from '#/core/api/client'
import { isWholeCode } from '#/core/inputs/codes'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { hasTwoFactor, readUserNow, useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'

type Step = 'init' | 'secret' | 'verify' | 'success' | 'disable'

const PAGE = '/profile/twofa'
const noKey = { secret: '', qrImage: '' }

const isOn = async () => hasTwoFactor(await readUserNow())

/** Binds an authenticator app to the account, and takes it away again. */
export function useTwoFactor() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const refreshUser = useSession((session) => session.refreshUser)
  const on = useSession((session) => hasTwoFactor(session.user))
  const [step, setStep] = useState<Step>(() => (keptFields(PAGE) ? 'verify' : 'init'))
  const [key, setKey] = useState(noKey)
  const [code, setCode] = useState('')

  const askForKey = useAction({
    name: 'two-factor-key',
    // A lost answer leaves no more than a key that nobody has seen.
    safeToRepeat: true,
    send: async () => {
      const answer = asRecord(await apiGet('/uc/google/send-code'))
      return { secret: readText(answer.secret), qrImage: readText(answer.qrImage) }
    },
    failureText: t('account.twoFa.networkRetry'),
    onSuccess: (answer) => {
      setKey(answer)
      setStep('secret')
    },
  })

  const bind = useAction({
    name: 'two-factor-on',
    // Tells one key from the next, and not more: after a lost answer this is stored.
    about: key.secret.slice(-4),
    title: () => t('account.twoFa.title'),
    send: (typed: string) => apiPost('/uc/google/bind-code', { code: typed }),
    failureText: t('account.twoFa.invalidCode'),
    successText: () => t('account.twoFa.enabledSuccess'),
    refresh: refreshUser,
    lookUp: isOn,
    onSuccess() {
      setStep('success')
      setCode('')
    },
  })
  // Comes back where the code is typed: the key is in the authenticator by then, and never on this phone.
  const hasKey = step === 'secret' || step === 'verify'
  useKeptForm(hasKey ? { page: PAGE, action: bind } : undefined)

  const unbind = useAction({
    name: 'two-factor-off',
    title: () => t('account.twoFa.disable'),
    send: (typed: string) => apiPost('/uc/google/unbind-code', { code: typed }),
    failureText: t('account.twoFa.invalidCode'),
    successText: () => t('account.twoFa.disabledDesc'),
    successTextStandsAlone: true,
    successTitle: () => t('account.twoFa.disabledTitle'),
    refresh: refreshUser,
    lookUp: async () => !(await isOn()),
    moveOn: () => router.back(),
  })

  const actions = [askForKey, bind, unbind]
  const goTo = (next: Step) => {
    actions.forEach(({ clear }) => clear())
    setStep(next)
  }
  // The answer to `unbind` may have been lost: then the user record tells that there is nothing left to turn off.
  const shown = step === 'disable' && !on ? 'init' : step
  /** Leaves the typed code as it is. */
  const goBack = () => goTo(shown === 'verify' && key.secret ? 'secret' : 'init')
  const sending = bind.busy || unbind.busy
  useStepBack(shown === 'verify' || shown === 'disable' ? () => sending || goBack() : undefined)

  return {
    step: shown,
    on,
    ...key,
    code,
    setCode,
    codeReady: isWholeCode(code),
    problem: actions.map(({ problem }) => problem).find(Boolean) ?? '',
    goOn(next: Step) {
      setCode('')
      goTo(next)
    },
    goBack,
    asking: askForKey.busy,
    generateSecret: () => askForKey.run(undefined),
    binding: bind.busy,
    verifyAndBind: () => bind.run(code),
    unbinding: unbind.busy,
    confirmDisable: () =>
      ask({
        title: t('account.twoFa.disableWarningTitle'),
        message: t('account.twoFa.disableWarningDesc'),
        confirm: t('account.twoFa.disable'),
        danger: true,
        onConfirm: () => unbind.run(code),
      }),
  }
}
