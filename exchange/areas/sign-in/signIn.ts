/*
 * Sets up three accounts in different states and offers the ways to get a session: a password,
 * with an authenticator code where one is set, a new account confirmed by mail, and a provider's
 * page. Each of them ends in people.signIn, whose result the client gets as its token; a password
 * reset ends sessions instead. The provider's way runs through the browser: the page at /login
 * posts back to itself, the redirect carries a short-lived code to the app, and the app trades
 * that code for the session. The map of hand-offs links the last two steps.
 */
import { createHash, randomBytes } from 'node:crypto'
import { authenticatorCode, isAuthenticatorCode } from '../../authenticator.ts'
import { refuse, type Exchange } from '../../exchange.ts'
import { mailOf } from '../../mail.ts'
import type { Person } from '../../people.ts'
import { written } from '../wallet/ledgerRows.ts'
import { signInPage } from './signInPage.ts'

const PROVIDERS = ['google', 'metamask', 'telegram']
const CODE_LIFE_MS = 5 * 60_000

/** How a guest gets in: password, mailed codes, outside providers. Passkeys have a file of their own. */
export default function signIn(exchange: Exchange): void {
  const { people, http } = exchange
  const mail = mailOf(exchange)

  // The login asks for a code because of the authenticator set below, not because of googleState.
  // The two have to be set together for the user record to agree with what the login does.
  const careful = people.add('secure@norvanta.example', 'Secure1234', { googleState: 1, realNameStatus: 2 })
  careful.authenticator = 'NORVANTA2FADEMO7'
  const locked = people.add('locked@norvanta.example', 'Locked1234', { googleState: 0, realNameStatus: 0 })
  locked.locked = true
  const newcomer = people.add('fresh@norvanta.example', 'Fresh1234', { googleState: 0, realNameStatus: 0 })
  // Read by the rewards, where such a person starts without points and with hardly any progress.
  newcomer.newcomer = true
  exchange.say(
    `with authenticator: ${careful.email}, password ${careful.password}, secret ${careful.authenticator}` +
      ` (now ${authenticatorCode(careful.authenticator, exchange.now())})`,
  )
  exchange.say(`locked account: ${locked.email}, password ${locked.password}`)
  exchange.say(`without any history: ${newcomer.email}, password ${newcomer.password}`)
  exchange.control('authenticator-code', ({ email = careful.email }) =>
    authenticatorCode(people.byEmail(String(email))?.authenticator ?? '', exchange.now()),
  )

  exchange.post(
    '/uc/v2/login',
    { session: 'none', form: ['email', 'password', 'totpCode?'] },
    ({ form: { email, password, totpCode } }) => {
      const person = people.byEmail(email!)
      // Comes before the password check, so a locked account answers 423 even to the right
      // password.
      if (person?.locked) throw refuse(423, 'Too many failed attempts')
      // One answer for both cases, so that it does not tell which of the two was wrong.
      if (!person || person.password !== password) throw refuse(500, 'Incorrect email or password')
      if (!person.authenticator) return { Authorization: people.signIn(person) }
      // No session yet: the app asks for the code and sends the whole login again, email and
      // password included.
      if (!totpCode) return { require2FA: true, Authorization: null }
      if (!isAuthenticatorCode(person.authenticator, exchange.now(), totpCode))
        throw refuse(500, 'Incorrect 2FA code')
      return { require2FA: false, Authorization: people.signIn(person) }
    },
  )

  exchange.get('/uc/reg/email/code', { session: 'none', query: ['email'] }, ({ query }) => {
    if (people.byEmail(query.email!)) throw refuse(502, 'This email is already registered.')
    mail.sendCode('new account', query.email!)
  })
  exchange.post(
    '/uc/do-reg',
    { session: 'none', form: ['email', 'password', 'code', 'referralCode?'] },
    ({ form: { email, password, code, referralCode } }) => {
      // Asked again, though the code request did so already: the address may have been registered
      // between the two.
      if (people.byEmail(email!)) throw refuse(502, 'This email is already registered.')
      // Checks only the form, 6 to 10 letters or digits, and leaves out an empty one.
      if (referralCode && !/^[A-Z0-9]{6,10}$/i.test(referralCode)) throw refuse(500, 'Unknown referral code')
      if (password!.length < 8) throw refuse(500, 'The password is too short')
      // The last check, so a bad referral code or a short password is refused before the mailed
      // code is taken.
      if (!mail.takeCode('new account', email!, code))
        throw refuse(500, 'The verification code is wrong or has expired')
      const registrationTime = written(exchange.now())
      const person = people.add(email!, password!, { googleState: 0, realNameStatus: 0, registrationTime })
      // Has to be set before the rewards first ask for this person's points, because the starting
      // amount, 0 or 1250, is settled then and kept.
      person.newcomer = true
      person.record.promotionCode = `NRV${person.id}`
      return { token: people.signIn(person), memberId: String(person.id) }
    },
  )

  // Whoever asks never learns whether an address has an account.
  exchange.post('/uc/v2/password/send-code', { session: 'none', form: ['email'] }, ({ form }) => {
    if (people.byEmail(form.email!)) mail.sendCode('new password', form.email!)
  })
  exchange.post('/uc/v2/password/verify-code', { session: 'none', form: ['email', 'code'] }, ({ form }) => {
    // Lets the app check the code before it shows the field for a new password. The reset does not
    // rely on this and checks the code itself.
    if (!mail.isCode('new password', form.email!, form.code)) throw refuse(500, 'Invalid or expired code')
  })
  exchange.post(
    '/uc/v2/password/reset',
    { session: 'none', form: ['email', 'code', 'newPassword'] },
    ({ form: { email, code, newPassword } }) => {
      const person = people.byEmail(email!)
      // Judged before the address matters, so a short password gets the same answer with or
      // without an account.
      if (newPassword!.length < 6) throw refuse(500, 'The password is too short')
      if (!person || !mail.takeCode('new password', email!, code))
        throw refuse(500, 'Invalid or expired code')
      person.password = newPassword!
      // A reset also opens a locked account. Ending the sessions afterwards makes everybody signed
      // in under the old password sign in again.
      person.locked = false
      people.endSessions(person)
    },
  )

  exchange.get('/uc/social/config', { session: 'none' }, () => ({
    google: true,
    googleClientId: 'norvanta-web',
    apple: true,
    metamask: true,
    telegram: true,
    telegramBotUsername: '@NorvantaBot',
  }))

  // Sign-ins waiting for the app, by code: who it is, the challenge the app began with, and the
  // time in milliseconds until which the code holds.
  const handOffs = new Map<string, { person: Person; challenge: string; until: number }>()

  // The app has a screen at /login too; only `app=1` asks for the web site's own page.
  http.get('/login', (request, reply) => {
    const query = request.query as Record<string, string | undefined>
    // Handing over to the not-found handler leaves the address to whatever answers there.
    if (query.app !== '1') return reply.callNotFound()
    const problem = problemWith(query)
    void reply
      .code(problem ? 400 : 200)
      .type('text/html; charset=utf-8')
      .send(problem ?? signInPage(query as Record<string, string>, people.all[0]!.email))
  })
  http.post('/login', (request, reply) => {
    const form = request.body as Record<string, string | undefined>
    // The posted fields come from the browser and need not be those the page was opened with, so
    // they are checked afresh.
    const problem = problemWith(form)
    if (problem) return reply.code(400).send(problem)
    const code = randomBytes(24).toString('base64url')
    // An address without an account falls back to the first person, whose email the page was
    // given.
    const person = people.byEmail(form.account ?? '') ?? people.all[0]!
    handOffs.set(code, { person, challenge: form.challenge!, until: exchange.now() + CODE_LIFE_MS })
    const back = new URL(form.return!)
    back.searchParams.set('code', code)
    return reply.redirect(back.href, 303)
  })
  // For the browser, where no system hands the link to the app: the app reads the address of this page's window.
  http.get('/auth', (_request, reply) =>
    reply.type('text/html; charset=utf-8').send('<title>Norvanta</title><p>Back to the app…'),
  )

  exchange.post(
    '/uc/app-auth/exchange',
    { session: 'none', form: ['code', 'verifier'] },
    ({ form: { code, verifier } }) => {
      const handOff = handOffs.get(code!)
      // Removed before anything is compared, so a code works for one try only, right or wrong.
      handOffs.delete(code!)
      // The app showed only the hash of its verifier at the start. Whoever picks up the code from
      // the redirect cannot use it without the verifier itself.
      const challenge = createHash('sha256').update(verifier!).digest('base64url')
      if (!handOff || handOff.until < exchange.now() || handOff.challenge !== challenge)
        throw refuse(500, 'This sign-in has expired. Please start again.')
      return { Authorization: people.signIn(handOff.person) }
    },
  )
}

/** Checks the return address, too: a page that sends codes anywhere would hand accounts to strangers. */
function problemWith(fields: Record<string, string | undefined>): string | undefined {
  if (!PROVIDERS.includes(fields.provider ?? '')) return 'Unknown provider'
  // A SHA-256 hash has 32 bytes, which make 43 characters in base64url without padding.
  if (!/^[\w-]{43}$/.test(fields.challenge ?? '')) return 'The challenge is missing'
  const ours = /^(norvanta:\/\/\/?auth|http:\/\/localhost:\d+\/auth)$/.test(fields.return ?? '')
  return ours ? undefined : 'Unknown return address'
}
