/*
 * Holds the chat of one order: polls the newest page, collects its messages, reads older pages
 * when asked, and gives the composer what it needs to send text or a picture. Everything meets in
 * `seen`, which is written by two paths: each new poll answer during rendering, and an older page
 * once it arrives. The bubbles for the list and for the composer are derived from it.
 */
import { useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import type { Message } from '#/core/conversation/messages'
import { useComposer } from '#/core/conversation/useComposer'
import { pickAndUploadP2PImage } from '#/core/files/upload'
import { uploadProblem, type UploadedPicture } from '#/core/files/usePictureUpload'
import { phoneTime } from '#/core/format/time'
import { useSession } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { mergeMessages, type ChatMessage, type ChatPage } from './chatRecord'
import { orderKey } from './orderKey'
import { chatQuery, fetchChat } from './orderQueries'
import type { P2POrder } from './orderRecord'
import { chatPoll } from './orderRules'

interface Seen {
  /** The newest page, as last read. */
  page: ChatPage | undefined
  messages: ChatMessage[]
  /** How far back the user has read. */
  pages: number
  /**
   * Whether there are messages older than the last page read back to.
   */
  hasMore: boolean
}

/** Keeps every message of this visit: what slides off the newest page must not vanish from the middle. */
export function withPage(seen: Seen, page: ChatPage): Seen {
  const messages = mergeMessages(seen.messages, page.messages)
  // So many messages have come meanwhile that some between are missing: reading back begins anew.
  const hasGap = page.hasMore && !page.messages.some(({ id }) => seen.messages.some((one) => one.id === id))
  const pages = hasGap ? 1 : seen.pages
  // The newest page knows what lies behind itself only. With `pages` at 2 and `hasMore` false, a
  // poll that says `true` must not bring the link to older messages back.
  return { page, messages, pages, hasMore: pages === 1 ? page.hasMore : seen.hasMore }
}

export function useChat(reference: string, order: P2POrder) {
  const { t } = useTranslation()
  const userId = useSession(({ user }) => readText(user?.id))
  const query = useAccountQuery({
    ...chatQuery(reference),
    refetchInterval: chatPoll(order),
    refetchOnWindowFocus: 'always',
  })
  const [seen, setSeen] = useState<Seen>({ page: undefined, messages: [], pages: 1, hasMore: false })
  // Setting state while rendering makes React render again at once. `withPage` stores this very
  // page, so the comparison then fails and the loop ends.
  if (query.data && query.data !== seen.page) setSeen(withPage(seen, query.data))

  const older = useTask()
  const loadOlderChat = async () => {
    const pageNo = seen.pages + 1
    // After a failure the link to older messages stays, for another try.
    const page = await fetchChat(reference, pageNo).catch(() => undefined)
    if (!page) return
    // Starts from the state at arrival, since a poll may have added messages while the older page
    // was on its way. An empty page ends the reading back, whatever its `hasMore` says.
    setSeen((now) => ({
      ...now,
      messages: mergeMessages(page.messages, now.messages),
      pages: pageNo,
      hasMore: page.hasMore && page.messages.length > 0,
    }))
  }

  // `||` and not `??`, because a page that names no user carries an empty text.
  const myUid = seen.page?.myUid || userId
  const messages = seen.messages.map((message) => asBubble(message, myUid))
  const composer = useComposer<UploadedPicture>({
    name: `p2p-chat ${reference}`,
    messages,
    // Empty text becomes `undefined`, which JSON leaves out, so a picture alone is sent without
    // `content`.
    send: ({ text, file }) =>
      apiPost('/uc/p2p/chat/send', {
        ...orderKey(reference),
        content: text || undefined,
        imageUrl: file?.path,
        msgType: file ? 'IMAGE' : 'TEXT',
      }),
    // Uses the uid of the page just read, not that of the last render, to tell own messages from
    // others.
    async read() {
      const page = await readNow(chatQuery(reference))
      return page.messages.map((message) => asBubble(message, page.myUid || userId))
    },
    title: () => `${t('p2p.orderDetail.chat')} · ${order.number}`,
    failureText: t('p2p.order.chatSendFailed'),
    fileAlone: true,
  })

  return {
    myUid,
    query,
    messages,
    loadOlderChat: seen.hasMore ? () => void older.run(loadOlderChat) : undefined,
    composer,
    pickChatImage: () =>
      composer.attach(
        () => pickAndUploadP2PImage('p2p-chat'),
        (failure) => uploadProblem(failure, t('p2p.orderDetail.uploadImageError'), t),
      ),
  }
}
export type Chat = ReturnType<typeof useChat>

/**
 * The exchange is checked before the sender, so its messages never appear as the user's own. A
 * time that gives no text shows as '--'.
 */
const asBubble = (message: ChatMessage, myUid: string): Message => ({
  id: String(message.id),
  from: message.isFromExchange ? 'system' : message.senderUid === myUid ? 'own' : 'other',
  text: message.text,
  time: phoneTime(message.createdAt) || '--',
  picture: message.picture ? { cls: 'p2p-chat', rowId: message.id, legacy: message.picture } : undefined,
})
