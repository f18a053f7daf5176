import { useQueryClient } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { asRecord } from '#/core/answers/readAnswer'
import { ApiError, apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { fmtAmount } from '#/core/format/numbers'
import { useStepUp } from '#/core/step-up/useStepUp'
import { useTranslation } from '#/core/texts/i18n'
import { isSet } from '#/features/p2p/readRecord'
import { newsOf } from './eventNames'
import { orderKey } from './orderKey'
import { isAccepted, showAccepted } from './orderQueries'
import type { P2POrder } from './orderRecord'
import { fiatText, stageOf, subjectOf } from './orderRules'
import { useOrderQuestion } from './useOrderQuestion'

/** What the exchange wants first: a code from the authenticator or by mail, or that the user sets up one of them. */
const steps = { TOTP: 'typed', EMAIL_OTP: 'mailed', addFactor: 'set up' } as const
export type ReleaseStep = keyof typeof steps

export function releaseStep(failure: unknown): ReleaseStep | undefined {
  const data = failure instanceof ApiError ? asRecord(failure.data) : {}
  if (isSet(data.addSecurityFactor)) return 'addFactor'
  if (!isSet(data.stepUpRequired)) return undefined
  return data.method === 'TOTP' ? 'TOTP' : 'EMAIL_OTP'
}

export type Release = ReturnType<typeof useRelease>

const RELEASED = { status: 8 }

/** Lets the seller give the coins to the buyer, which nobody can take back. */
export function useRelease(reference: string, order: P2POrder, onPress: () => void) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const question = useOrderQuestion(order)
  const release = useAction<{ totpCode?: string; emailCode?: string }, unknown>({
    name: `p2p-release ${reference}`,
    about: subjectOf(order),
    send: (codes) => apiPost('/uc/p2p/confirm-receive-money', { ...orderKey(reference), ...codes }),
    safeToRepeat: true,
    lookUp: () => isAccepted(reference, RELEASED),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    title: () => `${t('p2p.orderDetail.releaseCrypto')} · ${order.number}`,
    failureText: t('launchpool.actionFailed'),
    successText: () => newsOf(order, 'RELEASED', t),
    successTextStandsAlone: true,
    onSuccess() {
      close()
      showAccepted(cache, reference, order, RELEASED)
    },
    onFailure: (failure): string | undefined => (stepUp.handleRefusal(failure) ? '' : undefined),
  })

  const stepUp = useStepUp<ReleaseStep>({
    steps,
    read: releaseStep,
    mail: async () => {
      await apiPost('/uc/p2p/send-release-otp', orderKey(reference))
      return true
    },
    operation: reference,
    form: release,
  })
  // The question for a code goes when the coins are released already (the answer was lost) or the buyer wants the money
  // back. Merely hidden, it would come back by itself. While the order is frozen it stays, and says so.
  const { step } = stepUp
  if (step && stageOf({ ...order, isFrozen: false }) !== 'release') {
    stepUp.reset()
  }

  function close(): void {
    stepUp.reset()
    release.clear()
  }
  const doRelease = (codes: { totpCode?: string; emailCode?: string }) => {
    onPress()
    if (order.isFrozen) release.refuse(t('p2p.order.frozenGuard'))
    else release.run(codes)
  }

  const { totpCode, emailCode } = stepUp
  const isTyped = step === 'TOTP'
  return {
    step,
    code: isTyped ? totpCode : emailCode,
    setCode: isTyped ? stepUp.setTotpCode : stepUp.setEmailCode,
    busy: release.busy,
    /** For the page; empty while the sheet is open, whose form shows `stepProblem`. */
    problem: step ? '' : release.problem,
    stepProblem: order.isFrozen ? t('p2p.order.frozenGuard') : release.problem,
    clear: release.clear,
    mail: {
      sending: stepUp.sending,
      seconds: stepUp.seconds,
      send: () => void stepUp.sendCode(),
    },
    ask: () =>
      question({
        title: t('p2p.orderDetail.releaseCrypto'),
        message: t('p2p.order.releaseConfirmDesc', {
          qty: fmtAmount(order.amount),
          coin: order.coin,
          amount: fiatText(order),
        }),
        confirm: t('p2p.order.releaseBtn'),
        danger: true,
        onConfirm: () => doRelease({}),
      }),
    submitReleaseStepUp: () => doRelease(isTyped ? { totpCode } : { emailCode }),
    close: () => {
      if (!release.busy) close()
    },
  }
}
