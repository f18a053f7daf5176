import { useState } from 'react'

/**
 * What the app has written into a field, such as the market's price or a maximum, gives way to the first key, and so does
 * what is being sent. What people have typed themselves stays until then, to be mended.
 */
export function useGivesWay(value: string, isSent = false) {
  const [typed, setTyped] = useState('')
  return { selectTextOnFocus: value !== '' && (isSent || value !== typed), noteTyping: setTyped }
}
