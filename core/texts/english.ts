export { default as english } from '#/translations/en.json'

/** A phone has all of them at hand. */
export const addOtherEnglish = async (_add: (table: object) => void): Promise<void> => {}
