import { asRecord, parseJson, type ServerRecord } from '#/core/answers/readAnswer'
import { secureStore } from '#/core/platform/secureStore'
import { getToken, onTokenChange } from './token'

/** Tells whose an entry is: another person may have signed in by the next start. */
const sessionMark = () => getToken()?.slice(-12)

/**
 * An entry of the phone's store that tells the next start what this one knew, for the same session alone. Android may end
 * the app whenever another one is in front. A guest has an entry of their own, which ends as soon as anybody signs in.
 */
export function ownEntry(name: string) {
  const guests = `${name}.guest`
  const place = () => (getToken() ? name : guests)
  const mayBeThere = new Set([name, guests])
  function forget(entry = place()): void {
    if (mayBeThere.delete(entry)) secureStore.remove(entry).catch(() => {})
  }
  const forgetOthers = () => forget(getToken() ? guests : name)
  onTokenChange(forgetOthers)
  return {
    forget: () => forget(),
    /** An empty record if there is none of this session. */
    read(): ServerRecord {
      // The last session may have ended before this module ran.
      forgetOthers()
      // What was forgotten may still be there for a moment.
      if (!mayBeThere.has(place())) return {}
      const stored = asRecord(parseJson(secureStore.readNow(place()) ?? ''))
      return stored.owner === sessionMark() ? stored : {}
    },
    write(content: object): void {
      mayBeThere.add(place())
      secureStore.write(place(), JSON.stringify({ ...content, owner: sessionMark() })).catch(() => {})
    },
  }
}
