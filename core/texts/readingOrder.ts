import { Children, isValidElement, type PropsWithChildren, type ReactNode } from 'react'
import { I18nManager } from 'react-native'
import { rightToLeft } from '#/core/format/text'

/**
 * Latin words and figures inside right-to-left words. Arabic punctuation and a middle dot part them, too. What has marks
 * of its own, such as a date, is found as a whole.
 */
const between = /\u2067[^\u2067\u2069]*\u2069|[^\p{Script=Arabic}\p{Script=Hebrew}،؛؟ـ·\u2067]+/gu
const letterOrDigit = /[\p{L}\p{N}]/u

// Whoever writes a message may send thousands of dots or blanks. So nothing here searches them anew from every place.
type Part = (words: string) => [from: number, to: number]
/** From a sign that stands right before the first word or digit, to a sign right after the last. */
const figure: Part = (words) => {
  let from = words.search(letterOrDigit)
  while (from > 0 && '-+−±~≈≤≥<>$€£¥₹₿@#*•'.includes(words.charAt(from - 1))) from--
  const [found] = /^.*[\p{L}\p{N}](?: ?[%‰]|[+*…×°])*/u.exec(words)!
  return [from, found.length]
}
/** For a line without right-to-left words: all of it, but for arrows, ticks and middle dots at its ends. */
const sentence: Part = (words) => [
  words.search(/[^\s\p{So}→›·]/u),
  /^.*[^\s\p{So}→›·]/u.exec(words)![0].length,
]

const [START, END, FROM_THE_RIGHT] = ['\u2066', '\u2069', '\u200F']

/** Among words that are read from the right, an arrow that leads on points to the left. */
const onward = (words: string): string => words.replaceAll('→', '←')

function keepTogether(words: string, part: Part): string {
  if (!letterOrDigit.test(words)) return onward(words)
  let [from, to] = part(words)
  const found = words.slice(from, to)
  // A bracket or quote belongs to its other half.
  if (found.split('"').length % 2 === 0 && words[to] === '"') to++
  const brackets = found.split('(').length - found.split(')').length
  if (brackets > 0 && words[to] === ')') to++
  if (brackets < 0 && words[from - 1] === '(') from--
  return onward(words.slice(0, from)) + START + words.slice(from, to) + END + onward(words.slice(to))
}

/** The arrow at the end of a row, turned. A phone would mirror a bare "‹" once more. */
const TURNED_ARROW = `${START}‹${END}`

function lineInReadingOrder(line: string): string {
  const first = line.search(rightToLeft)
  if (first < 0) return keepTogether(line, sentence)
  const ordered = line.replace(between, (words, at: number) => {
    if (words.startsWith('\u2067')) return words
    // A hyphen that joins a figure to the word before it is no minus.
    return at > 0 && words.startsWith('-')
      ? `-${keepTogether(words.slice(1), figure)}`
      : keepTogether(words, figure)
  })
  // The first letter decides where a paragraph begins. Those between marks don't count.
  return /[\p{L}\u2067]/u.test(line.slice(0, first)) ? FROM_THE_RIGHT + ordered : ordered
}

/**
 * For languages read from the right: what is read from the left keeps its own order among their words. Without this
 * "+5 %" and "-0.1 BTC" get their sign behind them, and a sentence that begins with "BTC" runs the wrong way.
 */
export function inReadingOrder(text: string): string {
  return text === '›' ? TURNED_ARROW : text.replace(/.+/g, lineInReadingOrder)
}

/**
 * Two figures in the order of their names: of "Filled / Total" people read the one first that stands first in their
 * language. Written as "0 / 0.05", the pair would be kept together, and mean 0.05 of 0 to whoever reads from the right.
 */
export const bothInReadingOrder = (first: string, second: string, separator: '/' | '·' | '→' = '/'): string =>
  // An invisible Arabic letter parts them.
  `${first} ${I18nManager.isRTL ? '\u061C' : ''}${separator} ${second}`

const textOf = (word: ReactNode): string =>
  isValidElement<PropsWithChildren>(word)
    ? Children.toArray(word.props.children).map(textOf).join('')
    : typeof word === 'object'
      ? ''
      : String(word)
const isFromLeft = (text: string) =>
  letterOrDigit.test(text) && !rightToLeft.test(text) && !text.includes('·')

/** `inReadingOrder` for a whole text element. Pieces side by side are one text, also in two colours: "BTC/USDT". */
export function wordsInReadingOrder(children: ReactNode): ReactNode {
  const words: Exclude<ReactNode, boolean | null | undefined>[] = []
  for (const child of Children.toArray(children)) {
    const before = words.at(-1)
    if (typeof child === 'object') words.push(child)
    else if (typeof before === 'string') words[words.length - 1] = `${before}${child}`
    else words.push(String(child))
  }
  if (words.length > 1 && words.every((word) => isFromLeft(textOf(word)))) return [START, ...words, END]
  return words.map((word) => (typeof word === 'string' ? inReadingOrder(word) : word))
}
