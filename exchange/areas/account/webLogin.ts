/*
 * Lets a signed-in phone decide about a log-in that a browser is waiting for. Each log-in is an
 * entry under a random id, with a deadline and a state that goes from waiting over scanned to
 * approved or rejected. The page or the control call begins one, the phone's routes move it on by
 * its id, and the control call reads how far it has come.
 */
import { randomBytes } from 'node:crypto'
import qrcode from 'qrcode-generator'
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

interface WebLogin {
  until: number
  state: 'waiting' | 'scanned' | 'approved' | 'rejected'
  person?: Person
}
const LIFE_MS = 3 * 60_000

/** The web site's log-in by QR code: it shows a code, and somebody's phone lets it in. */
export default function webLogin(exchange: Exchange): void {
  const { http, people } = exchange
  const logins = new Map<string, WebLogin>()
  const begin = () => {
    const sid = randomBytes(12).toString('hex')
    logins.set(sid, { until: exchange.now() + LIFE_MS, state: 'waiting' })
    return sid
  }
  const find = (sid: string | undefined) => {
    const login = logins.get(sid ?? '')
    // Unknown, late and finished log-ins get the same refusal, so a decision can't be changed
    // afterwards. The entry stays in the map, and its state can still be read there.
    if (!login || login.until < exchange.now() || ['approved', 'rejected'].includes(login.state))
      throw refuse(500, 'This code has expired. Please refresh it on the website.')
    return login
  }

  const body = { session: 'needed' as const, form: ['sessionId'] }
  exchange.post('/uc/qr-login/scan', body, ({ person, form }) => {
    Object.assign(find(form.sessionId), { state: 'scanned', person })
    return { browser: 'Firefox 140', os: 'Windows 11', ip: '198.51.100.23', country: 'Portugal' }
  })
  const end = (state: WebLogin['state']) => (person: Person, sid: string | undefined) => {
    const login = find(sid)
    // Once a phone has scanned the code, only the person of the latest scan may approve or reject
    // it.
    if (login.person && login.person !== person) throw refuse(500, 'Somebody else has scanned this code')
    login.state = state
  }
  const [approve, reject] = [end('approved'), end('rejected')]
  exchange.post('/uc/qr-login/confirm', body, ({ person, form }) => {
    approve(person, form.sessionId)
    people.signIn(person)
  })
  exchange.post('/uc/qr-login/reject', body, ({ person, form }) => reject(person, form.sessionId))

  /** Without a `sid` it begins a log-in and returns its id; with one it tells what has become of it. */
  exchange.control('web-login', ({ sid }) => (typeof sid === 'string' ? logins.get(sid)?.state : begin()))
  http.get('/web-login', (_request, reply) => {
    // Type 0 makes the library choose a size that fits the link. Each load of the page begins a
    // new log-in with its own id.
    const code = qrcode(0, 'M')
    code.addData(`https://norvanta.example/login?sid=${begin()}`)
    code.make()
    return reply
      .type('text/html; charset=utf-8')
      .send(`<title>Norvanta</title><p>Scan to log in</p><img alt="" src="${code.createDataURL(8, 24)}">`)
  })
  exchange.say('a web log-in to approve: scan the code at /web-login')
}
