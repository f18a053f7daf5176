/** In the order of their rows. */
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
/** The shortest numbers differ from country to country; the exchange knows better. */
export const isPhone = (digits: string): boolean => digits.length >= SHORTEST_NUMBER

/** Four digits in the middle give way; what is no whole number stays as it is. */
export const maskPhone = (phone: string): string =>
  phone.replace(/\d{9,}/, (digits) => `${digits.slice(0, 3)}****${digits.slice(7)}`)
