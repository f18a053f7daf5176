/*
 * Builds the confirmation that stands between the withdrawal form and sending, from one withdrawal
 * and figures that are already formatted.
 */
import type { Question } from '#/core/actions/useQuestion'
import type { TFunction } from '#/core/texts/i18n'
import type { Withdrawal } from './withdrawRules'

/**
 * `fee` and `received` are shown as they come, so the caller must work them out from this same
 * withdrawal.
 */
interface Review {
  withdrawal: Withdrawal
  network: string
  fee: string
  received: string
  onConfirm: (withdrawal: Withdrawal) => void
  t: TFunction
}

/** The question before a withdrawal. What it lists is what is sent, even if the form changes meanwhile. */
export function withdrawalReview({ withdrawal, network, fee, received, onConfirm, t }: Review): Question {
  const { coin, address, amount } = withdrawal
  return {
    title: t('wallet.withdraw.reviewTitle'),
    message: [
      `${t('wallet.withdraw.coin')}: ${coin}`,
      `${t('wallet.withdraw.amount')}: ${amount} ${coin}`,
      `${t('wallet.withdraw.network')}: ${network}`,
      `${t('wallet.withdraw.address')}:\n${address}`,
      `${t('wallet.withdraw.networkFee')}: ${fee} ${coin}`,
      `${t('wallet.withdraw.youReceive')}: ${received} ${coin}`,
      '',
      t('wallet.withdraw.cannotBeReversed'),
    ].join('\n'),
    danger: true,
    // Hands on the very object that the message was written from, not the form's present values.
    onConfirm: () => onConfirm(withdrawal),
  }
}
