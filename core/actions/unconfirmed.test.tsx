import { QueryClientProvider, queryOptions, useQuery } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { Pressable, TextInput } from 'react-native'
import { ApiError, NeverSent } from '#/core/api/client'
import { queryClient } from '#/core/api/queryClient'
import { getToken, setToken } from '#/core/api/token'
import { OverlayHost } from '#/core/overlays/Overlay'
import { Text } from '#/core/ui/text'
import type { Action } from './actionOptions'
import { placeOnce } from './placeOnce'
import { hasNewId, withRequestId } from './requestId'
import { useAction } from './useAction'

/** An exchange that pays sums and lists them. */
let paid: { id: string; sum: string; code?: number }[]
let next:
  | 'answered'
  | 'answer lost'
  | 'request lost'
  | 'refused'
  | 'too late'
  | 'far too late'
  | 'no signal'
  | 'hours asleep'
let isDead: boolean
/** Every request takes six seconds, also for the list. */
let isSlow: boolean
/** What happens while the answer to the next payment is on its way. */
let meanwhile: string | undefined
const lost = () => new ApiError('Network error', -1)
const wait = (milliseconds: number) => new Promise((wake) => setTimeout(wake, milliseconds))

async function read() {
  if (isSlow) await wait(6000)
  if (isDead) throw lost()
  return [...paid]
}
async function pay(sum: string, id = `row ${paid.length}`, code?: number): Promise<true> {
  const fate = next
  const wasDead = isDead
  next = 'answered'
  if (isSlow) await wait(6000)
  isDead ||= meanwhile === 'the line dies'
  if (meanwhile === 'the account changes') setToken(`${getToken()}'s`)
  const carryOut = () => paid.some((row) => row.id === id) || paid.push({ id, sum, code })
  if (fate === 'refused') throw new ApiError('Wrong code', 400)
  if (fate === 'no signal') throw new NeverSent('No signal')
  if (fate === 'too late' || fate === 'far too late') {
    setTimeout(carryOut, fate === 'too late' ? 20_000 : 30_000)
    await wait(15_000)
    throw lost()
  }
  if (fate === 'request lost' || (wasDead && fate === 'answered')) throw lost()
  carryOut()
  if (fate === 'answer lost') throw lost()
  return true
}
const list = queryOptions({ queryKey: ['paid'], queryFn: read })

/** Each press comes with another code, as from an authenticator. */
interface Payment {
  sum: string
  code: number
}

const pieces = {
  withRequestId: {
    send: ({ sum }, press) =>
      withRequestId(
        press,
        { kind: 'pay', sent: [sum], send: (reqId) => pay(sum, reqId) },
        {
          list,
          trace: (rows) => rows.filter((row) => row.sum === sum).map(({ id }) => id),
          proves: hasNewId,
        },
      ),
  },
  placeOnce: {
    send: ({ sum, code }, press) =>
      placeOnce(press, {
        kind: 'pay',
        sent: sum,
        read,
        // As where the price moves, a row agrees only with its own request.
        isSame: (row) => Number(row.sum) === Number(sum) && (row.code ?? code) === code,
        becomesSame: (row) => row.sum === `waiting ${sum}`,
        place: () => pay(sum, undefined, code),
      }),
  },
  lookUp: {
    send: ({ sum }) => pay(sum),
    lookUp: async ({ sum }) => (await read()).some((row) => row.sum === sum),
  },
  'without a list': {
    send: ({ sum }, press) =>
      withRequestId(press, { kind: 'pay', sent: [sum], send: (reqId) => pay(sum, reqId) }, undefined),
  },
  plain: { send: ({ sum }) => pay(sum) },
  'safe to repeat': {
    safeToRepeat: () => true,
    send: ({ sum }) => pay(sum, sum),
    lookUp: async ({ sum }) => (await read()).some((row) => row.sum === sum),
  },
} satisfies Record<
  string,
  Pick<Action<Payment, unknown>, 'send' | 'lookUp'> & { safeToRepeat?: () => boolean }
>
type Piece = keyof typeof pieces

