import { attempt, type Mishap } from './attempt.ts'
import { deadLine } from './deadLine.ts'
import type { Deed } from './deed.ts'
import type { Hand } from './hand.ts'
import { handOver } from './handOver.ts'
import { inDoubt } from './inDoubt.ts'
import { onceMore } from './onceMore.ts'

type Play = (hand: Hand, deed: Deed, name: string) => Promise<void>

const request =
  (mishap: Omit<Mishap, 'name'>): Play =>
  (hand, deed, name) =>
    attempt(hand, deed, { name, ...mishap })
const gatewayPage = { status: 502, body: '<html>oops', type: 'text/html' }
/** A gateway's error in the exchange's own envelope, where it looks like a refusal. */
const gatewayWords = { status: 504, body: '{"code":504,"message":"Gateway timeout"}' }

/** What goes wrong with a deed, and how often, in per cent. */
const troubles = {
  none: [9, request({ done: 1, slow: 0 })],
  delayed: [17, request({ done: 1, slow: 1 })],
  refused: [6, request({ done: 0, slow: 0.4, fault: { code: 500, message: 'Refused by the soak.' } })],
  'answer lost': [9, request({ done: 1, slow: 0.4, unanswered: true, fault: { lose: 'answer' } })],
  'request lost': [4, request({ done: 0, slow: 0.4, unanswered: true, fault: { lose: 'request' } })],
  'gateway page': [3, request({ done: 0, slow: 0.4, unanswered: true, fault: gatewayPage })],
  'gateway gives up after it': [
    3,
    request({ done: 1, slow: 0.4, unanswered: true, fault: { ...gatewayWords, lose: 'answer' } }),
  ],
  'gateway gives up before it': [2, request({ done: 0, slow: 0.4, unanswered: true, fault: gatewayWords })],
  // The exchange deals with the request after the app has given up, and after that of a second press.
  'too late': [2, request({ done: 1, slow: 0, unanswered: true, fault: { delay: 18_000 } })],
  'another user': [4, handOver],
  'line dead before the press': [4, (hand, deed) => deadLine(hand, deed, 'press')],
  'line dead before the request': [4, (hand, deed) => deadLine(hand, deed, 'request')],
  'line dead before the answer': [10, (hand, deed) => deadLine(hand, deed, 'answer')],
  'in doubt after a refusal': [2, (hand, deed) => inDoubt(hand, deed, 'a refusal')],
  'in doubt after another screen': [2, (hand, deed) => inDoubt(hand, deed, 'another screen')],
  'in doubt in a form opened anew': [2, (hand, deed) => inDoubt(hand, deed, 'a form opened anew')],
  'once more after a success': [3, (hand, deed) => onceMore(hand, deed, 'a success')],
  'once more after a lost answer': [5, (hand, deed) => onceMore(hand, deed, 'a lost answer')],
  'once more after a dead line': [4, (hand, deed) => onceMore(hand, deed, 'a dead line')],
  'once more in the same form': [5, (hand, deed) => onceMore(hand, deed, 'a dead line', true)],
} satisfies Record<string, [share: number, play: Play]>
export type Trouble = keyof typeof troubles

export const troubleNames = Object.keys(troubles) as Trouble[]

export const drawTrouble = (hand: Hand): Trouble =>
  hand.draw(troubleNames.map((name) => [name, troubles[name][0]]))

export async function play(hand: Hand, deed: Deed, trouble: Trouble): Promise<void> {
  hand.diary.count('deeds', deed.name)
  hand.diary.count('troubles', trouble)
  await troubles[trouble]
    [1](hand, deed, trouble)
    .catch((error) => hand.report('stuck', `${deed.name}, ${trouble}: ${String(error).slice(0, 350)}`))
  hand.phone.exchange.faults.clear()
  await hand.line.comeBack()
}
