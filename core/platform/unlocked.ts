/** Settles once the app is not locked. The lock puts its own wait here. */
export const unlocked = { wait: async (): Promise<void> => {} }

/**
 * Opens another app, one of the system's sheets or its browser. They lie above the lock screen, and an answer may come
 * while the app is locked, so this waits. Their errors are for developers: without a message, screens use their own.
 */
export async function openOutside<Result>(open: () => Promise<Result>): Promise<Result> {
  await unlocked.wait()
  try {
    return await open()
  } catch {
    throw new Error()
  }
}
