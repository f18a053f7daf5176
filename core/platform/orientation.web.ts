/** A browser turns a page only when it fills the whole screen: the window stays as it is. */
export const lockPortrait = async (): Promise<void> => {}
export const lockLandscape = async (): Promise<void> => {}
