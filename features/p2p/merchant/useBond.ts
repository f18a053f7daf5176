/*
 * Runs the three requests about a merchant's bond and words their outcome. One `useAction` serves
 * them all, so they share a single `busy`. Release and cancel are sent once a question is
 * confirmed, while finalize is sent straight away. `isDone` reads the merchant record again and
 * judges by the dashboard's view whether a request took effect.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { merchantInfoQuery, type MerchantInfo } from './merchantInfo'
import { dashboardView } from './merchantRules'

/** The requests, and the keys of their texts. */
const deeds = {
  release: { path: 'release-merchant', title: 'closeAccount', done: 'releaseRequested' },
  finalize: { path: 'finalize-merchant-release', title: 'finalizeRelease', done: 'closeSuccess' },
  cancel: { path: 'cancel-merchant-release', title: 'cancelClosure', done: 'closureCancelled' },
} as const
/**
 * A new key in `deeds` joins this type by itself, but `isDone` needs a case for it, since what is
 * neither finalize nor release is judged there like cancel.
 */
type Deed = keyof typeof deeds

async function isDone(deed: Deed): Promise<boolean> {
  const info = await readNow(merchantInfoQuery)
  const view = dashboardView(info)
  // The dashboard is locked, too, for whoever has never applied, or has applied again.
  if (deed === 'finalize') return view.kind === 'locked' && info.status === 4
  // A cancelled closure must show 'held', which takes a merchant with status 1 and a bond above 0;
  // a release must show 'closing'.
  return view.kind === 'open' && view.bondCard === (deed === 'release' ? 'closing' : 'held')
}

/** The security bond: asking for it back, claiming it, or staying a merchant after all. One thing at a time. */
export function useBond({ id, status, bond = 0, timelockDays }: MerchantInfo) {
  const { t } = useTranslation()
  // The subject holds the status too, so a question put at status 1 differs from one put at status
  // 6.
  const ask = useQuestion({ about: `${id} ${status}` })
  const titleOf = (deed: Deed) => t(`p2p.dashboard.${deeds[deed].title}`)
  // The amount in the answer decides the wording, not the deed: without `refundedBond` the deed's
  // own text is used, and an amount without a coin is given in USDT.
  function told(answer: unknown, deed: Deed): string {
    const { refundedBond, coin } = asRecord(answer)
    const amount = readText(refundedBond)
    return amount === ''
      ? t(`p2p.dashboard.${deeds[deed].done}`)
      : t('p2p.dashboard.closeSuccessWithAmount', { amount, coin: readText(coin) || 'USDT' })
  }

  const { busy, run } = useAction<Deed, unknown>({
    name: 'p2p-bond',
    send: (deed) => apiPost(`/uc/p2p/${deeds[deed].path}`),
    lookUp: isDone,
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('p2p.dashboard.closeError'),
    title: titleOf,
    successText: (answer, deed, isHere) => (isHere ? undefined : told(answer, deed)),
    successTextStandsAlone: true,
    // The same sentence as `successText`, which stays undefined when `isHere` is true.
    moveOn: (answer, deed) => showAlert(told(answer, deed)),
    failureTitle: () => t('common.error'),
  })

  return {
    busy,
    requestRelease: () =>
      ask({
        title: titleOf('release'),
        message: t('mobile.p2p.releaseRequestConfirmDays', { bond: `${bond} USDT`, days: timelockDays }),
        danger: true,
        onConfirm: () => run('release'),
      }),
    finalizeRelease: () => run('finalize'),
    cancelClosure: () =>
      ask({
        title: titleOf('cancel'),
        message: t('p2p.dashboard.cancelClosureConfirm'),
        cancel: t('common.back'),
        onConfirm: () => run('cancel'),
      }),
  }
}
