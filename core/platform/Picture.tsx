import { Image, type ImageStyle } from 'react-native'

interface PictureProps {
  address: string
  onError: () => void
  style: ImageStyle
}

/** A small decorative picture from the network. In the browser a plain one: React Native's measures itself all the time. */
export const Picture = ({ address, onError, style }: PictureProps) => (
  // Android would fade it in anew each time its row comes back into sight.
  <Image aria-hidden fadeDuration={0} source={{ uri: address }} onError={onError} style={style} />
)
