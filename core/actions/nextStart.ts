import { AppState } from 'react-native'
import { ownEntry } from '#/core/api/ownEntry'
import { forgetWithSession, getToken } from '#/core/api/token'
import { unconfirmedOperations } from './unconfirmed'

const stored = ownEntry('norvanta.unconfirmed')
/** After a day, people have seen in their records what came of it. */
const KEPT_MS = 24 * 3_600_000
/** The store is made for short entries. */
const MOST = 8

/** Operations whose request is on its way. */
const open = new Set<string>()
let isRecalled = false

/**
 * Android may end the app while another one is in front, and with it all that the app knows of a payment whose answer was
 * lost. So the names of such operations are stored when the app is left. After the next start, the first press reads them.
 */
export function recallOperations(): void {
  const { operations = [] } = isRecalled ? {} : stored.read()
  isRecalled = true
  for (const [name, since] of operations as [string, number][]) unconfirmedOperations.set(name, { since })
  for (const [name, { since }] of unconfirmedOperations)
    if (Date.now() - since > KEPT_MS) unconfirmedOperations.delete(name)
}

function store(): void {
  if (AppState.currentState !== 'background' || !getToken()) return
  recallOperations()
  const unconfirmed = [...unconfirmedOperations].map(([name, { since }]) => [name, since])
  const operations = [...unconfirmed, ...[...open].map((name) => [name, Date.now()])].slice(-MOST)
  if (operations.length) stored.write({ operations })
  else stored.forget()
}
AppState.addEventListener('change', store)

/** From here until `noteTold`, the outcome of the operation is open. */
export const noteOpen = (operation: string): void => void open.add(operation)
export function noteTold(operation: string): void {
  open.delete(operation)
  store()
}

// Whoever looks into a sub-account doesn't hear what came of a payment that is on its way. After a sign-out, the next
// session may be another person's.
forgetWithSession(() => {
  if (getToken()) for (const operation of open) unconfirmedOperations.set(operation, { since: Date.now() })
  open.clear()
})
