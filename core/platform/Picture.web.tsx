import type { CSSProperties } from 'react'
import type { Picture as NativePicture } from './Picture'

export const Picture: typeof NativePicture = ({ address, onError, style }) => (
  <img
    alt=""
    draggable={false}
    src={address}
    onError={onError}
    style={{ flexShrink: 0, ...(style as CSSProperties) }}
  />
)
