import type { Ref } from 'react'

export interface WebPageHandle {
  /** Runs a global function of the page. What it is given travels as JSON. */
  call(name: string, ...given: unknown[]): void
}

interface PageLimits {
  /** A PDF to show instead of a page, only where `showsPdf` is true. No other file can be read then. */
  file?: string
  /** Says which https addresses the page may go on to. Without it the page stays where it is. */
  mayOpen?: (address: string) => boolean
}

export interface WebPageProps extends PageLimits {
  ref?: Ref<WebPageHandle>
  /** What it shows, for screen readers. */
  label: string
  /** The whole page as text. */
  html?: string
  /** The address a page written as text claims to stand at, for services that look at it. */
  baseUrl?: string
  /** Off unless asked for: text from a server must never run. */
  scripts?: boolean
  /** Lets the page keep data on the phone. Only for an outside service that refuses to work without. */
  storage?: boolean
  /** Lets a finger scroll the page. */
  scrolls?: boolean
  background: string
  /** Text that the page posted with `ReactNativeWebView.postMessage`. Never trust its shape. */
  onMessage?: (text: string) => void
  /** The page has come, or has failed to. */
  onLoadEnd?: () => void
}

/** Whether the view may go to an address, or a frame inside the page may. */
export function mayLoad(address: string, { file, mayOpen }: PageLimits, inFrame = false): boolean {
  if (/^about:(blank|srcdoc)(#|$)/.test(address)) return true
  if (file !== undefined) return address === file
  return /^https:\/\//i.test(address) && (inFrame || mayOpen?.(address) === true)
}

/** A value as JSON that can stand inside an inline script: no text in it can end the script or a line of it. */
export function scriptValue(value: unknown): string {
  return (JSON.stringify(value) ?? 'null')
    .replaceAll('<', '\\u003c')
    .replaceAll('\u2028', '\\u2028')
    .replaceAll('\u2029', '\\u2029')
}
