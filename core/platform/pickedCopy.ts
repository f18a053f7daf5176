import { File } from 'expo-file-system'
import type { ImagePickerAsset } from 'expo-image-picker'

/**
 * Android's picker hands over a compressed copy, a PNG of a PNG and a JPEG of anything else, but reports the name, type
 * and size of the original. The copy is what gets sent.
 */
export function describeCopy({ uri, mimeType, fileName }: ImagePickerAsset) {
  const isPng = mimeType === 'image/png'
  return {
    uri,
    mimeType: isPng ? 'image/png' : 'image/jpeg',
    fileName: fileName?.replace(/(\.\w+)?$/, isPng ? '.png' : '.jpg'),
    fileSize: new File(uri).size,
  }
}
