import { asRecord, parseJson, type ServerRecord } from '#/core/answers/readAnswer'
import { secureStore } from '#/core/platform/secureStore'
import { forgetAtSignOut, getToken } from './token'

/** Tells whose an entry is: another person may have signed in by the next start. */
const sessionMark = () => getToken()?.slice(-12)

/**
 * An entry of the phone's store that tells the next start what this one knew, for the same session alone. Android may end
 * the app whenever another one is in front.
 */
export function ownEntry(name: string) {
  let mayBeThere = true
  function forget(): void {
    if (mayBeThere) secureStore.remove(name).catch(() => {})
    mayBeThere = false
  }
  forgetAtSignOut(forget)
  return {
    forget,
    /** An empty record if there is none of this session. */
    read(): ServerRecord {
      const stored = asRecord(parseJson(secureStore.readNow(name) ?? ''))
      return getToken() && stored.owner === sessionMark() ? stored : {}
    },
    write(content: object): void {
      mayBeThere = true
      secureStore.write(name, JSON.stringify({ ...content, owner: sessionMark() })).catch(() => {})
    },
  }
}
