/*
 * Files appeals about P2P orders, lists them for both parties and takes the other party's answer.
 * The route and the staff control both file through save, which checks the order, opens the
 * pictures to buyer and seller and adds the appeal to the engine's list. The engine reads that
 * same list: while an appeal is PENDING or REVIEWING, the order does not expire and whatever goes
 * through running is refused.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'
import { localTime } from '../../times.ts'
import { showToBoth } from './p2pChat.ts'
import { p2pOf } from './p2pEngine.ts'
import { orderFields } from './p2pOrders.ts'
import type { Appeal, Order } from './p2pRecords.ts'

const reasons = ['buyer_not_paid', 'seller_not_released', 'wrong_amount', 'fraud', 'other']
const MOST_PICTURES = 5

/** What one party says against the other, with pictures, for staff to decide. */
export default function p2pAppeals(exchange: Exchange): void {
  const p2p = p2pOf(exchange)
  // Takes the viewer first and returns a function for map, because isComplainant depends on who is
  // looking.
  const summary = (person: Person) => (appeal: Appeal) => ({
    id: appeal.id,
    appealNo: appeal.number,
    orderId: appeal.order.id,
    orderNo: appeal.order.number,
    status: appeal.status,
    appealType: appeal.type,
    createDate: localTime(appeal.at),
    resolvedAt: appeal.decidedAt ? localTime(appeal.decidedAt) : null,
    isComplainant: appeal.by === person,
  })
  const detail = (person: Person) => (appeal: Appeal) => ({
    ...summary(person)(appeal),
    content: appeal.content,
    evidenceImages: appeal.evidence.join(',') || null,
    adminNote: appeal.adminNote || null,
    respondentNote: appeal.answer?.note ?? null,
    hasResponded: appeal.answer !== undefined,
  })
  const pictures = (text: string | undefined) => {
    // Splitting an empty text would give one empty path, so it is turned into no pictures here.
    // Five paths pass, six are refused.
    const paths = text ? text.split(',') : []
    if (paths.length > MOST_PICTURES) throw refuse(400, `At most ${MOST_PICTURES} pictures`)
    return paths
  }

  exchange.get('/uc/p2p/appeal-by-order', { session: 'needed', query: orderFields }, ({ person, query }) => {
    const order = p2p.orderOf(person, query)
    return { records: p2p.appeals.filter((appeal) => appeal.order === order).map(detail(person)) }
  })
  exchange.get(
    '/uc/p2p/my-appeals',
    { session: 'needed', query: ['role'] },
    ({ person, query: { role } }) => {
      if (!['all', 'complainant', 'respondent'].includes(role!)) throw refuse(400, `role "${role}"`)
      return p2p.appeals
        .filter(({ order }) => order.buyer === person || order.seller === person)
        .filter(({ by }) => role === 'all' || (by === person) === (role === 'complainant'))
        .map(summary(person))
        .reverse()
    },
  )

  function save(order: Order, by: Person, filing: Pick<Appeal, 'type' | 'content' | 'evidence'>): void {
    // Only unpaid orders are turned away by their status, so a completed one can still be
    // appealed. One appeal may be open per order; after it is decided, another can follow.
    if (order.frozen !== undefined) throw refuse(500, 'This order is frozen')
    if (order.status === 0) throw refuse(500, 'An appeal can be filed once the order is paid')
    if (p2p.openAppeal(order)) throw refuse(500, 'This order is under appeal already')
    // One number serves throughout: 712 makes the appeal AP-712 and its first picture
    // p2p-appeal/712/img/0.
    const id = p2p.number()
    // Comes before the appeal is stored, since showToBoth throws when a path is not an upload of
    // the person filing; the order is then not under appeal.
    filing.evidence.forEach((path, index) =>
      showToBoth(exchange, order, by, path, `p2p-appeal/${id}/img/${index}`),
    )
    const base = {
      id,
      number: `AP-${id}`,
      order,
      by,
      status: 'PENDING',
      at: exchange.now(),
      adminNote: '',
    } as const
    p2p.appeals.push({ ...base, ...filing })
    p2p.note(order, 'DISPUTE_OPENED', by)
  }
  exchange.post(
    '/uc/p2p/save-appeal',
    { session: 'needed', form: [...orderFields, 'type', 'content', 'img?'] },
    ({ person, form: { type = '', content = '', img, ...key } }) => {
      // Checked in the route and not in save, so the staff control passes its own type and content
      // without these tests.
      if (!reasons.includes(type)) throw refuse(400, `type "${type}" is not known`)
      if (!content.trim()) throw refuse(400, 'content is empty')
      save(p2p.orderOf(person, key), person, { type, content, evidence: pictures(img) })
    },
  )
  /** The buyer says that nothing came. */
  exchange.control('p2p-appeal', ({ order: number, content = 'Nothing came' }) => {
    const order = p2p.orders.find((one) => one.number === number)!
    save(order, order.buyer, { type: 'seller_not_released', content: String(content), evidence: [] })
  })
  exchange.post(
    '/uc/p2p/respond-appeal',
    { session: 'needed', form: ['appealId', 'note', 'evidence?'] },
    ({ person, form }) => {
      const appeal = p2p.appeals.find(({ id }) => String(id) === form.appealId)
      // An outsider gets the same answer as for an unknown id and so does not learn that the
      // appeal exists.
      if (!appeal || ![appeal.order.buyer, appeal.order.seller].includes(person))
        throw refuse(404, 'Appeal not found')
      if (appeal.by === person) throw refuse(500, 'This appeal is your own')
      if (appeal.answer) throw refuse(500, 'You have answered already')
      // openAppeal finds only undecided appeals, so one that staff have decided, or that a newer
      // one has followed, takes no answer.
      if (p2p.openAppeal(appeal.order) !== appeal) throw refuse(500, 'This appeal is closed')
      if (!form.note?.trim()) throw refuse(400, 'note is empty')
      appeal.answer = { note: form.note, evidence: pictures(form.evidence) }
    },
  )
}
