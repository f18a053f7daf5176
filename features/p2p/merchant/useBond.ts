import { useQueryClient } from '@tanstack/react-query'
import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import type { MerchantInfo } from '#/features/p2p/merchant/merchantInfo'

/** The security bond: asking for it back, claiming it, or staying a merchant after all. One thing at a time. */
export function useBond({ id, status, bond = 0, timelockDays }: MerchantInfo) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const ask = useQuestion({ about: `${id} ${status}` })
  const failed = t('p2p.dashboard.closeError')

  const act = (path: string, title: string, told: (answer: unknown) => string) => ({
    name: 'p2p-bond',
    send: (): Promise<unknown> => apiPost(`/uc/p2p/${path}`),
    refresh: moneyMoved,
    closedUntilRead: true,
    failed,
    title: () => title,
    told: (answer: unknown, _sent: void, isHere: boolean) => (isHere ? undefined : told(answer)),
    moveOn: (answer: unknown) => showAlert(told(answer)),
    onFailed(failure: unknown) {
      // The exchange may know more of the closure than this page does.
      void moneyMoved(cache)
      return alertFailure(title, failed, t)(failure)
    },
  })
  const closeTitle = t('p2p.dashboard.closeAccount')
  const cancelTitle = t('p2p.dashboard.cancelClosure')
  const release = useAction<void, unknown>(
    act('release-merchant', closeTitle, () => t('p2p.dashboard.releaseRequested')),
  )
  const claim = useAction<void, unknown>(
    act('finalize-merchant-release', t('p2p.dashboard.finalizeRelease'), (answer) => {
      const { refundedBond, coin } = asRecord(answer)
      const amount = readText(refundedBond)
      if (amount === '') return t('p2p.dashboard.closeSuccess')
      return t('p2p.dashboard.closeSuccessWithAmount', { amount, coin: readText(coin) || 'USDT' })
    }),
  )
  const stay = useAction<void, unknown>(
    act('cancel-merchant-release', cancelTitle, () => t('p2p.dashboard.closureCancelled')),
  )

  return {
    busy: release.busy || claim.busy || stay.busy,
    requestRelease: () =>
      ask({
        title: closeTitle,
        message: t('mobile.p2p.releaseRequestConfirmDays', { bond: `${bond} USDT`, days: timelockDays }),
        danger: true,
        onConfirm: () => release.run(),
      }),
    finalizeRelease: () => claim.run(),
    cancelClosure: () =>
      ask({
        title: cancelTitle,
        message: t('p2p.dashboard.cancelClosureConfirm'),
        onConfirm: () => stay.run(),
      }),
  }
}
