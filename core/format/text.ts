const DOLLARS = ['USDT', 'USDC', 'FDUSD', 'TUSD', 'BUSD', 'DAI', 'USD']
const CURRENCIES = ['EUR', 'TRY', 'BRL']
const QUOTE_COINS = [...DOLLARS, 'BTC', 'ETH', 'BNB', ...CURRENCIES]

/** Whether the coin is worth a dollar. */
export const isDollar = (coin: string): boolean => DOLLARS.includes(coin)
/** How many decimals sums in this coin are sent with: money has cents, and a hundredth of a bitcoin is a lot. */
export const sumDecimals = (coin: string): number => (isDollar(coin) || CURRENCIES.includes(coin) ? 2 : 8)

/** Drops commas and blanks, and checks nothing: whether a text is an amount, `readAmount` tells. */
export function sanitizeNum(typed: string): string {
  return typed.replace(/[,\s]/g, '')
}

const DIGITS = '٠١٢٣٤٥٦٧٨٩۰۱۲۳۴۵۶۷۸۹०१२३४५६७८९০১২৩৪৫৬৭৮৯๐๑๒๓๔๕๖๗๘๙０１２３４５６７８９'
/**
 * The digits and signs of foreign keyboards as the exchange reads them, without the invisible signs that chats put
 * around a number. For words, only what is sent or searched goes through it, not what is being typed: some keyboards
 * double a word that changes under them.
 */
export const inLatin = (typed: string): string =>
  typed
    .replace(/[٠-٩۰-۹०-९০-৯๐-๙０-９]/g, (digit) => String(DIGITS.indexOf(digit) % 10))
    .replace(/[٫．。]/g, '.')
    .replace(/[،，]/g, ',')
    .replaceAll('İ', 'I')
    // "٬" only groups thousands: as a comma it would be the decimal sign of some phones.
    .replace(/[٬\p{Cf}]/gu, '')

/** An address, hash or account number without the blanks, line ends and invisible signs that were copied with it. */
export const unbroken = (pasted: string): string => inLatin(pasted).replace(/\s/g, '')

/** The address alone of a payment link. The link of a token begins with the token, and names the payee behind it. */
export function addressFromScan(link: string): string {
  const [target = '', query = ''] = unbroken(link)
    // In Kaspa the part before the colon belongs to the address. TON's links have a path before it.
    .replace(/^(?!0x|kaspa:)[^:]{1,11}:(?:\/[^?]*\/)?/, '')
    .split('?')
  const address = /(?:^|&)address=([^&]+)/.exec(query)?.[1] ?? target.split('@', 1)[0]!
  // In capitals the QR codes of Bitcoin and Litecoin are smaller, but the exchange refuses such an address.
  return /^(?:BC|LTC)1[0-9A-Z]+$/.test(address) ? address.toLowerCase() : address
}

/** What somebody has pasted as an address: no address has a question mark, and every link with a sum has one. */
export const readAddress = (pasted: string): string =>
  pasted.includes('?') ? addressFromScan(pasted) : unbroken(pasted)

/** For searching words: capitals, accents, vowel signs and blanks around them don't matter. */
export const fold = (words: string): string =>
  inLatin(words)
    .normalize('NFD')
    .replace(/[\u0300-\u036F\u064B-\u0655]/g, '')
    .toLowerCase()
    .replaceAll('đ', 'd')
    .replaceAll('ı', 'i')
    .trim()

export const capitalized = (words: string): string => words.charAt(0).toUpperCase() + words.slice(1)

export const rightToLeft = /[\p{Script=Arabic}\p{Script=Hebrew}]/u
/** Marks around Arabic and Hebrew words, so that they are read from the right wherever they stand. */
export const inOwnDirection = (words: string): string =>
  rightToLeft.test(words) ? `\u2067${words}\u2069` : words

export function maskEmail(email: string): string {
  const [name = '', domain] = email.split('@')
  return domain ? `${name.slice(0, 2)}***@${domain}` : email
}

export function shortAddr<T extends string | null | undefined>(address: T, start = 8, end = 6): T | string {
  if (!address || address.length <= start + end + 3) return address
  return `${address.slice(0, start)}…${address.slice(address.length - end)}`
}

/** "btcusdt", "BTC-USDT" and "BTC/USDT" all read BTC/USDT. */
export function pairLabel(symbol: string | null | undefined): string {
  const text = String(symbol ?? '')
    .trim()
    .toUpperCase()
  if (text.includes('/')) return text
  if (text.includes('-')) return text.replace('-', '/')
  const quote = QUOTE_COINS.find((coin) => text.endsWith(coin) && text.length > coin.length)
  return quote ? `${text.slice(0, -quote.length)}/${quote}` : text
}

/** Whether it can name a coin or pair. Anybody can write a link, and a sentence in it would look like the app's own. */
export const isTicker = (text: unknown): text is string =>
  typeof text === 'string' && /^[\p{L}\p{N}$/._:-]{1,24}$/u.test(text)

/** "BTC" and "BTC/USDT" are both BTC/USDT. */
export const usdtPair = (symbol: string): string => (symbol.includes('/') ? symbol : `${symbol}/USDT`)

/** Which pairs a search means: "btc", "BTCUSDT", "btc-usdt" and "$BTC" all find BTC/USDT. */
export function pairFilter(search: string): (pair: { symbol: string }) => boolean {
  const wanted = inLatin(search).trim().toUpperCase()
  const letters = wanted.replace(/\W/g, '')
  return (pair) => {
    const symbol = pair.symbol.toUpperCase()
    return symbol.includes(wanted) || (letters !== '' && symbol.replace(/\W/g, '').startsWith(letters))
  }
}

/** Removes scripts whole: their code would read as words of the page. */
export const withoutScripts = (html: string): string => html.replace(/<script\b[\s\S]*?<\/script>/gi, '')

const LINE_ENDS = /<(?:br|\/p|\/div|\/li|\/tr|\/h\d)\s*\/?>/gi
/** Without a blank "VIP 1" and "0.08%" would read as 10.08%. */
const CELL_ENDS = /<\/t[dh]\s*>/gi
const characters: Record<string, string> = {
  '&nbsp;': ' ',
  '&amp;': '&',
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&#39;': "'",
}

/** The words alone of what was written as a web page, a paragraph on each line. */
export const wordsOfPage = (html: string): string =>
  withoutScripts(html)
    .replace(CELL_ENDS, ' ')
    .replace(LINE_ENDS, '\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&(?:nbsp|amp|lt|gt|quot|#39);/g, (reference) => characters[reference]!)
    .replace(/\n{3,}/g, '\n\n')
    .trim()
