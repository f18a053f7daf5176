import { reloadAppAsync } from 'expo'

/** Starts the app anew, for what is fixed while it runs: colours, and the side that lines begin at. */
export const restartApp = (reason: string): Promise<void> => reloadAppAsync(reason)
