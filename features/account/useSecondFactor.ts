import { useState } from 'react'
import { useSession } from '#/core/session/session'
import {
  codeFields,
  codesAsked,
  missingCode,
  type Codes,
  type CodeSource,
  type GuardedAction,
} from './secondFactor'

const nothingTyped: Codes = { authenticator: '', email: '' }

/**
 * The codes that the user has to type for an action, by the user record as it is now. Where only a refusal tells that a
 * code is wanted, `core/step-up` asks for it.
 */
export function useSecondFactor(action: GuardedAction) {
  const user = useSession((session) => session.user)
  const refreshUser = useSession((session) => session.refreshUser)
  const [codes, setCodes] = useState(nothingTyped)
  const asked = codesAsked(action, user)
  return {
    asksAuthenticator: asked.includes('authenticator'),
    asksEmail: asked.includes('email'),
    codes,
    setCode: (source: CodeSource) => (code: string) => setCodes((now) => ({ ...now, [source]: code })),
    /** The first code that is still to be typed. */
    missing: missingCode(action, user, codes),
    /** The fields for the request. */
    fields: codeFields(action, user, codes),
    forget: () => setCodes(nothingTyped),
    /** To call after a refusal: an authenticator may have been added on another device, and its code was missing. */
    askAnew(): undefined {
      void refreshUser()
    },
  }
}
