/**
 * Many keyboards have "," as their decimal key, while every amount in the app is written with a point. A comma
 * just typed behind a text without a point therefore becomes one; commas anywhere else stay what they are.
 */
export function decimalComma(before: string, after: string): string {
  return after === `${before},` && !before.includes('.') ? `${before}.` : after
}
