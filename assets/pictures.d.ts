declare module '*.png' {
  import type { ImageRequireSource } from 'react-native'

  const picture: ImageRequireSource
  export default picture
}
