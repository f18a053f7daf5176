/*
 * Runs one live chat: it enters the chat when the window opens, polls for messages while the
 * window is in front, and sends what the user writes. Entering yields the chat id, without which
 * no poll starts. Two lists are kept: the shown one includes messages still on their way, the
 * confirmed one only what the exchange has listed. A ref tells late answers whether the window is
 * still open.
 */
import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react'
import { asRecord, readList, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import type { Message } from '#/core/conversation/messages'
import { useComposer } from '#/core/conversation/useComposer'
import { ScreenInFront } from '#/core/overlays/Overlay'
import { randomId } from '#/core/platform/random'
import { useTranslation } from '#/core/texts/i18n'
import { agentDisplayName, LOCAL, mergeChatMessages, type LiveChatMessage } from './chatRules'
import { enterChat, type Entry } from './enterChat'

const POLL_MS = 5000

const toBubble = ({ id, content, isStaff }: LiveChatMessage): Message => ({
  id,
  from: isStaff ? 'other' : 'own',
  text: content,
})

/**
 * One visit to the chat, from opening the window to closing it. Answers that arrive later change nothing in the next
 * visit.
 */
export function useLiveChat(visible: boolean) {
  const { t } = useTranslation()
  // Drawn once per mount, so the composer gets a different name for each visit.
  const [visit] = useState(randomId)
  // A ref and not state, because requests under way must see the present value, not the one from
  // the render that started them.
  const isOpen = useRef(false)
  const lastSeen = useRef('0')
  /** What the exchange has listed, without the copies that are shown while a message is on its way. */
  const confirmed = useRef<readonly LiveChatMessage[]>([])
  const [entry, setEntry] = useState<Entry>()
  const [messages, setMessages] = useState<readonly LiveChatMessage[]>([])
  const [status, setStatus] = useState('active')
  const [agent, setAgent] = useState<string>()
  const chatId = entry?.name === 'ready' ? entry.chatId : ''

  async function pollChat(): Promise<void> {
    const answer = asRecord(await apiPost('/uc/chat/messages', { chatId, sinceId: lastSeen.current }))
    if (!isOpen.current) return
    const rows = readList(answer.messages)
    const last = readText(rows.at(-1)?.id)
    // An answer without rows has no last id. Keeping the old one lets the next poll go on from the
    // same place.
    if (last !== '') lastSeen.current = last
    confirmed.current = mergeChatMessages(confirmed.current, rows)
    // Merges into the list as it is at that moment, so a message added while the request ran isn't
    // lost.
    if (rows.length > 0) setMessages((shown) => mergeChatMessages(shown, rows))
    if (answer.chatStatus) setStatus(readText(answer.chatStatus))
    setAgent(agentDisplayName(answer.agentName))
  }

  // The cleanup turns isOpen false. enterChat asks for it before it starts a chat, and a result
  // that comes after closing isn't stored.
  useEffect(() => {
    if (!visible) return undefined
    isOpen.current = true
    void enterChat(() => isOpen.current).then((result) => isOpen.current && setEntry(result))
    return () => void (isOpen.current = false)
  }, [visible])

  const inFront = useContext(ScreenInFront)
  // A failed poll is dropped, as the next one comes after POLL_MS. The effect event reads the
  // current chatId without making the timers restart.
  const pollAgain = useEffectEvent(() => void pollChat().catch(() => {}))
  const polls = visible && inFront && chatId !== ''
  useEffect(() => {
    if (!polls) return undefined
    // The interval alone would fire only after five seconds, so the first poll gets its own timer.
    const first = setTimeout(pollAgain)
    const timer = setInterval(pollAgain, POLL_MS)
    return () => {
      clearTimeout(first)
      clearInterval(timer)
    }
  }, [polls])

  const shown = messages.map(toBubble)
  const composer = useComposer({
    name: `live-chat ${visit}`,
    messages: shown,
    emptiesAtOnce: true,
    send: async ({ text }) => {
      // The prefix lets mergeChatMessages swap this entry for the exchange's copy with the same
      // text, instead of showing both.
      const own = { id: `${LOCAL}${randomId()}`, content: text, isStaff: false }
      setMessages((now) => [...now, own])
      try {
        await apiPost('/uc/chat/send', { chatId, content: text })
      } catch (failure) {
        if (!isOpen.current) return
        // Compares the object, not the text, so an equal message sent earlier stays. If a poll has
        // already replaced this one, nothing is removed.
        setMessages((now) => now.filter((message) => message !== own))
        throw failure
      }
    },
    async read() {
      if (isOpen.current) await pollChat()
      // Leaves out local copies, so the composer gets only messages that the exchange has listed.
      return confirmed.current.map(toBubble)
    },
    failureText: t('earn.giftCards.share.sendFailed'),
    failureTitle: () => t('common.error'),
  })
  return { entry, messages: shown, isEnded: status.toLowerCase() === 'closed', agent, composer }
}
