import Big from 'big.js'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { exactNumber, readText } from '#/core/answers/readAnswer'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, spotBalancesQuery } from '#/core/balances/wallets'
import { plain, readAmount } from '#/core/format/amount'
import { addressFromScan, readAddress, sanitizeNum, shortAddr } from '#/core/format/text'
import { pasteText } from '#/core/platform/clipboard'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { withdrawCodesReady, type StepUpKind } from '#/core/step-up/stepUpRules'
import { useOutflowStepUp } from '#/core/step-up/useOutflowStepUp'
import { useTranslation } from '#/core/texts/i18n'
import { withData } from '#/core/ui/QueryView'
import { notifySuccess } from '#/core/ui/toast'
import { addressBookQuery, type AddressBookEntry } from '#/features/wallet/addressBook'
import { withdrawNetworkOpen } from '#/features/wallet/networks'
import { withdrawalReview } from './withdrawalReview'
import { screeningFrozenQuery, sendWithdrawal, withdrawNetworksQuery } from './withdrawQueries'
import {
  addressFits,
  amountReceived,
  checkWithdrawAmount,
  keepOrPickNetwork,
  isTooOften,
  networkSavedFor,
  readWithdrawRefusal,
  savedNetworks,
  withdrawLimits,
  type Withdrawal,
} from './withdrawRules'

export type WithdrawForm = ReturnType<typeof useWithdraw>

const pageFor = (coin: string) => `/wallet/withdraw?coin=${encodeURIComponent(coin)}` as const

