import { reloadAppAsync } from 'expo'

/** For what only a restart changes, such as the palette, and as the way out when the app fails to render. */
export const restartApp = (reason: string): Promise<void> => reloadAppAsync(reason)
