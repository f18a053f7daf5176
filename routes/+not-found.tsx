import { Redirect } from 'expo-router'

/** An address nobody knows leads home. */
export default function UnknownAddress() {
  return <Redirect href="/" />
}
