import { useEffect } from 'react'
import { openTab } from '#/core/ui/openTab'

/** An address nobody knows leads home. */
export default function UnknownAddress() {
  useEffect(() => openTab('/'), [])
  return null
}
