/** The little of it that our browser twins use. */
declare module 'react-native-web' {
  import type { ReactElement } from 'react'
  export function unstable_createElement(tag: string, props: object): ReactElement
}
