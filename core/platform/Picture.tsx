import { Image, type ImageStyle } from 'react-native'

interface PictureProps {
  address: string
  onError: () => void
  style: ImageStyle
}

/** A small decorative picture from the network. In the browser a plain one: React Native's measures itself all the time. */
export const Picture = ({ address, onError, style }: PictureProps) => (
  <Image aria-hidden source={{ uri: address }} onError={onError} style={style} />
)
