import { useQuery, useQueryClient } from '@tanstack/react-query'
import Big from 'big.js'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useStepBack } from '#/core/actions/useStepBack'
import { ApiError } from '#/core/api/client'
import { noAnswerCame } from '#/core/api/failure'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { inLatin } from '#/core/format/text'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useStepUp } from '#/core/step-up/useStepUp'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { isFirstRead, isUnread } from '#/core/ui/QueryView'
import {
  sendPayOtp,
  payCoinsQuery,
  payHistoryQuery,
  recipientQuery,
  sendPayRequest,
  type PayRequest,
} from './payQueries'
import { checkPayAmount, readPayCode, readPayRefusal, type Payment, type PayStep } from './payRules'

export const LONGEST_NOTE = 140
const PAGE = '/pay'

const nameOf = ({ amount, coin, toIdentifier }: Payment) => `${amount} ${coin} → ${toIdentifier}`

export type PayForm = ReturnType<typeof usePay>

export function usePay() {
  const { t } = useTranslation()
  const coins = useAccountQuery(payCoinsQuery)
  const history = useAccountQuery(payHistoryQuery)
  const [kept] = useState(() => keptFields(PAGE))
  const waiting = kept?.payment as Payment | undefined
  const [coin, setCoin] = useState(waiting?.coin ?? 'USDT')
  const [typed, setTyped] = useState(waiting?.amount ?? '')
  const [note, setNote] = useState(waiting?.note ?? '')
  const [recipientText, setRecipientText] = useState(waiting?.toIdentifier ?? '')
  /** The recipient to look up; empty while one is being typed. */
  const [lookedUp, setLookedUp] = useState(recipientText)
  const cache = useQueryClient()
  const recipient = useQuery(recipientQuery(lookedUp))

  /** The payment that waits for its codes. */
  const [verifying, setVerifying] = useState(waiting)

  const pay = useAction<PayRequest, unknown>({
    name: 'pay',
    typed: [recipientText, typed],
    send: sendPayRequest,
    onSuccess: () => stepUp.reset(),
    clearForm(_answer, { payment }) {
      if (!isInFields(payment)) return
      setRecipientText('')
      setLookedUp('')
      setTyped('')
      setNote('')
    },
    refresh: moneyMoved,
    failureText: t('pay.sendFailed'),
    successMs: 3500,
    title: ({ payment }) => ofSubject(t('pay.send'), nameOf(payment), t),
    successText: (_answer, { payment }, isHere) =>
      isHere && !isInFields(payment) ? `${nameOf(payment)}: ${t('pay.sent')}` : t('pay.sent'),
    onFailure(failure, { payment }) {
      if (!stepUp.handleRefusal(failure)) return undefined
      setVerifying(payment)
      return ''
    },
  })
  const stepUp = useStepUp<PayStep>({
    steps: { emailMissing: 'set up', mailedCode: 'mailed', bothCodes: 'mailed' },
    read: readPayRefusal,
    async mail() {
      await sendPayOtp()
      return false
    },
    form: pay,
    begunAt: kept?.step as PayStep | undefined,
  })
  const emailMissing = stepUp.step === 'emailMissing'

  const [first] = coins.data ?? []
  // A coin leaves the list when all of it was paid. Then the form keeps it as long as that payment is unconfirmed.
  if (first && !pay.busy && !pay.mayHaveGoneThrough && !coins.data!.some(({ symbol }) => symbol === coin)) {
    setCoin(first.symbol)
    // The amount was meant for the other coin.
    setTyped('')
  }
  const balance = coins.data?.find(({ symbol }) => symbol === coin)?.balance ?? new Big(0)
  const { amount, over } = checkPayAmount(typed, pay.mayHaveGoneThrough ? undefined : coins.data && balance)
  /** By the time a payment asks for codes, the next one may have been typed. */
  const isInFields = (payment: Payment) =>
    payment.toIdentifier === lookedUp && payment.amount === amount && payment.coin === coin

  function resolveRecipient(text: string) {
    const identifier = readPayCode(inLatin(text))
    if (identifier === lookedUp && recipient.isError) void cache.resetQueries(recipientQuery(identifier))
    setLookedUp(identifier)
  }

  const unsent = stepUp.step && !emailMissing ? verifying : undefined
  function goBack() {
    stepUp.reset()
    pay.clear()
  }
  useStepBack(unsent && (() => pay.busy || goBack()))
  useKeptForm(unsent && { page: PAGE, fields: { payment: unsent, step: stepUp.step }, action: pay })

  function reasonOf(error: Error | null) {
    return error instanceof ApiError && !noAnswerCame(error) ? error.message : t('pay.resolveFailed')
  }

  return {
    coins,
    history,
    coin,
    pickCoin(next: string) {
      setCoin(next)
      void coins.refetch()
      void history.refetch()
    },
    balance,
    typed,
    setTyped,
    over,
    note,
    setNote,
    recipientText,
    typeRecipient(text: string) {
      setRecipientText(text)
      setLookedUp('')
    },
    resolveRecipient: () => resolveRecipient(recipientText),
    scanned(text: string) {
      const identifier = readPayCode(text)
      setRecipientText(identifier)
      resolveRecipient(identifier)
    },
    recipient: recipient.data,
    lookingUp: isFirstRead(recipient),
    lookupError: isUnread(recipient) ? reasonOf(recipient.error) : '',
    canSend: recipient.data !== undefined && amount !== undefined && !emailMissing,
    sendPayment() {
      if (!recipient.data || amount === undefined) return
      const { toUid, payId } = recipient.data
      pay.run({ payment: { toIdentifier: lookedUp, toUid, payId, coin, amount, note: note.trim() } })
    },
    emailMissing,
    verifying: unsent,
    stepUp,
    confirm() {
      const codes = { otpCode: stepUp.emailCode, twoFaCode: stepUp.totpCode }
      if (verifying) pay.run({ payment: verifying, codes })
    },
    goBack,
    busy: pay.busy,
    problem: pay.problem,
    success: pay.success,
  }
}
