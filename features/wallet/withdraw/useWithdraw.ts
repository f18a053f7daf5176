import { useQuery } from '@tanstack/react-query'
import Big from 'big.js'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useReturn } from '#/core/actions/useReturn'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { plain, readAmount } from '#/core/format/amount'
import { sanitizeNum } from '#/core/format/text'
import { notifySuccess } from '#/core/overlays/toast'
import { pasteText } from '#/core/platform/clipboard'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { addressBookQuery } from '#/features/wallet/addressBook'
import { withdrawNetworkOpen } from '#/features/wallet/networks'
import { withdrawCodesReady } from '#/features/wallet/step-up/stepUpRules'
import { useBoundCode } from '#/features/wallet/step-up/useBoundCode'
import { confirmWithdrawal } from './confirmWithdrawal'
import { screeningFrozenQuery, sendWithdrawal, withdrawNetworksQuery } from './withdrawQueries'
import {
  addressFits,
  amountReceived,
  checkWithdrawAmount,
  isSaved,
  keepOrPickNetwork,
  readWithdrawRefusal,
  withdrawLimits,
  type Withdrawal,
} from './withdrawRules'

export type WithdrawForm = ReturnType<typeof useWithdraw>

export function useWithdraw(startCoin: string) {
  const { t } = useTranslation()
  const twoFaEnabled = useSession(({ user }) => user?.googleState === 1)
  const [coin, setCoin] = useState(startCoin)
  const [address, setAddress] = useState('')
  const [typed, setTyped] = useState('')

  const balances = useQuery(spotBalancesQuery)
  const frozen = useQuery(screeningFrozenQuery).data?.[coin.toUpperCase()]
  const addressBook = useQuery(addressBookQuery(coin))
  const networks = useQuery(withdrawNetworksQuery(coin))
  const list = networks.data ?? []

  // A network that closes gives way for good: it must not come back by itself under an address for another one.
  const [chosen, setChosen] = useState<number>()
  const networkId = keepOrPickNetwork(list, chosen)
  if (networkId !== chosen) setChosen(networkId)

  const network = list.find((option) => networkId !== undefined && option.network?.id === networkId)
  const limits = withdrawLimits(network)
  const available = balances.data && (availableOf(balances.data, coin) ?? new Big(0))
  const amount = readAmount(typed)
  const check = checkWithdrawAmount(amount, available, limits)
  const received = amountReceived(amount ?? new Big(0), limits.fee)
  const fits = addressFits(address, limits.pattern)

  const [emailOtpStep, setEmailOtpStep] = useState(false)
  const [emailMissing, setEmailMissing] = useState(false)
  const [require2fa, setRequire2fa] = useState(false)
  const [totpCode, setTotpCode] = useState('')
  const mailed = useBoundCode({
    purpose: 'withdraw',
    coin,
    networkId,
    address,
    amount: amount ? plain(amount) : sanitizeNum(typed),
  })

  // What was missing may have been added there; the next press asks the exchange again.
  useReturn(() => {
    setEmailMissing(false)
    setRequire2fa(false)
  })
  const askForEmail = () => {
    setEmailMissing(true)
    setEmailOtpStep(false)
  }

  const withdraw = useAction<Withdrawal, { underReview: boolean }>({
    name: 'withdraw',
    about: coin,
    async send(withdrawal) {
      const answer = await sendWithdrawal(withdrawal)
      // Also when another screen lies above by now: what has left must not stand there to be sent again.
      forget(withdrawal)
      return answer
    },
    refresh: moneyMoved,
    failed: t('wallet.withdraw.errWithdrawFailed'),
    toldMs: Infinity,
    title,
    told: (answer, sent, isHere) => `${isHere ? '' : `${title(sent)}: `}${successText(answer)}`,
    onDone: (answer) => notifySuccess(successText(answer)),
    onFailed(failure, sent) {
      switch (readWithdrawRefusal(failure)) {
        case 'emailMissing':
          askForEmail()
          return ''
        case 'require2fa':
          setRequire2fa(true)
          setEmailOtpStep(false)
          return ''
        case 'emailOtp':
          if (sent.emailOtpStep) return undefined
          setEmailOtpStep(true)
          mailed.setCode('')
          setTotpCode('')
          void sendWithdrawOtp()
          return ''
        case 'tooOften':
          setTotpCode('')
          return t('wallet.withdraw.errTooManyAttempts')
        case 'other':
          setTotpCode('')
          return undefined
      }
    },
  })

  /** What was typed meanwhile is for the next withdrawal. */
  function forget(sent: Withdrawal) {
    setAddress((now) => (now === sent.address ? '' : now))
    setTyped((now) => (now === typed ? '' : now))
    mailed.setCode('')
    setTotpCode('')
    setEmailOtpStep(false)
    setEmailMissing(false)
    setRequire2fa(false)
  }

  function title({ amount, coin: what }: Withdrawal) {
    return t('wallet.withdraw.withdrawCoin', { coin: `${amount} ${what}` })
  }

  function successText({ underReview }: { underReview: boolean }) {
    return underReview ? t('wallet.withdraw.toastUnderReview') : t('wallet.withdraw.toastSuccess')
  }

  async function sendWithdrawOtp() {
    try {
      await mailed.send(({ sent }) => Boolean(sent))
    } catch (failure) {
      if (readWithdrawRefusal(failure) === 'emailMissing') askForEmail()
      else withdraw.refuse((failure as Error).message || t('wallet.withdraw.errNetwork'))
    }
  }

  const ready =
    address !== '' &&
    check.amount !== undefined &&
    networkId !== undefined &&
    withdrawNetworkOpen(network) &&
    fits &&
    !limits.needsMemo &&
    !emailMissing &&
    withdrawCodesReady({ emailOtpStep, emailCode: mailed.code, twoFaEnabled, totpCode })

  function review() {
    if (!ready || !check.amount) return
    confirmWithdrawal({
      withdrawal: {
        coin,
        networkId,
        address,
        amount: plain(check.amount),
        emailCode: mailed.code,
        totpCode: twoFaEnabled ? totpCode : '',
        emailOtpStep,
      },
      network: limits.name,
      fee: plain(limits.fee),
      received,
      onConfirm: withdraw.run,
      t,
    })
  }

  return {
    coin,
    pickCoin(next: string) {
      setCoin(next)
      setAddress('')
      setTyped('')
      withdraw.clear()
    },
    balances,
    available,
    frozen,
    networks,
    network,
    pickNetwork: setChosen,
    limits,
    address,
    setAddress,
    pasteAddress: () =>
      void pasteText().then((text) => {
        if (text !== '') setAddress(text.trim())
      }),
    addressProblem: !fits,
    addressBook,
    saved: isSaved(address, addressBook.data ?? []),
    typed,
    setTyped,
    hasAmount: amount?.gt(0) === true,
    check,
    received,
    twoFaEnabled,
    totpCode,
    setTotpCode,
    emailOtpStep,
    emailMissing,
    require2fa,
    mailed,
    sendWithdrawOtp: () => void sendWithdrawOtp(),
    busy: withdraw.busy,
    error: withdraw.problem,
    success: withdraw.success,
    ready,
    review,
  }
}
