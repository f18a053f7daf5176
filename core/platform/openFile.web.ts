interface CachedFile {
  uri: string
  type?: string | undefined
  uniformType?: string | undefined
}

export const showsPdf = true

/** A new tab takes the place of the phone's sheet of apps. */
export async function shareFile({ uri }: CachedFile, _dialogTitle?: string): Promise<boolean> {
  window.open(uri, '_blank')
  return true
}
export async function viewFile(file: CachedFile): Promise<void> {
  await shareFile(file)
}
