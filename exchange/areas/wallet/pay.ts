/*
 * Lets a signed-in customer look up another by Pay ID or email and pay them between funding
 * wallets. A send settles repeats first, then finds the payee, reads the sum, checks the codes,
 * and only then debits, credits and records. The list of payments is held in memory for this
 * exchange and serves both the history and the recognition of repeated request ids.
 */
import { isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import { mailOf } from '../../mail.ts'
import { move, type Person } from '../../people.ts'
import { readSum } from '../../sums.ts'
import { utcTime } from '../../times.ts'

/**
 * Computed from the person's id and never stored: id 3 gives 70000111. Changing the formula
 * changes everybody's Pay ID.
 */
const payIdOf = ({ id }: Person) => String(70_000_000 + id * 37)
/**
 * Keeps two leading characters and everything from the @ on. A payee without an email, found by
 * Pay ID, shows as three asterisks.
 */
const masked = ({ email }: Person) => `${email.slice(0, 2)}***${email.slice(email.indexOf('@'))}`

/** Money from one customer to another, out of the funding wallet. */
export default function pay(exchange: Exchange): void {
  const { people } = exchange
  const mail = mailOf(exchange)
  const payments: { from: Person; to: Person; coin: string; amount: string; at: number; reqId: string }[] = []

  function find(identifier: string | undefined, person: Person): Person {
    // A Pay ID match wins over an email match.
    const found = people.all.find((one) => payIdOf(one) === identifier) ?? people.byEmail(identifier ?? '')
    if (!identifier || !found) throw refuse(404, 'No customer has this Pay ID or email')
    if (found === person) throw refuse(400, 'You cannot pay yourself')
    return found
  }

  exchange.post('/uc/pay/my-id', { session: 'needed' }, ({ person }) => ({ payId: payIdOf(person) }))
  // Coins alternate between the field names `coinName` and `unit`, counted after empty balances
  // are dropped, so a client has to read both.
  exchange.post('/uc/pay/coins', { session: 'needed' }, ({ person }) =>
    [...person.balances.funding]
      .filter(([, { available }]) => available.gt(0))
      .map(([coin, { available }], index) => ({
        [index % 2 ? 'unit' : 'coinName']: coin.toLowerCase(),
        balance: available.toFixed(8),
      })),
  )
  exchange.post('/uc/pay/resolve', { session: 'needed', form: ['identifier'] }, ({ person, form }) => {
    const found = find(form.identifier, person)
    return { toUid: found.id, maskedName: masked(found), payId: payIdOf(found) }
  })
  // Payments are appended as they happen, so the last ones are the latest; they are cut first and
  // then turned round.
  exchange.post('/uc/pay/history', { session: 'needed', form: ['pageSize'] }, ({ person, form }) =>
    payments
      .filter(({ from, to }) => from === person || to === person)
      .slice(-Number(form.pageSize))
      .reverse()
      .map(({ from, to, coin, amount, at, reqId }) => ({
        id: reqId,
        direction: from === person ? 'sent' : 'RECEIVED',
        counterpartyPayId: payIdOf(from === person ? to : from),
        createdAt: utcTime(at),
        amount,
        coin,
      })),
  )

  exchange.post('/uc/pay/send-otp', { session: 'needed' }, ({ person }) => {
    if (person.email) mail.sendCode('pay', person.email)
  })
  exchange.post(
    '/uc/pay/send',
    {
      session: 'needed',
      form: ['toIdentifier', 'coin', 'amount', 'reqId', 'note?', 'otpCode?', 'twoFaCode?'],
    },
    ({ person, form: { toIdentifier, coin = '', amount = '', reqId = '', note, otpCode, twoFaCode } }) => {
      // A repeated request id is answered with success and pays nothing, whatever else the request says now.
      if (payments.some((payment) => payment.reqId === reqId && payment.from === person)) return
      const to = find(toIdentifier, person)
      const sum = readSum(amount)

      if (!person.email) throw refuse(400, 'Add an email address first', { emailMissing: true })
      const need2fa = person.authenticator !== undefined
      // Goes out with the refusals below, so that the app knows whether to ask for an
      // authenticator code besides the mailed one.
      const stepUp = { stepUpRequired: true, need2fa }
      if (!otpCode) throw refuse(400, 'Verification needed', stepUp)
      // Checked before the mailed code, which the next step uses up: a mistyped authenticator code
      // leaves the mailed one valid.
      if (need2fa && !isAuthenticatorCode(person.authenticator!, exchange.now(), twoFaCode))
        throw refuse(400, 'Incorrect authenticator code', stepUp)
      if (!mail.takeCode('pay', person.email, otpCode))
        throw refuse(400, 'This email code is wrong or has expired', stepUp)

      const memo = note ?? ''
      // The debit comes first and decides. If it fails, nothing has been credited or recorded.
      if (!move(person, 'funding', coin, sum.times(-1), { kind: 'PAY_SENT', number: reqId, memo }))
        throw refuse(500, 'Insufficient balance')
      move(to, 'funding', coin, sum, { kind: 'PAY_RECEIVED', number: reqId, memo })
      // Recorded only after both moves, so a refused attempt can be repeated under the same
      // request id.
      payments.push({ from: person, to, coin, amount, at: exchange.now(), reqId })
    },
  )
}
