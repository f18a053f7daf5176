/** These do nothing: a browser locks the orientation only in full screen. */
export const lockPortrait = async (): Promise<void> => {}
export const lockLandscape = async (): Promise<void> => {}
