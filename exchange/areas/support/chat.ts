/*
 * Keeps live chats in memory. A person starts one, sends messages and asks repeatedly for what is
 * new, while the chat control speaks for the staff, ends the latest chat or changes the rules.
 * Those rules are one shared object, read by the eligibility route and by the start of a chat.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import type { Person } from '../../people.ts'

interface Chat {
  id: string
  person: Person
  status: string
  messages: { id: number; fromStaff: boolean; content: string }[]
}

/** The live chat. An agent says hello; what else they say, tests decide. */
export default function chat(exchange: Exchange): void {
  const chats: Chat[] = []
  const rules: { eligible?: boolean; minLevel?: number } = { eligible: true }
  // Counts across all chats, so numbers rise within each one and sinceId can mark what has been
  // read.
  let messages = 0
  const say = (to: Chat, fromStaff: boolean, content: string) =>
    void to.messages.push({ id: ++messages, fromStaff, content })
  // Somebody else's chat gets the same 404 as one that does not exist.
  const find = (person: Person, id: string | undefined): Chat => {
    const found = chats.find((one) => one.person === person && one.id === id)
    if (!found) throw refuse(404, 'No such chat')
    return found
  }

  exchange.post('/uc/chat/eligible', { session: 'needed' }, () => rules)
  exchange.post('/uc/chat/start', { session: 'needed' }, ({ person }) => {
    if (rules.eligible === false) throw refuse(500, 'Live chat is not open to you')
    // The number is kept as text because forms bring it back as text; the answer gives it as a
    // number.
    const begun: Chat = { id: String(60 + chats.length), person, status: 'active', messages: [] }
    chats.push(begun)
    return { chatId: Number(begun.id) }
  })
  exchange.post(
    '/uc/chat/messages',
    { session: 'needed', form: ['chatId', 'sinceId'] },
    ({ person, form }) => {
      const { messages: said, status } = find(person, form.chatId)
      // Only messages after sinceId are sent, but the agent's name depends on the whole chat, so
      // it stays once staff has spoken.
      return {
        messages: said
          .filter(({ id }) => id > Number(form.sinceId))
          .map(({ id, fromStaff, content }) => ({
            id,
            content,
            sender_type: fromStaff ? 'ADMIN' : 'user',
          })),
        chatStatus: status,
        ...(said.some(({ fromStaff }) => fromStaff) && { agentName: ' Maya \n Lindqvist ' }),
      }
    },
  )
  exchange.post('/uc/chat/send', { session: 'needed', form: ['chatId', 'content'] }, ({ person, form }) => {
    const to = find(person, form.chatId)
    if (to.status === 'CLOSED') throw refuse(500, 'This chat has ended')
    say(to, false, `${form.content} `)
    // The greeting follows only the chat's very first message; if staff wrote first through the
    // control, it does not come.
    if (to.messages.length === 1) say(to, true, 'Hello! Give me a moment to look into that.')
  })

  /** { content } answers in the latest chat, { closed: true } ends it, { eligible, minLevel } decide who may come. */
  exchange.control('chat', ({ content, closed, ...rest }) => {
    // Without a chat, content and closed do nothing, but the rules still change.
    const latest = chats.at(-1)
    if (latest && content !== undefined) say(latest, true, content as string)
    if (latest && closed) latest.status = 'CLOSED'
    Object.assign(rules, rest)
  })
}
