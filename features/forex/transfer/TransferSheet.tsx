import Big from 'big.js'
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { getToken } from '#/core/api/token'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { availableOf, forexFreeQuery, spotBalancesQuery } from '#/core/balances/wallets'
import { fmtSpendable, plain, positive } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Chips } from '#/core/inputs/Chips'
import { Segmented } from '#/core/inputs/Segmented'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { notifySuccess } from '#/core/overlays/toast'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Labelled } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { forexApi, type ForexTransfer } from '#/features/forex/forexQueries'
import { transferCoins } from './transferRules'

interface TransferSheetProps {
  visible: boolean
  onClose: () => void
  /** Offers all coins of the spot wallet instead of USDT alone. */
  choosesCoin?: boolean
}

/** Between the spot wallet and the forex account. What was typed stays when the sheet is closed without a transfer. */
export function TransferSheet({ visible, onClose, ...form }: TransferSheetProps) {
  const { t } = useTranslation()
  const [draft, setDraft] = useState<ForexTransfer>({ direction: 'TO_FOREX', coin: 'USDT', amount: '' })
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('markets.forexAccount.transferTitle')}>
      {visible && (
        <TransferForm
          {...form}
          draft={draft}
          onChange={(changes) => setDraft((now) => ({ ...now, ...changes }))}
          onDone={(sent, stands) => {
            if (stands) onClose()
            setDraft((now) => (now.amount === sent ? { ...now, amount: '' } : now))
          }}
        />
      )}
    </BottomSheet>
  )
}

interface TransferFormProps extends Omit<TransferSheetProps, 'visible' | 'onClose'> {
  draft: ForexTransfer
  onChange: (changes: Partial<ForexTransfer>) => void
  /** With the amount as it stood in the field. The form may have been closed meanwhile. */
  onDone: (typed: string, stands: boolean) => void
}

function TransferForm({ draft, onChange, onDone, choosesCoin = false }: TransferFormProps) {
  const { t } = useTranslation()
  const { direction, coin, amount } = draft
  const isInwards = direction === 'TO_FOREX'
  const spot = useAccountQuery(spotBalancesQuery).data
  const free = useAccountQuery(forexFreeQuery).data
  const available = isInwards ? spot && (availableOf(spot, coin) ?? new Big(0)) : free
  const told = (isPending: boolean) =>
    isPending
      ? t('mobile.transfer.forexPendingReview')
      : choosesCoin
        ? t('markets.forexAccount.transferDone')
        : t('markets.forexAccount.transferred')
  const transfer = useAction({
    name: 'forex-transfer',
    typed: [direction, coin, amount],
    send: (sent: ForexTransfer & { typed: string }) => {
      const { typed: _typed, ...fields } = sent
      return forexApi.transfer(fields)
    },
    refresh: moneyMoved,
    failed: t('markets.forexAccount.transferFailed'),
    title: (sent) => ofSubject(t('wallet.transfer.title'), `${sent.amount} ${sent.coin}`, t),
    told,
    moveOn: (isPending) => notifySuccess(told(isPending)),
    onDone: (_isPending, { typed }, stands) => onDone(typed, stands),
  })

  function submit() {
    if (!getToken()) return router.push('/(auth)/login')
    const sum = positive(amount)
    if (!sum) return transfer.refuse(amountReason(amount, t('markets.forexAccount.enterAmount'), t))
    return transfer.run({ direction, coin, amount: plain(sum), typed: amount })
  }

  const figure = fmtSpendable(available, isInwards ? 8 : 2)
  return (
    <View style={styles.form}>
      <Segmented
        options={[
          { value: 'TO_FOREX', label: t('markets.forexAccount.toForex') },
          { value: 'FROM_FOREX', label: t('markets.forexAccount.fromForex') },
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
        // Nobody knows here what the account's dollars are in another coin.
        max={isInwards || coin === 'USDT' ? available : undefined}
        decimals={isInwards ? 8 : 2}
        note={`${t('markets.forexAccount.available')} ${isInwards ? `${figure} ${coin}` : `$${figure}`}`}
      />
      <ErrorBox text={transfer.problem} />
      <Button title={t('markets.forexAccount.confirmTransfer')} loading={transfer.busy} onPress={submit} />
    </View>
  )
}

const styles = StyleSheet.create({ form: { gap: spacing.md } })
