import { useEffect } from 'react'
import { openTab } from '#/core/ui/openPlace'

/** An address nobody knows leads home. */
export default function UnknownAddress() {
  useEffect(() => openTab('/'), [])
  return null
}
