import { useState } from 'react'

/**
 * What is known of this subject or, while that is asked for anew, what was known last. For the room that something takes:
 * nothing that people tap may move because a request is on its way above it.
 */
export function useLastKnown<Value extends string | number | boolean>(
  subject: string | undefined,
  value: Value | undefined,
): Value | undefined {
  const [last, keep] = useState({ subject, value })
  if (last.subject !== subject || (value !== undefined && value !== last.value)) keep({ subject, value })
  return value ?? (last.subject === subject ? last.value : undefined)
}
