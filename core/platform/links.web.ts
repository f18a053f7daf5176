/** From a timer, since Safari opens no window in the answer to a request. A timer still counts as part of the press. */
export const openLink = async (address: string): Promise<void> =>
  void setTimeout(() => window.open(address, '_blank', 'noopener,noreferrer'))
/** A browser has no such page. */
export const openSystemSettings = async (): Promise<void> => {}