function Form({ piece }: { piece: Piece }) {
  const [sum, setSum] = useState('')
  const action = useAction<Payment, unknown>({
    ...pieces[piece],
    name: 'pay',
    typed: [sum],
    refresh: (cache) => cache.invalidateQueries(list),
    failureText: 'Failed',
    // A note, such as the "b" of "5b", makes it another payment of the same name.
    title: ({ sum: paying }) => `Pay ${Number.parseFloat(paying)}`,
    successText: () => 'Paid',
    successMs: Infinity,
  })
  const type = (text: string) => {
    setSum(text)
    action.clear()
  }
  return (
    <>
      <TextInput aria-label="Sum" value={sum} onChangeText={type} />
      <Pressable
        role="button"
        onPress={() => (sum ? action.run({ sum, code: Date.now() }) : action.refuse('Enter a sum'))}
      />
      <Text testID="told">{action.problem || action.success}</Text>
    </>
  )
}
function List() {
  useQuery(list)
  return null
}

const tick = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds))
const told = () => String(screen.getByTestId('told').props.children)
function outcome() {
  if (screen.queryByText('Continue')) return 'asked'
  return told().includes('may have gone through') ? 'unknown' : told()
}

/** Plays a story, and returns the sums that were paid and what the form says in the end. */
async function play(piece: Piece, story: string) {
  let opening = 0
  const page = () => (
    <QueryClientProvider client={queryClient}>
      <OverlayHost>
        <List />
        <Form key={opening} piece={piece} />
      </OverlayHost>
    </QueryClientProvider>
  )
  const view = await render(page())
  for (const step of story.split(', ')) {
    await tick(1100)
    const [isPress, sum, fate = 'answered'] = /^(?:again|pay ([\d.]*b?))(?:: (.+))?$/.exec(step) ?? []
    if (isPress) {
      const [what, event] = fate.split(' and ')
      // Whoever types takes the warning away, also with the same sum.
      if (sum !== undefined) await fireEvent.changeText(screen.getByLabelText('Sum'), sum)
      next = what as typeof next
      meanwhile = event
      await fireEvent.press(screen.getByRole('button'))
      // In the background a phone stops all timers, and the clock goes on.
      if (what === 'hours asleep') jest.setSystemTime(Date.now() + 3 * 3_600_000)
      await tick(isSlow ? 25_000 : what?.endsWith('too late') ? 15_100 : 100)
    } else if (step.startsWith('continue')) {
      next = step === 'continue' ? 'answered' : (step.slice('continue: '.length) as typeof next)
      await fireEvent.press(screen.getByText('Continue'))
      await tick(1000)
    } else if (step === 'cancel') {
      await fireEvent.press(screen.getByText('Cancel'))
      await tick(1000)
    } else if (step === 'form anew') {
      opening++
      await view.rerender(page())
    } else if (step === 'another account' || step === 'sub-account') {
      setToken(step === 'sub-account' ? `.${btoa('{"master_id":7}')}.` : `session ${opening}`)
      opening++
      await view.rerender(page())
    } else if (step === 'list read') {
      const reading = queryClient.refetchQueries()
      await tick(isSlow ? 6000 : 0)
      await act(() => reading)
    } else if (step === '5.0 goes out at the market') {
      meanwhile = undefined
      const press = { session: getToken(), isRepeat: false, wantsAnother: false, isSafeToRepeat: false }
      const buying = placeOnce(
        { ...press, unconfirmed: undefined },
        { kind: 'pay', sent: '5.0', read, atMarket: true, isSame: () => true, place: () => pay('5.0') },
      )
      // The payment itself takes six seconds.
      await tick(6800)
      await act(() => buying)
    } else if (step === 'a day later') jest.setSystemTime(Date.now() + 25 * 3_600_000)
    else if (step === '5 waits') paid = [{ id: 'order', sum: 'waiting 5' }]
    else if (step === 'it is filled') paid[0] = { id: 'position', sum: '5' }
    else if (step === 'wait') await tick(2500)
    else if (step === 'slow line') isSlow = true
    else if (step === 'line back' || step === 'line dies') isDead = step === 'line dies'
    else throw new Error(`No such step: ${step}`)
  }
  return [paid.map(({ sum }) => sum).join(' '), outcome()]
}

beforeEach(() => {
  jest.useFakeTimers()
  ;[paid, next, isDead, isSlow] = [[], 'answered', false, false]
  setToken(expect.getState().currentTestName)
})
afterEach(() => {
  setToken(null)
  queryClient.clear()
})

const ARRIVED = 'pay 5: answer lost and the line dies'
const NEVER = 'pay 5: request lost and the line dies'
const LATE = 'Could not complete the request. Please try again.'
const both: Piece[] = ['withRequestId', 'placeOnce']
const all: Piece[] = [...both, 'lookUp']

