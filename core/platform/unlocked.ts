/** Settles once the app is unlocked and in front. `appLock` puts its own function here. */
export const unlocked = { wait: async (): Promise<void> => {} }

/**
 * Opens another app, one of the system's sheets or its browser: all of them lie above the lock screen, so this waits
 * until the app is unlocked. Their errors are for developers, and become the `cause` of one without a message: screens
 * show their own text.
 */
export async function openOutside<Result>(open: () => Promise<Result>): Promise<Result> {
  await unlocked.wait()
  try {
    return await open()
  } catch (cause) {
    throw new Error('', { cause })
  }
}
