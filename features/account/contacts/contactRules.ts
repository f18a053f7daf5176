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

const SHORTEST_NUMBER = 6
/** A rough check: the shortest numbers differ from country to country, and the exchange knows them. */
export const isPhone = (digits: string): boolean => digits.length >= SHORTEST_NUMBER

/** Hides four digits in the middle. A text without nine digits in a row stays as it is. */
export const maskPhone = (phone: string): string =>
  phone.replace(/\d{9,}/, (digits) => `${digits.slice(0, 3)}****${digits.slice(7)}`)
