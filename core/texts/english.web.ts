/** Enough for the first screen (see scripts/packTexts.ts). */
export { default as english } from './firstEnglish.json'

/** Resolves when the page that is being opened has its texts. */
export async function addOtherEnglish(add: (table: object) => void): Promise<void> {
  const added = import('#/translations/en.json').then(({ default: table }) => add(table))
  if (window.location.pathname !== '/') await added
}
