import { useSyncExternalStore } from 'react'
import { Image, type ImageStyle } from 'react-native'
import { mayShow, onLanding } from '#/core/ui/fling'

interface PictureProps {
  address: string
  onError: () => void
  style: ImageStyle
}

const never = () => () => {}

/** A small decorative picture from the network. In the browser a plain one: React Native's measures itself all the time. */
export function Picture({ address, onError, style }: PictureProps) {
  const ready = useSyncExternalStore(mayShow(address) ? never : onLanding, () => mayShow(address))
  return (
    <Image
      // In a row that turned to another coin the old picture must not stay until the new one has come.
      key={address}
      aria-hidden
      // Android would fade it in anew each time its row comes back into sight.
      fadeDuration={0}
      source={ready ? { uri: address } : undefined}
      onError={onError}
      style={style}
    />
  )
}
