import { setBackgroundColorAsync } from 'expo-system-ui'

/** What shows for a moment where the app has drawn nothing yet, such as behind a closing keyboard. */
export const setBackground = (color: string): Promise<void> => setBackgroundColorAsync(color)