const cases: [story: string, paid: string, told: string, Piece[]][] = [
  // Success is the exchange's yes, or a row that can be nothing else.
  ['pay 5: answer lost', '5', 'Paid', all],
  ['pay 5: request lost', '', 'unknown', all],
  [ARRIVED, '5', 'unknown', all],
  ['pay 5, pay 7: request lost', '5', 'unknown', all],
  ['pay 5: answered and the line dies, line back, pay 5: request lost', '5', 'unknown', both],
  // Two payments that the list can't tell apart.
  [`${NEVER}, line back, pay 5.0, continue, pay 5`, '5.0 5', 'Paid', both],
  // What goes out at the market waits for no slow list: nobody knows then which row is whose.
  [`${NEVER}, line back, slow line, 5.0 goes out at the market, again`, '5.0', 'asked', ['placeOnce']],
  // A row that an older one has turned into.
  [`5 waits, ${NEVER}, it is filled, line back, pay 5`, '5 5', 'Paid', ['placeOnce']],
  [`5 waits, ${ARRIVED}, it is filled, line back, again`, '5 5', 'Paid', ['placeOnce']],

  // What never left the phone was not done, and nothing leaves it hours after the press.
  ['pay 5: no signal', '', 'No signal', [...all, 'plain']],
  ['pay 5: no signal, pay 5', '5', 'Paid', [...all, 'plain']],
  ['pay 5: answer lost, pay 5, continue: no signal, pay 5', '5', 'asked', ['plain']],
  ['wait, wait, wait, wait, slow line, pay 5: hours asleep', '', LATE, both],
  ['wait, wait, wait, wait, slow line, pay 5: hours asleep, again', '5', 'Paid', both],
  [`${NEVER}, line back, slow line, again: hours asleep`, '', LATE, ['placeOnce', 'lookUp']],

  // The same press in the form that warns is a retry.
  [`${ARRIVED}, again`, '5', 'unknown', ['withRequestId']],
  [`${ARRIVED}, line back, again`, '5', 'Paid', all],
  [`${ARRIVED}, line back, list read, again`, '5', 'Paid', all],
  [`${ARRIVED}, line back, list read, again: answer lost`, '5', 'Paid', all],
  [`${ARRIVED}, line back, list read, again: refused`, '5', 'Wrong code', ['withRequestId']],
  [`${ARRIVED}, line back, list read, again: refused, again`, '5', 'Paid', ['withRequestId']],
  [`${NEVER}, line back, list read, again`, '5', 'Paid', all],
  ['pay 5: too late, again, wait, wait', '5', 'Paid', both],
  // Too late for the first retry to find it.
  ['pay 5: far too late, again: request lost, wait, wait, wait, wait, again', '5', 'Paid', both],
  [`${ARRIVED}, line back, pay 7`, '5 7', 'Paid', all],

  // Without the warning the same sum may be another payment, as soon as the list shows the first.
  [`${ARRIVED}, line back, pay 5`, '5', 'Paid', ['withRequestId', 'lookUp']],
  [`${ARRIVED}, line back, pay 5`, '5', 'asked', ['placeOnce']],
  [`${NEVER}, line back, pay 5`, '5', 'Paid', all],
  [`${ARRIVED}, line back, list read, pay 5`, '5', 'asked', both],
  [`${ARRIVED}, line back, list read, pay 5, continue`, '5 5', 'Paid', both],
  [`${ARRIVED}, line back, list read, pay 5, continue: refused, again`, '5 5', 'Paid', ['withRequestId']],
  [`${ARRIVED}, line back, list read, pay 5, continue: refused, again`, '5', 'asked', ['placeOnce']],
  [`${ARRIVED}, line back, slow line, list read, pay 5`, '5', 'asked', both],
  [
    `${ARRIVED}, line back, list read, again: answer lost and the line dies, line back, pay 5`,
    '5',
    'asked',
    ['withRequestId'],
  ],

  // What can't be looked for is asked about, unless it does no harm. A slow line only takes its time.
  [`${ARRIVED}, again`, '5', 'asked', ['placeOnce', 'lookUp']],
  [`${ARRIVED}, again, cancel`, '5', 'unknown', ['placeOnce', 'lookUp']],
  [`${ARRIVED}, again, cancel, line back, again`, '5', 'Paid', ['placeOnce', 'lookUp']],
  [`${NEVER}, again, line back, continue`, '5', 'Paid', ['placeOnce', 'lookUp']],
  ['slow line, pay 5: answer lost, again', '5', 'Paid', ['withRequestId', 'lookUp']],
  // The list could not be read in time before the first payment, so the row found may be older.
  ['slow line, pay 5: answer lost, again', '5', 'asked', ['placeOnce']],
  ['slow line, pay 5: request lost, again', '5', 'Paid', all],
  [`${ARRIVED}, again`, '5', 'unknown', ['safe to repeat']],
  [`${ARRIVED}, line back, again: refused`, '5', 'Paid', ['safe to repeat']],
  [`${ARRIVED}, line back, again, pay 5`, '5 5', 'Paid', both],

  // In a form opened anew the same sum is another payment once a list shows the first: the user is asked.
  [`${ARRIVED}, form anew, pay 5`, '5', 'unknown', ['withRequestId']],
  [`${ARRIVED}, form anew, line back, pay 5`, '5', 'Paid', ['withRequestId']],
  [`${ARRIVED}, form anew, line back, pay 5`, '5', 'asked', ['placeOnce']],
  [`${ARRIVED}, line back, list read, form anew, pay 5`, '5', 'asked', both],
  [`${ARRIVED}, line back, list read, form anew, pay 5, continue`, '5 5', 'Paid', both],
  [`${ARRIVED}, line back, pay 5b`, '5', 'asked', both],
  [`${ARRIVED}, line back, pay 5b, continue`, '5 5b', 'Paid', both],
  [`${ARRIVED}, line back, pay 5b, continue: refused, pay 5b`, '5 5b', 'Paid', ['withRequestId']],
  [`${ARRIVED}, line back, pay 5b, continue: refused, pay 5b`, '5', 'asked', ['placeOnce']],
  [`${ARRIVED}, line back, list read, form anew, pay 7`, '5 7', 'Paid', both],
  [`${ARRIVED}, line back, list read, pay 7, pay 5`, '5 7', 'asked', both],
  [`${ARRIVED}, form anew, line back, pay 7`, '5 7', 'Paid', both],
  [`${NEVER}, line back, list read, form anew, pay 5`, '5', 'Paid', both],
  ['pay 5: too late, list read, form anew, wait, pay 5', '5', 'Paid', ['withRequestId']],
  ['pay 5: too late, list read, form anew, wait, pay 5', '5', 'asked', ['placeOnce']],
  ['pay 5: answer lost, again', '5', 'Paid', ['without a list']],

  // What can neither be looked up nor sent under the same id is asked about, until the user or a success settles it.
  ['pay 5: answer lost, form anew, pay 5', '5', 'asked', ['without a list', 'plain']],
  ['pay 5: answer lost, pay 7', '5 7', 'Paid', ['plain']],
  ['pay 5: answer lost, pay 7, pay 5', '5 7', 'asked', ['without a list', 'plain']],
  ['pay 5: answer lost, pay 5, cancel, pay 5', '5', 'asked', ['plain']],
  ['pay 5: answer lost, pay 5, continue: refused, pay 5', '5', 'asked', ['plain']],
  ['pay 5: answer lost, pay 5, continue, pay 5', '5 5 5', 'Paid', ['plain']],
  ['pay 5: answer lost, a day later, pay 5', '5 5', 'Paid', ['without a list', 'plain']],
  ['pay 5: answer lost, a day later, again', '5', 'asked', ['plain']],
  ['pay 5: refused, pay 5', '5', 'Paid', ['without a list', 'plain']],
  // A look into a sub-account settles nothing.
  ['pay 5: answer lost, another account, another account, pay 5', '5', 'asked', ['without a list', 'plain']],
  [`${ARRIVED}, another account, line back, pay 5`, '5', 'asked', both],
  // Nor does one while the answer is on its way.
  ['pay 5: answered and the account changes, another account, pay 5', '5', 'asked', [...both, 'plain']],
  // A sub-account pays for itself.
  [
    'pay 5: answered and the account changes, sub-account, pay 5, another account, pay 5',
    '5 5',
    'asked',
    [...both, 'plain'],
  ],
  ['pay 5: answer lost and the account changes, another account, pay 5', '5', 'asked', [...both, 'plain']],
  [
    'pay 5: refused and the account changes, another account, pay 5, continue',
    '5',
    'Paid',
    [...both, 'plain'],
  ],

  // What sets a state is looked up, in whatever form.
  [`${ARRIVED}, form anew, line back, pay 5`, '5', 'Paid', ['lookUp']],
  [`${ARRIVED}, form anew, pay 5`, '5', 'asked', ['placeOnce', 'lookUp']],
]

test.each(
  cases.flatMap(([story, sums, words, some]) => some.map((piece) => [piece, story, sums, words] as const)),
)('%s: %s', async (piece, story, sums, words) => expect(await play(piece, story)).toEqual([sums, words]))
