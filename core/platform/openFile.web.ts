interface CachedFile {
  uri: string
  type?: string | undefined
  uniformType?: string | undefined
}

export const showsPdf = true

/** A browser's other apps are its other tabs. */
export async function shareFile({ uri }: CachedFile, _dialogTitle?: string): Promise<boolean> {
  window.open(uri, '_blank')
  return true
}
export async function viewFile(file: CachedFile): Promise<void> {
  await shareFile(file)
}
