import { randomBytes } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import { filesOf } from '../../files.ts'
import type { Person } from '../../people.ts'
import { checkoutPage } from '../wallet/checkoutPage.ts'

const [OPEN, IN_REVIEW, VERIFIED, REJECTED] = [0, 1, 2, 3]

/** Who people are: checked by staff from photos, or by an outside provider on its own page. */
export default function identity(exchange: Exchange): void {
  const { people, demo, http } = exchange
  const config = { enabled: false as unknown, mode: 'manual', provider: 'didit', page: '' }
  /** { enabled?, mode?, provider?, page? }: the mode "redirect" leads to the provider's page, or to `page`. */
  exchange.control('identity-check', (change) => Object.assign(config, change))
  const isOutside = () => config.enabled === true && config.mode === 'redirect'

  const papers = new Map<Person, Record<string, string>>()
  const statusOf = ({ record }: Person) => Number(record.auditStatus ?? record.realNameStatus ?? OPEN)
  function decide(person: Person, level: number, status: number): void {
    const pendingKycLevel = status === IN_REVIEW ? level : null
    Object.assign(person.record, { pendingKycLevel, ...(status === VERIFIED && { achievedLevel: level }) })
    if (level === 3) person.record.l3AuditStatus = status
    else Object.assign(person.record, { auditStatus: status, realNameStatus: status })
  }
  /** What staff do: { email?, level?, verdict: "verified" or "rejected", reason? }. */
  exchange.control('review-identity', ({ email = demo.email, level = 2, verdict, reason = '' }) => {
    const person = people.byEmail(String(email)) ?? demo
    decide(person, Number(level), verdict === 'verified' ? VERIFIED : REJECTED)
    papers.set(person, {
      ...papers.get(person),
      [level === 3 ? 'l3RejectReason' : 'rejectReason']: String(reason),
    })
  })

  exchange.get('/uc/kyc/config', { session: 'needed' }, () => {
    const { enabled, mode, provider } = config
    return { enabled, mode, provider, sdkMode: false }
  })
  exchange.get('/uc/kyc/status', { session: 'needed' }, ({ person }) => ({ status: statusOf(person) }))
  exchange.get('/uc/approve/kyc/levels', { session: 'none' }, () => [
    { level: 1, title: '', dailyWithdrawLimitUsdt: '2000' },
    { level: 2, title: 'Intermediate Verification', dailyWithdrawLimitUsdt: 50_000 },
    { level: 3, title: 'Enhanced Verification', dailyWithdrawLimitUsdt: null },
  ])
  exchange.post('/uc/approve/real/detail', { session: 'needed' }, ({ person }) => ({
    ...papers.get(person),
    auditStatus: statusOf(person),
    l3AuditStatus: Number(person.record.l3AuditStatus ?? OPEN),
  }))

  const { stored } = filesOf(exchange)
  const needFile = (person: Person, path: string | undefined) => {
    if (stored.get(path ?? '')?.owner !== person) throw refuse(400, `no file was uploaded as "${path}"`)
  }
  const checks = new Map<string, Person>()
  exchange.post(
    '/uc/approve/real/name',
    {
      session: 'needed',
      form: ['realName', 'idCard', 'country?', 'idCardFront?', 'idCardBack?', 'handHeldIdCard?'],
    },
    ({ person, form: { realName = '', idCard = '', country = '', ...photos }, request }) => {
      if (![OPEN, REJECTED].includes(statusOf(person)))
        throw refuse(500, 'Your documents are with us already')
      if (!realName.trim() || !idCard.trim()) throw refuse(400, 'name or number is missing')
      if (country && !/^[A-Z]{2}$/.test(country)) throw refuse(400, `"${country}" is no country`)
      person.legalName = realName
      const paths = Object.values(photos)
      if (isOutside()) {
        if (paths.length) throw refuse(400, 'the provider takes the photos')
        papers.set(person, { ...papers.get(person), realName, idCard, country })
        const number = randomBytes(8).toString('hex')
        checks.set(number, person)
        // Another origin than the app's, so that the provider's page can't read what the app keeps.
        const site = `http://${request.headers.host!.replace('localhost', '127.0.0.1')}`
        return { verificationUrl: config.page || `${site}/identity-check/${number}` }
      }
      needFile(person, photos.idCardFront)
      paths.forEach((path) => needFile(person, path))
      papers.set(person, { realName, idCard, country })
      decide(person, 2, IN_REVIEW)
      return {}
    },
  )
  exchange.post(
    '/uc/approve/real/name/l3',
    { session: 'needed', form: ['addressProof', 'sourceOfFunds'] },
    ({ person, form }) => {
      if (statusOf(person) !== VERIFIED) throw refuse(500, 'Level 2 comes first')
      if (person.record.l3AuditStatus === IN_REVIEW) throw refuse(500, 'Your documents are with us already')
      Object.values(form).forEach((path) => needFile(person, path))
      decide(person, 3, IN_REVIEW)
    },
  )

  http.get('/identity-check/:number', (_request, reply) =>
    reply
      .type('text/html; charset=utf-8')
      .send(checkoutPage('Identity check', 'Hold your document and your face into the camera.', 'Done')),
  )
  http.post('/identity-check/:number', (request, reply) => {
    const person = checks.get((request.params as { number: string }).number)
    if (person) decide(person, 2, IN_REVIEW)
    const host = request.headers.host!
    const isBrowser = host.startsWith('127.0.0.1')
    return reply.redirect(
      isBrowser ? `http://${host.replace('127.0.0.1', 'localhost')}/kyc` : 'norvanta://kyc',
      303,
    )
  })
  // For the browser, where no system hands the link to the app: the app reads the address of this page's window.
  http.get('/kyc', (_request, reply) =>
    reply.type('text/html; charset=utf-8').send('<title>Norvanta</title><p>Back to the app…'),
  )
}
