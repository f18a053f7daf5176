import { useState } from 'react'

/**
 * `value` or, while it is being read again for the same subject, the last one. For parts that come and go with an
 * answer: they keep their room meanwhile, so that no button below them moves.
 */
export function useLastKnown<Value extends string | number | boolean>(
  subject: string | undefined,
  value: Value | undefined,
): Value | undefined {
  const [last, keep] = useState({ subject, value })
  if (last.subject !== subject || (value !== undefined && value !== last.value)) keep({ subject, value })
  return value ?? (last.subject === subject ? last.value : undefined)
}
