import jsQR from 'jsqr'
import { useEffect, useEffectEvent, useRef, type ComponentProps } from 'react'
import type { CameraPermission, QrCamera as NativeQrCamera } from './QrCamera'

const LOOK_EVERY_MS = 250
/** Larger pictures are scaled down: their codes are found as well, in a fraction of the time. */
const LONGEST_SIDE = 900

const openCamera = () => navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
const close = (stream: MediaStream) => stream.getTracks().forEach((track) => track.stop())

export async function readCameraPermission(): Promise<CameraPermission> {
  const { state } = await navigator.permissions.query({ name: 'camera' })
  // Unencrypted pages are given no cameras, except those of this machine.
  return { granted: state === 'granted', canAskAgain: state === 'prompt' && 'mediaDevices' in navigator }
}

/** Browsers ask only when the camera opens. A refusal counts as final, or `useCameraPermission` would ask for ever. */
export const askCameraPermission = (): Promise<CameraPermission> =>
  openCamera().then(
    (stream) => {
      close(stream)
      return { granted: true, canAskAgain: true }
    },
    () => ({ granted: false, canAskAgain: false }),
  )

export function QrCamera({ onRead }: ComponentProps<typeof NativeQrCamera>) {
  const video = useRef<HTMLVideoElement>(null)
  const look = useEffectEvent(() => {
    const picture = video.current
    const text = picture?.videoWidth ? readCode(picture, picture.videoWidth, picture.videoHeight) : ''
    if (text) onRead(text)
  })
  useEffect(() => {
    let shown = true
    let opened: MediaStream | undefined
    openCamera().then(
      (stream) => {
        if (!shown) return close(stream)
        opened = stream
        if (video.current) video.current.srcObject = stream
      },
      // No camera is free: the picture stays black, and a file can still be read.
      () => {},
    )
    const timer = setInterval(() => look(), LOOK_EVERY_MS)
    return () => {
      shown = false
      clearInterval(timer)
      if (opened) close(opened)
    }
  }, [])
  return (
    <video
      ref={video}
      autoPlay
      muted
      playsInline
      style={{ position: 'absolute', inset: 0, width: '100%', height: '100%', objectFit: 'cover' }}
    />
  )
}

export async function readQrPicture(address: string): Promise<string> {
  const picture = new Image()
  picture.src = address
  try {
    await picture.decode()
  } catch {
    return ''
  }
  return readCode(picture, picture.naturalWidth, picture.naturalHeight)
}

function readCode(picture: CanvasImageSource, width: number, height: number): string {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const paper = canvas.getContext('2d', { willReadFrequently: true })!
  paper.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const pixels = paper.getImageData(0, 0, canvas.width, canvas.height)
  return jsQR(pixels.data, pixels.width, pixels.height)?.data ?? ''
}
