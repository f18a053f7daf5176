/*
 * Takes coins out of the spot wallet towards an outside address. A request passes the network,
 * address, limit and balance checks, then the codes; after that the sum is either frozen for
 * review or debited and queued. A timer moves the queued ones on step by step until they are
 * completed. The withdrawals are kept in the exchange's shared records, which the unified history
 * reads as well.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { freeze, move } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { addressBookOf } from '../account/savedAddresses.ts'
import { chains, withdrawOption } from './chains.ts'
import { demandOutflowCodes, sendOutflowCode, type Bound } from './outflow.ts'
import { newHash, recordsOf, type Withdrawal } from './records.ts'

/** Sums worth this many dollars and more are looked at by somebody first. */
const REVIEWED_FROM = 10_000
/**
 * The numbers do not follow progress: a withdrawal goes 0, 1, 4, 3. Compare them for equality, not
 * by size.
 */
const status = { pending: 0, processing: 1, completed: 3, broadcasting: 4, underReview: 5 }

/** Which fields a mailed code is bound to. */
const boundFields: Record<string, string[]> = {
  withdraw: ['coin', 'networkId', 'address', 'amount'],
  giftcard_create: ['coin', 'amount'],
  giftcard_release: ['cardId', 'coin', 'amount'],
}

/** Coins on their way out: networks, the codes that let them go, and how far they have got. */
export default function withdrawals(exchange: Exchange): void {
  // The shared list itself, not a copy: what is pushed here shows up in the unified history.
  const sent = recordsOf(exchange).withdrawals
  /** Confirmations that are still to come. */
  const onTheWay = new Map<Withdrawal, number>()

  // A network offers a coin when its `out` has an entry for it, which holds fee, least and most.
  const networksOf = (coin: string | undefined) => chains.filter(({ out }) => coin !== undefined && out[coin])
  exchange.get('/uc/withdraw/networks', { session: 'needed', query: ['coin'] }, ({ query }) =>
    networksOf(query.coin).map((chain, index) => withdrawOption(chain, index, query.coin!)),
  )
  // Only the part of a saved coin before a bracket is compared, so an entry for USDT(ABC) is found
  // under USDT.
  exchange.post(
    '/uc/v2/withdraw-wallet-list',
    { session: 'needed', form: ['coin?'] },
    ({ person, form }) => ({
      data: addressBookOf(person).filter(({ coin }) => !form.coin || coin.split('(', 1)[0] === form.coin),
    }),
  )

  exchange.post(
    '/uc/withdraw/send-otp',
    { session: 'needed', form: ['purpose', 'coin?', 'networkId?', 'address?', 'amount?', 'cardId?'] },
    ({ person, form }) => {
      const names = boundFields[form.purpose!]
      // An unknown purpose has no field list, and the message then says that a purpose is needed.
      const missing = names?.find((name) => !form[name])
      if (!names || missing) throw refuse(400, `a code for "${form.purpose}" needs ${missing ?? 'a purpose'}`)
      // The whole form becomes the binding. A further field, such as a cardId sent along with a
      // withdraw, makes a code that the apply route will not accept.
      return sendOutflowCode(exchange, person, form)
    },
  )

  exchange.post(
    '/uc/withdraw/apply/code',
    {
      session: 'needed',
      form: ['unit', 'address', 'amount', 'networkId', 'totpCode?', 'emailCode?'],
    },
    ({ person, form }) => {
      const { unit: coin = '', address = '', amount = '', networkId } = form
      const chain = networksOf(coin).find(({ id }) => `${id}` === networkId)
      if (!chain || chain.suspended) throw refuse(500, `${coin} cannot be withdrawn on this network`)
      if (chain.memo) throw refuse(500, 'This network needs a memo')
      if (chain.pattern && !new RegExp(chain.pattern).test(address)) throw refuse(500, 'Invalid address')
      const sum = readSum(amount)
      // The sum must reach the least and exceed the fee; without a `most` there is no upper limit.
      // With a fee of 1 and a least of 10, a sum of 10 passes and 9.99 does not.
      const [fee, least, most] = chain.out[coin]!
      if (sum.lt(least) || sum.lte(fee) || (most && sum.gt(most))) throw refuse(500, 'Amount out of limits')
      // Needed here because the results of `freeze` and `move` below are not looked at.
      if (sum.gt(person.balances.spot.get(coin)?.available ?? 0)) throw refuse(500, 'Insufficient balance')

      // Has to carry the same names and texts as the form that asked for the code, hence `coin`
      // for `unit`. A code mailed for the amount 10 does not fit 10.0.
      const bound: Bound = { purpose: 'withdraw', coin, networkId, address, amount }
      // Comes after the other checks because success uses up the mailed code; a request refused
      // earlier leaves it valid.
      demandOutflowCodes(exchange, person, bound, form)

      // At a price of 2500, 4 coins make 10000 and are reviewed, while 3.99 make 9975 and are not.
      const reviewed = sum.times(exchange.prices.of(coin)).gte(REVIEWED_FROM)
      const withdrawal: Withdrawal = {
        person,
        id: `W${100_300 + sent.length}`,
        coin,
        network: chain.name,
        amount,
        hash: '',
        at: exchange.now(),
        address,
        status: reviewed ? status.underReview : status.pending,
        fee,
      }
      // A reviewed withdrawal is not queued, so the timer leaves it in its status.
      if (reviewed) freeze(person, 'spot', coin, sum)
      else {
        // The unified history skips log lines of this kind, as the record itself stands there.
        move(person, 'spot', coin, sum.times(-1), { kind: 'WITHDRAW', number: withdrawal.id, memo: address })
        onTheWay.set(withdrawal, chain.confirmations ?? 12)
      }
      // Ids are counted from the length of this list, so removing an entry would give a later
      // withdrawal an id already in use.
      sent.push(withdrawal)
      return reviewed
        ? { orderNo: withdrawal.id, reasonCode: 'aml.under_review' }
        : { orderNo: withdrawal.id }
    },
  )

  // One step per tick. With 3 confirmations the ticks give processing, broadcasting, 2 left, 1
  // left and completed: five ticks, or 15 seconds.
  exchange.every(3000, () => {
    for (const [withdrawal, left] of onTheWay) {
      if (withdrawal.status === status.pending) withdrawal.status = status.processing
      else if (withdrawal.status === status.processing) {
        withdrawal.status = status.broadcasting
        // The hash exists from this step on; until then the short list shows null.
        withdrawal.hash = newHash(exchange)
      } else if (left > 1) onTheWay.set(withdrawal, left - 1)
      else {
        withdrawal.status = status.completed
        onTheWay.delete(withdrawal)
      }
    }
  })

  // The short list of the withdraw screen comes from an older service than the records page.
  exchange.get('/uc/withdraw/record', { session: 'needed' }, ({ person }) =>
    sent
      .filter((one) => one.person === person)
      .sort((one, other) => other.at - one.at)
      .slice(0, 20)
      .map((one) => ({
        order_no: one.id,
        coin_name: one.coin,
        total_amount: one.amount,
        address: one.address,
        tx_hash: one.hash || null,
        network_name: one.network,
        broadcast_status: one.status === status.broadcasting ? 'SENT' : null,
        confirmations_left: onTheWay.get(one) ?? 0,
        status: String(one.status),
      })),
  )
}
