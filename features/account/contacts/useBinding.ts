import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { useCountdown } from '#/core/actions/useCountdown'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { codeMayCome } from '#/core/api/failure'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { readUserNow, useSession } from '#/core/session/session'

const PAGES = { email: '/profile/bind-email', phone: '/profile/phone' } as const

/** What stood in the form's fields when Android ended the app. */
export const keptContact = (name: keyof typeof PAGES) => keptFields(PAGES[name])

interface Binding {
  name: keyof typeof PAGES
  /** What stands in the form's fields, but for the code. */
  fields: object
  /** The email address or phone number to bind, as the exchange wants it. */
  contact: Record<string, string>
  code: string
  /** Asks for the code that proves the contact. */
  send: {
    path: string
    successText: string
    failureText: string
    waitSeconds: number
  }
  bind: { path: string; successText: string; failureText: string; onSuccess: () => void }
}

/** Whether the user record holds the contact; a number counts with or without its country code. */
async function isBound({ email, countryCode = '', phone = '' }: Record<string, string>): Promise<boolean> {
  const user = await readUserNow()
  if (email !== undefined) return readText(user.email).toLowerCase() === email.trim().toLowerCase()
  const digits = (text: string) => text.replace(/\D/g, '')
  const bound = digits(readText(user.mobilePhone))
  return digits(phone) !== '' && [digits(phone), digits(countryCode + phone)].includes(bound)
}

/** Binds an email address or a phone number to the account, with a code that the exchange sends there. */
export function useBinding({ name, fields, contact, code, send, bind }: Binding) {
  const refreshUser = useSession((session) => session.refreshUser)
  const countdown = useCountdown()
  /** A code was sent, or may have been. */
  const [codeExpected, setCodeExpected] = useState(() => keptContact(name) !== undefined)

  const sendCode = useAction({
    name: `${name}-code`,
    safeToRepeat: true,
    send: (to: object) => apiPost(send.path, to),
    failureText: send.failureText,
    successMs: Infinity,
    successText: () => send.successText,
    onSuccess: () => {
      countdown.start(send.waitSeconds)
      setCodeExpected(true)
    },
    onFailure(failure) {
      if (codeMayCome(failure)) setCodeExpected(true)
      return undefined
    },
  })

  const bindContact = useAction<object, unknown>({
    name: `bind-${name}`,
    title: () => Object.values(contact).join(' '),
    send: (proven) => apiPost(bind.path, proven),
    failureText: bind.failureText,
    successMs: Infinity,
    successText: () => bind.successText,
    refresh: refreshUser,
    lookUp: () => isBound(contact),
    onSuccess() {
      setCodeExpected(false)
      bind.onSuccess()
    },
  })
  const isKept = codeExpected || sendCode.busy
  useKeptForm(isKept ? { page: PAGES[name], fields, action: bindContact } : undefined)

  return {
    problem: allProblems(sendCode.problem, bindContact.problem),
    success: bindContact.success || sendCode.success,
    codeExpected,
    seconds: countdown.seconds,
    sending: sendCode.busy,
    sendCode: () => {
      bindContact.clearUnlessWarning()
      sendCode.run(contact)
    },
    refuse: bindContact.refuse,
    binding: bindContact.busy,
    bind: () => {
      sendCode.clear()
      bindContact.run({ ...contact, code })
    },
  }
}
