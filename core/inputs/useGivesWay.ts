import { useState } from 'react'

/**
 * What the app has written into a field, such as the market's price or a maximum, gives way to the first key; what people
 * have typed themselves stays, to be mended.
 */
export function useGivesWay(value: string) {
  const [typed, setTyped] = useState('')
  return { selectTextOnFocus: value !== typed, noteTyping: setTyped }
}
