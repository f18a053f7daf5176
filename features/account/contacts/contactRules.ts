export const PHONE_DIAL_CODES = [
  '+1',
  '+44',
  '+91',
  '+86',
  '+81',
  '+82',
  '+61',
  '+49',
  '+33',
  '+55',
  '+7',
  '+971',
  '+65',
  '+852',
  '+234',
]

/** Every country's code: those of one or two digits, then all others, which have three. */
const ANY_CODE = /^(1|7|2[07]|3[0-469]|4[013-9]|5[1-8]|6[0-6]|8[1246]|9[0-58]|[2-9]\d\d)(.*)/

/** A number as the exchange wants it. If it was typed with a code of its own, +39 or 0039, that one counts. */
export function readPhone(typed: string, chosenCode: string): { countryCode: string; phone: string } {
  const number = typed
    .replaceAll('＋', '+')
    .replace(/[^\d+]/g, '')
    .replace(/^00/, '+')
  const digits = number.replaceAll('+', '')
  if (!number.startsWith('+')) return { countryCode: chosenCode, phone: digits }
  const [, ownCode, phone = ''] = ANY_CODE.exec(digits) ?? []
  return { countryCode: ownCode ? `+${ownCode}` : chosenCode, phone }
}

const SHORTEST_NUMBER = 6
/** A rough check: the shortest numbers differ from country to country, and the exchange knows them. */
export const isPhone = (digits: string): boolean => digits.length >= SHORTEST_NUMBER

/** Hides four digits in the middle. A text without nine digits in a row stays as it is. */
export const maskPhone = (phone: string): string =>
  phone.replace(/\d{9,}/, (digits) => `${digits.slice(0, 3)}****${digits.slice(7)}`)
