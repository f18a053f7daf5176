import { Camera, CameraView } from 'expo-camera'
import { StyleSheet } from 'react-native'

export interface CameraPermission {
  granted: boolean
  /** False once the user has refused for good: only the system settings help then. */
  canAskAgain: boolean
}

export const readCameraPermission = (): Promise<CameraPermission> => Camera.getCameraPermissionsAsync()
export const askCameraPermission = (): Promise<CameraPermission> => Camera.requestCameraPermissionsAsync()

interface QrCameraProps {
  /** Called for every picture with a code in it: many times a second while one is in view. */
  onRead: (text: string) => void
}

/** What the back camera sees. */
export const QrCamera = ({ onRead }: QrCameraProps) => (
  <CameraView
    facing="back"
    barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
    onBarcodeScanned={({ data }) => onRead(data)}
    style={StyleSheet.absoluteFill}
  />
)

/** Reads the code in a picture file, '' when there is none. For browsers, since a computer may have no camera. */
export const readQrPicture: ((address: string) => Promise<string>) | undefined = undefined
