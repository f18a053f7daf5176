import type { ImagePickerAsset } from 'expo-image-picker'

/** A browser hands over the file as it is. */
export const describeCopy = (photo: ImagePickerAsset) => photo
