import { asRecord, parseJson } from '#/core/answers/readAnswer'
import { useSession } from './session'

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

/** Whether the app acts as one of the user's sub-accounts, as it does after "Switch" until they switch back. */
export const useActsAsSub = (): boolean => useSession(({ token }) => decodeMasterId(token) !== undefined)
