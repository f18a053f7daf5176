/** In a browser, only the PIN unlocks the app. */
export const hasBiometrics = async (): Promise<boolean> => false
export const askBiometrics = async (_message: string, _cancelLabel: string): Promise<boolean> => false
