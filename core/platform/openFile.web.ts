export const showsPdf = true

/** A new tab takes the place of the phone's sheet of apps. */
export async function shareFile({ uri }: { uri: string }): Promise<boolean> {
  window.open(uri, '_blank')
  return true
}
export async function viewFile(file: { uri: string }): Promise<void> {
  await shareFile(file)
}
