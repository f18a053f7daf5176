/*
 * Sends a transfer to one of two endpoints, depending on whether forex is on either side, and
 * reduces the answer to one boolean.
 */
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { isForexPair, type TransferPair } from './transferRules'

/** What was checked and gets sent. */
export interface Transfer {
  pair: TransferPair
  coin: string
  amount: string
}

/** True when the exchange reviews the transfer first. */
export async function sendTransfer({ pair, coin, amount }: Transfer): Promise<boolean> {
  if (!isForexPair(pair)) {
    await apiPost('/uc/v2/asset/changev3', {
      currency_id: '0',
      currency_name: coin,
      from_field: pair.from,
      to_field: pair.to,
      amount,
    })
    return false
  }
  // The direction alone names the wallets: forex is paired only with spot, so spot to forex is
  // TO_FOREX.
  const direction = pair.to === 'forex' ? 'TO_FOREX' : 'FROM_FOREX'
  const answer = await apiPost('/uc/forex/transfer', { direction, coin: 'USDT', amount })
  // Letter case doesn't matter: 'pending' counts too.
  return readText(asRecord(answer).status).toUpperCase() === 'PENDING'
}
