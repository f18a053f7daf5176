import { Image, type ImageStyle } from 'react-native'

interface PictureProps {
  /** Without one only the ground shows. */
  address: string | undefined
  onError: () => void
  style: ImageStyle
}

/** A small decorative picture from the network. In the browser a plain one: React Native's measures itself all the time. */
export const Picture = ({ address, onError, style }: PictureProps) => (
  <Image
    // In a row that turned to another coin the old picture must not stay until the new one has come.
    key={address}
    aria-hidden
    // Android would fade it in anew each time its row comes back into sight.
    fadeDuration={0}
    source={address === undefined ? undefined : { uri: address }}
    onError={onError}
    style={style}
  />
)
