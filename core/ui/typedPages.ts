/** The page in front, and those that hold text of the user, by the router's keys. */
let inFront = ''
const typedPages = new Set<string>()

/** The root stack tells which page it shows. */
export const showsPage = (page: string): void => void (inFront = page)
export const noteTyping = (): void => void typedPages.add(inFront)
/** For a page whose text is kept when it closes. */
export const forgetTyping = (): void => void typedPages.delete(inFront)
export const holdsTyping = (page: string): boolean => typedPages.has(page)
