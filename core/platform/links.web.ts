export const openLink = async (address: string): Promise<void> =>
  void window.open(address, '_blank', 'noopener,noreferrer')
/** A browser has no such page. */
export const openSystemSettings = async (): Promise<void> => {}
