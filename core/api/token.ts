import { asRecord, parseJson } from '#/core/answers/readAnswer'

type Listener = (token: string | null) => void

let held: string | null = null
const listeners = new Set<Listener>()

/** The session token of this run. Keeping it on the phone is the session store's business. */
export const getToken = (): string | null => held

export function setToken(token: string | null | undefined): void {
  held = token || null
  for (const listener of [...listeners]) {
    try {
      listener(held)
    } catch {
      // A listener that throws must not keep the others from hearing of the new session.
    }
  }
}

/** Returns what ends the subscription. */
export function onTokenChange(listener: Listener): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** For what has to outlive a look into a sub-account, and nothing else. */
export function forgetAtSignOut(forget: () => void): void {
  onTokenChange((token) => {
    if (token === null) forget()
  })
}

/**
 * For everything that is kept outside React: nothing of one account may be there for the next. What a
 * guest has chosen stays theirs when they sign in.
 */
export function forgetWithSession(forget: () => void): void {
  let owner = held
  onTokenChange((token) => {
    const isOver = owner !== null && token !== owner
    owner = token
    if (isOver) forget()
  })
}

/** The master's id in a sub-account's token; undefined in a master's own. Not verified here: the exchange does that. */
export function decodeMasterId(token: string | null): number | undefined {
  const payload = token?.split('.')[1]
  if (!payload) return undefined
  const base64 = payload.replaceAll('-', '+').replaceAll('_', '/')
  let text: string
  try {
    text = atob(base64.padEnd(Math.ceil(base64.length / 4) * 4, '='))
  } catch {
    return undefined
  }
  const master = asRecord(parseJson(text)).master_id
  return master === undefined || master === null ? undefined : Number(master)
}
