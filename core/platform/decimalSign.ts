import { getLocales } from 'expo-localization'

/** Whether this phone writes one and a half as "1,5". Asked anew each time, since its settings can change meanwhile. */
export const writesDecimalComma = (): boolean => getLocales()[0]?.decimalSeparator === ','
