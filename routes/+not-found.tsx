import { router } from 'expo-router'
import { useEffect } from 'react'

/** An address nobody knows leads home. */
export default function UnknownAddress() {
  useEffect(() => router.push('/'), [])
  return null
}
