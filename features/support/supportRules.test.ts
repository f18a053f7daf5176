/*
 * Pins down the pure rules behind support: merging chat messages, naming agents, reading tickets
 * and feedback, counting, and choosing the opening section. The cases feed in the uneven shapes
 * that a server answer may have and compare the whole result. They stand alone, apart from the
 * last one, which changes the shared locale and sets it back.
 */
import i18n, { setLocale } from '#/core/texts/i18n'
import { agentDisplayName, mergeChatMessages } from './chat/chatRules'
import { readFaqs } from './faqs'
import { readFeedback } from './feedback/feedbackRecords'
import { extractTotal, mapTicket, mapTicketDetail } from './tickets/ticketRecords'
import { openingSupportSection, supportTotal, ticketStatusBadge } from './tickets/ticketRules'

test('the server copy of an own message takes its place, and nothing shows twice', () => {
  const own = (id: string, content: string) => ({ id, content, isStaff: false })
  const shown = [own('local-a', 'hi'), own('local-b', 'hi')]
  // Row 2 matches 'local-a' once its spaces are trimmed and takes that place; its repeat is
  // dropped. Row 1 has the same text but comes from staff, so it replaces no own message and goes
  // to the end.
  const rows = [
    { id: 1, content: 'hi', sender_type: 'ADMIN' },
    { id: 2, content: ' hi ', sender_type: 'user' },
    { id: 2, content: 'hi' },
  ]
  const merged = mergeChatMessages(shown, rows)
  expect(merged.map(({ id, isStaff }) => [id, isStaff])).toEqual([
    ['2', false],
    ['local-b', false],
    ['1', true],
  ])
  // Row 3 names no sender and counts as the user's own, so it replaces 'local-b'. Rows 1 and 2 are
  // already shown and keep their places.
  expect(mergeChatMessages(merged, [{ id: 3, content: 'hi' }, ...rows]).map(({ id }) => id)).toEqual([
    '2',
    '3',
    '1',
  ])
})

test('an agent has a short name, or none', () => {
  // The second name has 31 characters and is cut to the 29 before the space, with no blank left at
  // the end. Blank names and values that aren't text give undefined.
  expect([' Maya \n Lindqvist ', `${'x'.repeat(29)} y`, '  ', 7].map(agentDisplayName)).toEqual([
    'Maya Lindqvist',
    'x'.repeat(29),
    undefined,
    undefined,
  ])
})

test('tickets and their messages are read with either spelling of their fields', () => {
  expect(mapTicket({ id: 4, status: 'IN_PROGRESS' })).toMatchObject({ ticketNo: '#4', status: 'IN_PROGRESS' })
  expect(ticketStatusBadge('IN_PROGRESS').tone).toBe('gold')
  const answers = [
    { ticket: { subject: 'A', messages: [{ id: 1, sender_type: 'USER' }] } },
    { subject: 'A', messages: [{ id: 1, senderType: 'admin', attachment_url: ' ' }] },
    { ticket: null },
  ]
  expect(answers.map(mapTicketDetail)).toMatchObject([
    { subject: 'A', status: 'open', messages: [{ isUser: true }] },
    { subject: 'A', messages: [{ isUser: false, attachmentUrl: undefined }] },
    { subject: '', messages: [] },
  ])
})

test('the count of tickets, however it is written', () => {
  expect([{ total: '12 tickets' }, { total: 3 }, { total: 'many' }, [], null].map(extractTotal)).toEqual([
    12,
    3,
    undefined,
    undefined,
    undefined,
  ])
  // The number of loaded tickets, here 4, is the floor: '0' gives way to it, 30 does not.
  expect(['0', 30, undefined, 'x'].map((total) => supportTotal(total, 4))).toEqual([4, 30, 4, 4])
})

test('support opens with the tickets, unless there are none or the user chose otherwise', () => {
  // The second argument says that the list is still being read. Until then a count of 0 proves
  // nothing, so the list stays open.
  expect(openingSupportSection(undefined, true, 0)).toBe('mine')
  expect(openingSupportSection(undefined, false, 0)).toBe('new')
  expect(openingSupportSection('new', false, 3)).toBe('new')
})

test('feedback has a status in words, and a count of all that was ever sent', () => {
  const row = (status?: unknown) => ({ id: 1, status })
  const { items, total } = readFeedback({ records: [row('2'), row(1), row(), row(3)], total: 25 })
  expect(items.map(({ statusLabel }) => statusLabel)).toEqual([
    'Implemented',
    'Reviewed',
    'Pending',
    'Pending',
  ])
  expect([total, readFeedback({ records: [row()], total: 0 }).total, readFeedback([]).total]).toEqual([
    25, 1, 0,
  ])
})

test('the help calls the product by its name, only in English it is the platform', async () => {
  const firstQuestion = () => readFaqs(i18n.t)[0]!.question
  expect(firstQuestion()).toContain('the platform')
  await setLocale('it')
  expect(firstQuestion()).toContain('Norvanta')
  // The locale is shared by the module, so later tests would otherwise run in Italian.
  await setLocale('en')
})
