import { useAction } from '#/core/actions/useAction'
import { useCountdown } from '#/core/actions/useCountdown'
import { apiPost } from '#/core/api/client'
import { useSession } from '#/core/session/session'

interface Binding {
  /** "email" or "phone". */
  name: string
  /** What is bound, as the exchange wants it. */
  contact: Record<string, string>
  code: string
  /** Asks for the code that proves the contact. */
  send: { path: string; told: string; failed: string; waitSeconds: number; onDone?: () => void }
  bind: { path: string; told: string; failed: string; onDone: () => void }
}

/** Binds an address or a number to the account: first it is sent a code, then the code comes back. */
export function useBinding({ name, contact, code, send, bind }: Binding) {
  const refreshUser = useSession((session) => session.refreshUser)
  const countdown = useCountdown()

  const sendCode = useAction({
    name: `${name}-code`,
    send: (to: object) => apiPost(send.path, to),
    failed: send.failed,
    toldMs: Infinity,
    told: () => send.told,
    onDone: () => {
      countdown.start(send.waitSeconds)
      send.onDone?.()
    },
    onFailed: (failure) => (failure as Error).message || undefined,
  })
  const bindContact = useAction({
    name: `bind-${name}`,
    send: (proven: object) => apiPost(bind.path, proven),
    failed: bind.failed,
    toldMs: Infinity,
    told: () => bind.told,
    refresh: refreshUser,
    onDone: bind.onDone,
  })

  return {
    problem: sendCode.problem || bindContact.problem,
    success: sendCode.success || bindContact.success,
    seconds: countdown.seconds,
    sending: sendCode.busy,
    sendCode: () => {
      bindContact.clear()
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
