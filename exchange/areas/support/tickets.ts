/*
 * Lets people open support tickets, read them and reply, while a control answers for the staff.
 * Every message, from either side, goes through write, which numbers it and files its attachment.
 * Tickets sit in one list, newest first, and the routes find only those of the person who asks.
 * Several field names in the answers change with the number of the ticket or message, so readers
 * have to accept both spellings.
 */
import { randomBytes } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import { drawPicture, filesOf, type StoredFile } from '../../files.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { notify } from '../notifications/notices.ts'

interface Message {
  id: number
  fromStaff: boolean
  content: string
  attachment?: string
  at: number
}
interface Ticket {
  id: number
  no: string
  person: Person
  subject: string
  category: string
  priority: string
  status: string
  at: number
  messages: Message[]
}

const categories = ['general', 'account', 'trading', 'deposit', 'withdrawal', 'technical', 'other']
const priorities = ['low', 'normal', 'high', 'urgent']

/** Questions to the exchange's support, and its answers. */
export default function tickets(exchange: Exchange): void {
  const all: Ticket[] = []
  const files = filesOf(exchange)
  // One count for all tickets, so the first message is 901. Whether a number is odd decides the
  // field names it is sent with.
  let messages = 900
  const utc = (ms: number) => new Date(ms).toISOString()

  /** Gives a file to a message, and returns the path to read it by. */
  function keep(file: StoredFile, id: number): string {
    // Twelve random bytes give 24 hex digits. The record's key and the returned path must carry
    // the same slot and number.
    const slot = randomBytes(12).toString('hex')
    files.records.set(`ticket/${id}/${slot}`, file)
    return `/uc/files/ticket/${id}?slot=${slot}`
  }
  // The message gets its number first, because the attachment is filed under the message's number
  // and not the ticket's. A time is passed only to date a message back.
  function write(
    ticket: Ticket,
    fromStaff: boolean,
    content: string,
    file?: StoredFile,
    at = exchange.now(),
  ) {
    const id = ++messages
    ticket.messages.push({ id, fromStaff, content, at, ...(file && { attachment: keep(file, id) }) })
  }
  // No path means no attachment. An unknown upload has no owner and is refused like somebody
  // else's.
  function attached(person: Person, path: string | undefined): StoredFile | undefined {
    if (path === undefined) return undefined
    const file = files.stored.get(path)
    if (file?.owner !== person) throw refuse(400, `there is no upload "${path}"`)
    return file
  }
  // A wrong number and another person's ticket give the same 404.
  const find = (person: Person, no: string | undefined): Ticket => {
    const ticket = all.find((one) => one.person === person && one.no === no)
    if (!ticket) throw refuse(404, 'Ticket not found')
    return ticket
  }
  // Ticket 1 is sent with ticket_no and created_at, ticket 2 with ticketNo and createTime.
  const head = ({ id, no, subject, category, priority, status, at }: Ticket) => ({
    id,
    [id % 2 ? 'ticket_no' : 'ticketNo']: no,
    ...{ subject, category, priority, status },
    [id % 2 ? 'created_at' : 'createTime']: utc(at),
  })

  exchange.post(
    '/uc/support/tickets/my',
    { session: 'needed', form: ['pageNo', 'pageSize'] },
    ({ person, form }) => {
      const own = all.filter((ticket) => ticket.person === person)
      return { records: pageOf(own, form).map(head), total: String(own.length) }
    },
  )
  exchange.post(
    '/uc/support/tickets/create',
    { session: 'needed', form: ['subject', 'category', 'priority', 'message', 'attachment?'] },
    ({ person, form: { subject = '', category = '', priority = '', message = '', attachment } }) => {
      if (!categories.includes(category) || !priorities.includes(priority))
        throw refuse(400, `${category}, ${priority} is not known`)
      if (subject.trim() === '' || message.trim() === '') throw refuse(500, 'Please write what it is about')
      // Checked before the ticket is opened, so a refused upload does not leave a ticket without a
      // message.
      const file = attached(person, attachment)
      const ticket = open(person, { subject, category, priority })
      write(ticket, false, message, file)
    },
  )
  exchange.post(
    '/uc/support/tickets/detail',
    { session: 'needed', form: ['ticketNo'] },
    ({ person, form }) => {
      const ticket = find(person, form.ticketNo)
      // Message 901 has sender_type and attachmentUrl, 902 has senderType and attachment_url. A
      // message without a file sends an empty text for it.
      return {
        ticket: head(ticket),
        messages: ticket.messages.map(({ id, fromStaff, content, attachment, at }) => ({
          id,
          content,
          [id % 2 ? 'sender_type' : 'senderType']: fromStaff ? 'ADMIN' : 'USER',
          ...(fromStaff && { sender_name: 'Maya' }),
          [id % 2 ? 'attachmentUrl' : 'attachment_url']: attachment ?? '',
          created_at: utc(at),
        })),
      }
    },
  )
  exchange.post(
    '/uc/support/tickets/reply',
    { session: 'needed', form: ['ticketNo', 'content', 'attachment?'] },
    ({ person, form: { ticketNo, content = '', attachment } }) => {
      const ticket = find(person, ticketNo)
      if (ticket.status === 'closed') throw refuse(500, 'This ticket is closed')
      if (content.trim() === '') throw refuse(400, 'an empty reply')
      // The attachment is looked up before write runs, so a refused one adds no message. A reply
      // leaves the ticket's status as it was.
      write(ticket, false, content, attached(person, attachment))
    },
  )

  // Has to stand before the first call of open below: the function is hoisted, but this variable
  // cannot be used until its line has run.
  let numbers = 0
  // What is given comes last and replaces the defaults, which is how the old ticket below gets its
  // own time and status. The first ticket is TK24001.
  function open(person: Person, given: Partial<Ticket>): Ticket {
    const id = ++numbers
    const ticket = {
      ...{ id, no: `TK${24000 + id}`, person, subject: '', category: 'general', priority: 'normal' },
      ...{ status: 'open', at: exchange.now(), messages: [] },
      ...given,
    }
    all.unshift(ticket)
    return ticket
  }
  /** { content, status?, no?, picture? } answers the ticket with that number, or the latest one. */
  exchange.control('answer-ticket', ({ no, content, status, picture }) => {
    // Without a number the first ticket matches, which is the latest, as new ones go to the front.
    const ticket = all.find((one) => no === undefined || one.no === no)
    if (!ticket) throw new Error('no such ticket')
    // With a status alone, the ticket changes without a message or a notice.
    if (content !== undefined) {
      const file = { type: 'image/png', content: drawPicture(240, 180), owner: ticket.person }
      write(ticket, true, content as string, picture ? file : undefined)
      const title = `Ticket ${ticket.no} has an answer`
      notify(exchange, ticket.person, { type: 'support', title, action: `/support/${ticket.no}` })
    }
    // An answer without a status sets in_progress whatever stood there before, so a closed ticket
    // takes replies again.
    ticket.status = (status as string | undefined) ?? 'in_progress'
  })

  const hour = 3_600_000
  // The ticket and its first message are 50 hours old, the answer 49.
  const at = exchange.now() - 50 * hour
  const old = open(exchange.demo, {
    ...{ subject: 'Deposit of SOL has not arrived', category: 'deposit', priority: 'high', at },
    status: 'resolved',
  })
  // These two become messages 901 and 902, so the demo ticket shows both spellings.
  write(old, false, 'I sent 2 SOL two hours ago.', undefined, at)
  write(
    old,
    true,
    'It has arrived: the network was slow. [Attachment: /upload/2023/proof.png]',
    undefined,
    at + hour,
  )
}
