/** A browser on a developer's desk has nothing to shake. */
export const haptics = {
  success: async () => {},
  error: async () => {},
  selection: async () => {},
}
