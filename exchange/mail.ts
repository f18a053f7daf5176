import { randomInt } from 'node:crypto'
import type { Exchange } from './exchange.ts'

/** Six-digit codes that the exchange mails. They stand on its console; tests read the last one with `mailed-code`. */
export interface Mail {
  /** Purposes keep codes apart: one for a new password opens no account. */
  sendCode(purpose: string, email: string): void
  isCode(purpose: string, email: string, code: string | undefined): boolean
  /** As `isCode`, and the code is used up. */
  takeCode(purpose: string, email: string, code: string | undefined): boolean
}

const CODE_LIFE_MS = 10 * 60_000
const offices = new WeakMap<Exchange, Mail>()

/** The one mail room of this exchange. */
export function mailOf(exchange: Exchange): Mail {
  const mail = offices.get(exchange) ?? openMail(exchange)
  offices.set(exchange, mail)
  return mail
}

function openMail(exchange: Exchange): Mail {
  const codes = new Map<string, { code: string; until: number }>()
  const last = new Map<string, string>()
  const address = (email: string) => email.trim().toLowerCase()
  const key = (purpose: string, email: string) => `${purpose} ${address(email)}`

  exchange.control('mailed-code', ({ email }) => last.get(address(String(email))))
  const mail: Mail = {
    sendCode(purpose, email) {
      const code = String(randomInt(1_000_000)).padStart(6, '0')
      codes.set(key(purpose, email), { code, until: exchange.now() + CODE_LIFE_MS })
      last.set(address(email), code)
      exchange.say(`mail to ${email}: your code is ${code} (${purpose})`)
    },
    isCode(purpose, email, code) {
      const sent = codes.get(key(purpose, email))
      return sent !== undefined && sent.code === code && sent.until > exchange.now()
    },
    takeCode: (purpose, email, code) =>
      mail.isCode(purpose, email, code) && codes.delete(key(purpose, email)),
  }
  return mail
}
