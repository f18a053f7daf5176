/** What goes wrong with the request that moves the money, how often, and whether it is done all the same. */
const troubles = {
  none: { share: 0.35, done: 1, fault: undefined },
  'answer lost': { share: 0.12, done: 1, fault: { lose: 'answer' } },
  'request lost': { share: 0.05, done: 0, fault: { lose: 'request' } },
  refused: { share: 0.08, done: 0, fault: { code: 500, message: 'Refused by the soak.' } },
  'gateway page': { share: 0.04, done: 0, fault: { status: 502, body: '<html>oops', type: 'text/html' } },
  // The app has given up by then, and a second press is quicker than the first.
  'too late': { share: 0.02, done: 1, fault: { delay: 18_000 } },
  delayed: { share: 0.3, done: 1, fault: undefined },
  'another user': { share: 0.04, done: 1, fault: undefined },
} as const
export type Trouble = keyof typeof troubles

export const UNANSWERED = new Set<Trouble>(['answer lost', 'request lost', 'gateway page', 'too late'])

/** What the user does while the answer is on its way. */
const pastimes = { waits: 0.1, 'screen left': 0.2, 'another screen above': 0.3, 'typed on': 0.4 }
export type Pastime = keyof typeof pastimes

/** `luck` lies between 0 and 1. */
function draw<Name extends string>(shares: [Name, number][], luck: number): Name {
  let left = luck
  return (shares.find(([, share]) => (left -= share) <= 0) ?? shares[0]!)[0]
}

export function drawTrouble(random: () => number, calm: boolean) {
  const names = Object.keys(troubles) as Trouble[]
  const name = calm
    ? 'none'
    : draw(
        names.map((one) => [one, troubles[one].share]),
        random(),
      )
  // Whatever comes of it may also come late.
  const isSlow =
    name === 'delayed' || (!['none', 'too late', 'another user'].includes(name) && random() < 0.4)
  const { done, fault } = troubles[name]
  return {
    name,
    done,
    fault: isSlow ? { ...fault, delay: 3000 + random() * 5000 } : fault,
    pastime: isSlow ? draw(Object.entries(pastimes) as [Pastime, number][], random()) : 'waits',
  }
}
