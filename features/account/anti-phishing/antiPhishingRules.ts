const SHORTEST = 4
export const LONGEST_CODE = 20

/** Any characters will do: the user only has to recognise the code in emails. */
export const isAntiPhishingCode = (code: string): boolean =>
  code.length >= SHORTEST && code.length <= LONGEST_CODE
