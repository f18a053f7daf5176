import { act, screen, waitFor } from '@testing-library/react-native'
import { useEffect, useState } from 'react'
import { ApiError } from '#/core/api/client'
import { fill, openScreen, press } from '#/core/testing/openScreen'
import { Composer } from './Composer'
import { MessageList } from './MessageList'
import type { Message } from './messages'
import { useComposer } from './useComposer'

let answer: () => void
let arriveLate: () => void
let refuse: (failure: Error) => void
let isDead = false
/** What the screen does every few seconds. */
let poll: () => void
/** The messages that the exchange has. */
let listed: Message[] = [
  { id: '0', from: 'other', text: 'You: payment received' },
  { id: '1', from: 'own', text: 'Hello' },
]
const sent = jest.fn()

function Conversation() {
  const [messages, setMessages] = useState(listed)
  useEffect(() => {
    poll = () => setMessages(listed)
  }, [])
  const composer = useComposer({
    name: 'test-conversation',
    messages,
    send: ({ text }) => {
      sent(text)
      return new Promise<void>((resolve, reject) => {
        const arrive = () => (listed = [...listed, { id: String(listed.length + 1), from: 'own', text }])
        arriveLate = arrive
        answer = () => {
          arrive()
          resolve()
        }
        refuse = (failure) => {
          if (failure.message === 'Lost after it was sent') arrive()
          reject(failure)
        }
      })
    },
    async read() {
      if (isDead) throw new ApiError('Network error', -1)
      setMessages(listed)
      return listed
    },
    failureText: 'Could not send',
  })
  return (
    <>
      <MessageList messages={messages} emptyText="No messages" otherName="Counterparty" />
      <Composer composer={composer} placeholder="Message…" />
    </>
  )
}

const isReady = () => waitFor(() => expect(screen.getByRole('button', { name: 'Send' })).not.toBeBusy())
const shows = (typed: string) =>
  waitFor(() => expect(screen.getByLabelText('Message…')).toHaveProp('value', typed))

test('What was typed stays until it has arrived, and is not sent twice once it can be seen', async () => {
  await openScreen(<Conversation />)
  // Side and colour tell who wrote it only to those who see them.
  screen.getByLabelText('You: Hello')
  screen.getByLabelText('Counterparty: You: payment received')

  await fill('Message…', ' Hello ')
  await press('Send')
  await fill('Message…', ' Hello  and more')
  await act(async () => answer())
  await shows('and more')
  expect(sent).toHaveBeenLastCalledWith('Hello')

  await press('Send')
  await act(async () => refuse(new ApiError('You may not write here', 500)))
  await screen.findByText('You may not write here')
  await shows('and more')

  await press('Send')
  await act(async () => refuse(new ApiError('Network error', -1)))
  await screen.findByText(/^Network error\. This may have gone through/)
  await isReady()
  await shows('and more')

  await press('Send')
  await waitFor(() => expect(sent).toHaveBeenCalledTimes(4))
  await act(async () => refuse(new ApiError('Lost after it was sent', -1)))
  await shows('')
  expect(screen.queryByText(/Lost after it was sent|may have gone through/)).toBeNull()
  await isReady()

  await fill('Message…', 'Seen only later')
  await press('Send')
  isDead = true
  arriveLate()
  await act(async () => refuse(new ApiError('Network error', -1)))
  await screen.findByText(/^Network error/)
  await isReady()
  await press('Send')
  await waitFor(() => expect(sent).toHaveBeenCalledTimes(6))
  await act(async () => refuse(new ApiError('Network error', -1)))
  await screen.findByText(/^Network error/)
  await isReady()
  isDead = false
  await press('Send')
  await shows('')
  expect(sent).toHaveBeenCalledTimes(6)
})

test.each([
  ['typed after the first message was shown', 'Hello?', 'Hello?'],
  ['typed while the first was being sent', 'Hello? Hello?', undefined],
])('the same words, %s, are another message', async (_when, field, next) => {
  await openScreen(<Conversation />)
  sent.mockClear()
  await fill('Message…', 'Hello?')
  await press('Send')
  await waitFor(() => expect(sent).toHaveBeenCalledTimes(1))
  await fill('Message…', field)
  isDead = true
  arriveLate()
  await act(async () => refuse(new ApiError('Network error', -1)))
  await screen.findByText(/^Network error/)
  await isReady()
  isDead = false
  await act(async () => poll())
  await shows(next ? '' : 'Hello?')
  if (next) await fill('Message…', next)

  await press('Send')
  await waitFor(() => expect(sent).toHaveBeenCalledTimes(2))
  await act(async () => refuse(new ApiError('You may not write here', 500)))
  await screen.findByText('You may not write here')
  await shows('Hello?')
  await press('Send')
  await waitFor(() => expect(sent).toHaveBeenCalledTimes(3))
  await act(async () => answer())
  await shows('')
})
