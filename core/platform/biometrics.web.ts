/** Browsers have no such sensor to offer: the PIN remains. */
export const hasBiometrics = async (): Promise<boolean> => false
export const askBiometrics = async (_message: string, _cancelLabel: string): Promise<boolean> => false
