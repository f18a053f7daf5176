import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { useCountdown } from '#/core/actions/useCountdown'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { codeMayCome } from '#/core/api/failure'
import { readUserNow, useSession } from '#/core/session/session'

interface Binding {
  name: 'email' | 'phone'
  /** The email address or phone number to bind, as the exchange wants it. */
  contact: Record<string, string>
  code: string
  /** Asks for the code that proves the contact. */
  send: {
    path: string
    successText: string
    failureText: string
    waitSeconds: number
    onSuccess?: () => void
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
export function useBinding({ name, contact, code, send, bind }: Binding) {
  const refreshUser = useSession((session) => session.refreshUser)
  const countdown = useCountdown()

  const sendCode = useAction({
    name: `${name}-code`,
    safeToRepeat: true,
    send: (to: object) => apiPost(send.path, to),
    failureText: send.failureText,
    successMs: Infinity,
    successText: () => send.successText,
    onSuccess: () => {
      countdown.start(send.waitSeconds)
      send.onSuccess?.()
    },
    onFailure(failure) {
      if (codeMayCome(failure)) send.onSuccess?.()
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
    onSuccess: bind.onSuccess,
  })

  return {
    problem: allProblems(sendCode.problem, bindContact.problem),
    success: bindContact.success || sendCode.success,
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
