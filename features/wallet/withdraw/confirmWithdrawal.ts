/*
 * Lists a withdrawal in an alert, with its fee and what will arrive, and calls `onConfirm` when
 * the user agrees; cancelling calls nothing.
 */
import { showAlert } from '#/core/overlays/alert'
import type { TFunction } from '#/core/texts/i18n'
import type { Withdrawal } from './withdrawRules'

/**
 * `fee` and `received` are finished strings without a unit; the coin is appended to them in the
 * text, so they must not contain it already.
 */
interface Review {
  withdrawal: Withdrawal
  network: string
  fee: string
  received: string
  onConfirm: (withdrawal: Withdrawal) => void
  t: TFunction
}

/** The last look. What is listed is what goes out, whatever becomes of the form meanwhile. */
export function confirmWithdrawal({ withdrawal, network, fee, received, onConfirm, t }: Review): void {
  // Codes that the withdrawal carries are left out of the text, but still reach `onConfirm` with
  // the object.
  const { coin, address, amount } = withdrawal
  showAlert(
    t('wallet.withdraw.reviewTitle'),
    [
      `${t('wallet.withdraw.coin')}: ${coin}`,
      `${t('wallet.withdraw.amount')}: ${amount} ${coin}`,
      `${t('wallet.withdraw.network')}: ${network}`,
      `${t('wallet.withdraw.address')}:\n${address}`,
      `${t('wallet.withdraw.networkFee')}: ${fee} ${coin}`,
      `${t('wallet.withdraw.youReceive')}: ${received} ${coin}`,
      '',
      t('wallet.withdraw.cannotBeReversed'),
    ].join('\n'),
    [
      { text: t('common.cancel'), style: 'cancel' },
      {
        text: t('wallet.fiatDeposit.confirm'),
        style: 'destructive',
        onPress: () => onConfirm(withdrawal),
      },
    ],
  )
}
