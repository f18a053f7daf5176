/*
 * Collects a direction, a coin and an amount in one draft, and sends it as a transfer between the
 * spot wallet and the forex account. The direction decides which balance counts as available and
 * how many decimals the amount may have. Submitting goes through `doTransfer`, which checks for a
 * token and a positive amount before the shared action sends the draft and reports how it went.
 * `choosesCoin` switches between a form with coin chips and one for USDT alone.
 */
import Big from 'big.js'
import { router } from 'expo-router'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { getToken } from '#/core/api/token'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, forexFreeQuery, spotBalancesQuery } from '#/core/balances/wallets'
import { fmtSpendable, maxAmount, plain, positive } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Chips } from '#/core/inputs/Chips'
import { Form } from '#/core/inputs/Form'
import { Segmented } from '#/core/inputs/Segmented'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useSignedIn } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { Labelled } from '#/core/ui/layout'
import { TextLink } from '#/core/ui/TextLink'
import { notifySuccess } from '#/core/ui/toast'
import { forexApi, type ForexTransfer } from '#/features/forex/forexQueries'
import { noticeTimes } from '#/features/forex/noticeTimes'
import { transferCoins } from './transferRules'

interface TransferSheetProps {
  visible: boolean
  /**
   * Called when the user closes the sheet and also, as the action's `clearForm`, after a transfer.
   * The parent has to turn `visible` off itself.
   */
  onClose: () => void
  /** For the account screen: offers coins of the spot wallet instead of USDT alone. */
  choosesCoin?: boolean
}

/**
 * Moves money between the spot wallet and the forex account. What was typed stays when the sheet is closed without a
 * transfer; on the terminal, what went wrong with it stays, too.
 */
export function TransferSheet({ visible, onClose, choosesCoin = false }: TransferSheetProps) {
  const { t } = useTranslation()
  const [draft, setDraft] = useState<ForexTransfer>({ direction: 'TO_FOREX', coin: 'USDT', amount: '' })
  // Merges into the latest draft and not into the one of this render, so a callback that runs
  // late, such as `onSuccess` after a slow answer, doesn't bring back old fields.
  const onChange = (changes: Partial<ForexTransfer>) => setDraft((now) => ({ ...now, ...changes }))
  const { direction, coin, amount } = draft
  const isInwards = direction === 'TO_FOREX'
  const spot = useAccountQuery(spotBalancesQuery, visible).data
  const free = useAccountQuery(forexFreeQuery, visible).data
  // Inwards the source is the chosen coin in the spot wallet; outwards it is the account's one
  // free sum, whatever the coin. Undefined means that the balance hasn't been read.
  const held = isInwards ? spot && availableOf(spot, coin) : free
  // Signed out, the figure is a plain zero and not the '--' of an unread balance.
  const available = useSignedIn() ? held : new Big(0)
  const successText = (isPending: boolean) =>
    isPending
      ? t('mobile.transfer.forexPendingReview')
      : choosesCoin
        ? t('markets.forexAccount.transferDone')
        : t('markets.forexAccount.transferred')
  const wayText = (way: ForexTransfer['direction']) =>
    t(way === 'TO_FOREX' ? 'markets.forexAccount.toForex' : 'markets.forexAccount.fromForex')
  const transfer = useAction({
    name: 'forex-transfer',
    // Closing the sheet counts as a change: one that was opened again meanwhile stays open after the last transfer.
    typed: [direction, coin, amount, String(visible)],
    // The `!` holds because `doTransfer` runs the action only with an amount that `positive`
    // accepts. The request carries the parsed number written out again, not the text as typed.
    send: (sent: ForexTransfer) => forexApi.transfer({ ...sent, amount: plain(positive(sent.amount)!) }),
    refresh: moneyMoved,
    failureText: t('markets.forexAccount.transferFailed'),
    // Built from what was sent and not from the draft, which may have been edited since.
    title: (sent) => `${wayText(sent.direction)} · ${plain(positive(sent.amount)!)} ${sent.coin}`,
    successText,
    clearForm: onClose,
    // Unlike `clearForm`, this also runs when the sheet is closed by now.
    onSuccess: () => onChange({ amount: '' }),
    moveOn: (isPending) => notifySuccess(successText(isPending), noticeTimes.successMs),
  })

  // The token is checked first, so a signed-out user is led to the login whatever the amount says.
  // An amount that isn't positive ends in `refuse` with its reason and never reaches `run`; `send`
  // and `title` rely on that.
  function doTransfer() {
    if (!getToken()) return router.push('/(auth)/login')
    if (positive(amount)) return transfer.run(draft)
    return transfer.refuse(amountReason(amount, t('markets.forexAccount.enterAmount'), t))
  }

  function close() {
    // On the account screen, the sheet opens again without the last problem.
    if (choosesCoin) transfer.clear()
    onClose()
  }

  // Used for the field as well as for the amount that a tap on the available figure fills in, so
  // the two can't disagree.
  const decimals = isInwards ? 8 : 2
  // Without coin chips the figure has two decimals even inwards, where the field itself takes
  // eight.
  const figure = fmtSpendable(available, choosesCoin ? decimals : 2)
  // A Big of zero is an object and so truthy: an empty wallet shows its zero, and only an unread
  // balance becomes '--'. The coin's name replaces the dollar sign only for money going in on the
  // form with chips.
  const shown = !available ? '--' : isInwards && choosesCoin ? `${figure} ${coin}` : `$${figure}`
  // The account's dollars are no limit for an amount in another coin.
  const max = isInwards || coin === 'USDT' ? available : undefined
  return (
    <BottomSheet visible={visible} onClose={close} title={t('markets.forexAccount.transferTitle')}>
      <Form
        inWords={!choosesCoin}
        of={{ busy: transfer.busy, problem: transfer.problem }}
        button={t(`markets.forexAccount.${transfer.busy ? 'transferring' : 'confirmTransfer'}`)}
        onSubmit={doTransfer}
      >
        <Segmented
          options={[
            { value: 'TO_FOREX', label: wayText('TO_FOREX') },
            { value: 'FROM_FOREX', label: wayText('FROM_FOREX') },
          ]}
          value={direction}
          onChange={(chosen) => onChange({ direction: chosen })}
        />
        {choosesCoin && (
          <Labelled label={t('markets.forex.coin')}>
            <Chips
              options={transferCoins(spot ?? []).map((one) => ({ value: one, label: one }))}
              value={coin}
              onChange={(chosen) => onChange({ coin: chosen })}
            />
          </Labelled>
        )}
        <AmountField
          label={choosesCoin ? t('common.amount') : t('markets.forexAccount.usdtAmount')}
          value={amount}
          onChangeText={(typed) => onChange({ amount: typed })}
          unit={coin}
          max={max}
          decimals={decimals}
          maxLabel={choosesCoin ? t('common.max') : undefined}
          note={
            choosesCoin && max ? (
              <TextLink
                role="button"
                lead={t('markets.forexAccount.available')}
                title={shown}
                onPress={() => onChange({ amount: maxAmount(max, decimals) })}
              />
            ) : (
              `${choosesCoin ? t('markets.forexAccount.available') : `${t('markets.futures.form.avail')}:`} ${shown}`
            )
          }
        />
      </Form>
    </BottomSheet>
  )
}
