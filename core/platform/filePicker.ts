import * as DocumentPicker from 'expo-document-picker'
import * as ImagePicker from 'expo-image-picker'
import { describeCopy } from './pickedCopy'
import { openOutside } from './unlocked'

export interface PickedPhoto {
  uri: string
  mimeType?: string | null | undefined
  fileSize?: number | null | undefined
  fileName?: string | null | undefined
}
export interface PickedDocument {
  uri: string
  name?: string | null | undefined
  mimeType?: string | null | undefined
  size?: number | null | undefined
}

/** Both pickers run in a browser too. Nothing comes back when the user cancels. */
export const pickPhoto = (): Promise<PickedPhoto | undefined> =>
  openOutside(async () => {
    const { canceled, assets } = await ImagePicker.launchImageLibraryAsync({
      mediaTypes: ['images'],
      quality: 0.8,
    })
    return canceled || !assets[0] ? undefined : describeCopy(assets[0])
  })

export const pickPdf = (): Promise<PickedDocument | undefined> =>
  openOutside(async () => {
    const { canceled, assets } = await DocumentPicker.getDocumentAsync({
      type: 'application/pdf',
      // The copy would be made on the main thread: a file out of a cloud freezes the app until it is downloaded.
      copyToCacheDirectory: false,
    })
    return canceled ? undefined : assets[0]
  })
