/**
 * Other apps, the system's sheets and its browser lie above the lock screen, and an answer may come while the phone lies
 * locked on a table: whatever opens one of them waits for this first. The lock puts its own wait here.
 */
export const unlocked = { wait: async (): Promise<void> => {} }