export function useWithdraw(startCoin: string) {
  const { t } = useTranslation()
  const [kept] = useState(() => keptFields(pageFor(startCoin)))
  const [coin, setCoin] = useState(startCoin)
  const [addressTyped, setAddress] = useState(readText(kept?.address))
  const [typed, setTyped] = useState(readText(kept?.amount))

  const balances = useAccountQuery(spotBalancesQuery)
  const frozen = useAccountQuery(screeningFrozenQuery).data?.[coin.toUpperCase()]
  const addressBook = useAccountQuery(addressBookQuery(coin))
  const networks = useAccountQuery(withdrawNetworksQuery(coin))
  const list = networks.data ?? []

  /** The network that the user has chosen, and not the app. */
  const [picked, setPicked] = useState(exactNumber(kept?.picked))
  /** The user's network, or the one that the app has chosen: for every address that brings none. */
  const [chosen, setChosen] = useState(picked)
  /** A saved address, and the network that came with it: the next address must not go there unasked. */
  const [brought, setBrought] = useState(
    kept && { address: readAddress(addressTyped), networkId: exactNumber(kept.networkId) },
  )
  const given = readAddress(addressTyped)
  const wanted = (brought?.address === given ? brought.networkId : undefined) ?? chosen
  const networkId = networks.data ? keepOrPickNetwork(list, wanted) : wanted
  // A network that closes gives way for good: it must not come back by itself under an address for another one.
  if (networkId !== wanted) {
    setChosen(networkId)
    if (wanted !== undefined) {
      setPicked(undefined)
      setBrought(undefined)
      // The address was meant for the network that has closed.
      setAddress('')
    }
  }

  const network = list.find((option) => networkId !== undefined && option.network?.id === networkId)
  const limits = withdrawLimits(network)
  // A network may close, or cost more, while somebody reads the question.
  const ask = useQuestion({ about: `${networkId} ${plain(limits.fee)}` })
  const available = balances.data && availableOf(balances.data, coin)
  const amount = readAmount(typed)
  const check = checkWithdrawAmount(amount, available, limits)
  const received = amountReceived(amount ?? new Big(0), limits.fee)
  // On some chains the part before a colon belongs to the address.
  const address = addressFits(given, limits.pattern) ? given : addressFromScan(given)
  const fits = addressFits(address, limits.pattern)

  const withdraw = useAction<Withdrawal, { underReview: boolean }>({
    name: 'withdraw',
    about: coin,
    typed: [address, typed],
    send: sendWithdrawal,
    refresh: moneyMoved,
    failureText: t('wallet.withdraw.errWithdrawFailed'),
    successMs: Infinity,
    title: (sent) =>
      `${t('wallet.withdraw.withdrawCoin', { coin: `${sent.amount} ${sent.coin}` })} → ${shortAddr(sent.address)}`,
    successText,
    onSuccess: () => stepUp.reset(),
    clearForm() {
      setAddress('')
      setTyped('')
    },
    moveOn: (answer) => notifySuccess(successText(answer)),
    onFailure(failure, _sent, isHere) {
      // Codes that are asked for now would be taken for those of the next withdrawal.
      if (!isHere) return undefined
      if (stepUp.handleRefusal(failure)) return ''
      stepUp.setTotpCode('')
      return isTooOften(failure) ? t('wallet.withdraw.errTooManyAttempts') : undefined
    },
  })
  const stepUp = useOutflowStepUp(
    withdraw,
    {
      purpose: 'withdraw',
      coin,
      networkId,
      address,
      amount: amount ? plain(amount) : sanitizeNum(typed),
    },
    readWithdrawRefusal,
    kept?.step as StepUpKind | undefined,
  )
  const { step, emailCode, totpCode } = stepUp
  const fields = { networkId, picked, address: addressTyped, amount: typed, step }
  useKeptForm(given === '' ? undefined : { page: pageFor(coin), fields, action: withdraw })
  const twoFaEnabled = stepUp.googleState === 1

  function successText({ underReview }: { underReview: boolean }) {
    return underReview ? t('wallet.withdraw.toastUnderReview') : t('wallet.withdraw.toastSuccess')
  }

  const ready =
    address !== '' &&
    check.amount !== undefined &&
    networkId !== undefined &&
    withdrawNetworkOpen(network) &&
    fits &&
    !limits.needsMemo &&
    step !== 'emailMissing' &&
    stepUp.isKnown &&
    withdrawCodesReady({ emailOtpStep: step === 'emailOtp', emailCode, twoFaEnabled, totpCode })

  function review() {
    if (!ready || !check.amount) return
    ask(
      withdrawalReview({
        withdrawal: {
          coin,
          networkId,
          address,
          amount: plain(check.amount),
          emailCode,
          totpCode: twoFaEnabled ? totpCode : '',
        },
        network: limits.name,
        fee: plain(limits.fee),
        received,
        onConfirm: withdraw.run,
        t,
      }),
    )
  }

  return {
    coin,
    pickCoin(next: string) {
      setCoin(next)
      setChosen(undefined)
      setPicked(undefined)
      setBrought(undefined)
      setAddress('')
      setTyped('')
      withdraw.clear()
    },
    balances,
    available,
    frozen,
    networks,
    network,
    pickNetwork(id: number) {
      setChosen(id)
      setPicked(id)
      setBrought(undefined)
    },
    limits,
    address: addressTyped,
    setAddress,
    /** Brings the network that the address was saved for, unless the user has chosen one that suits it. */
    pickAddress(saved: string, savedFor: string) {
      const stays = networkId === picked && addressFits(saved, limits.pattern)
      const savedNetwork = keepOrPickNetwork(list, networkSavedFor(list, savedFor))
      setBrought(stays ? undefined : { address: readAddress(saved), networkId: savedNetwork })
      setAddress(saved)
    },
    pasteAddress: () =>
      void pasteText().then((text) => {
        if (text !== '') setAddress(readAddress(text))
      }),
    addressFits: fits,
    // A saved address brings its network, so it can't be chosen before the networks are known.
    addressBook: networks.data ? addressBook : withData<AddressBookEntry[]>(networks, undefined),
    savedFor: savedNetworks(address, addressBook.data ?? []),
    typed,
    setTyped,
    hasAmount: amount?.gt(0) === true,
    check,
    received,
    stepUp,
    busy: withdraw.busy,
    problem: withdraw.problem,
    success: withdraw.success,
    ready,
    review,
  }
}
