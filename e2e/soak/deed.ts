import type { Exchange } from '../../exchange/exchange.ts'

/**
 * One step of a finger: a button by its name, `in front: Name` for one of the sheet on top, `tab: Name` (`tab: Orders…`
 * when a number follows), `radio: Name`, `checkbox: Name` or `link: Name`; a field with the text to type, where `#`
 * becomes an amount unlike the last ones and `the code` the one that was mailed; or a text to wait for.
 */
export type Step = string | RegExp | [field: string, text: string] | { see: RegExp }

/** Something that people do with their money. */
export interface Deed {
  name: string
  /** The path of its screen. */
  at: string
  /** The path of the request that moves the money, or how it begins. */
  sends: string
  /** How often the exchange has done it so far. */
  done(exchange: Exchange): number | Promise<number>
  /** How the app tells that it was done; left out where only a list shows it. */
  told?: RegExp
  /** Fill in the form. The last one is the button that moves the money. */
  steps: Step[]
  /** The screen and the steps to the list that shows it, where its own screen doesn't. */
  listed?: [at: string, ...steps: Step[]]
  /** The way back to the button from a warning that neither OK nor a touch takes away. */
  again?: Step[]
  /** Takes its row out of a list, such as a closed position: a second press would hit the next row. */
  oneOfMany?: boolean
  /** The form may keep what was sent, and the same can't be done twice. */
  keeps?: boolean
  /** Pressed in series: soon after its success, another tap is the next deed. */
  inSeries?: boolean
  /** Prepares the exchange; false when the deed can't be done now. */
  possible?(exchange: Exchange): boolean
}

const log = ({ demo }: Exchange, kind: string) => demo.ledger.filter((line) => line.kind === kind)
/** How many lines of this kind took money from the account. */
export const gone = (kind: string) => (exchange: Exchange) =>
  log(exchange, kind).filter(({ change }) => change.lt(0)).length
/** How many lines of this kind brought money. */
export const got = (kind: string) => (exchange: Exchange) =>
  log(exchange, kind).filter(({ change }) => change.gt(0)).length
/** For deeds that move several coins at once: lines of the same number count as one. */
export const numbersOf = (kind: string) => (exchange: Exchange) =>
  new Set(log(exchange, kind).map(({ number }) => number)).size

export const headersFor = ({ tell }: Exchange) => ({
  authorization: String(tell('sign-in')),
  'x-app-key': 'soak',
  'x-app-version': '1',
  'content-type': 'application/x-www-form-urlencoded',
})
