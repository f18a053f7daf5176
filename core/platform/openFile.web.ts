export const showsPdf = true

/** A new tab takes the place of the phone's sheet of apps. Where the browser opens none, the file is downloaded. */
export async function shareFile({ uri }: { uri: string }): Promise<boolean> {
  // From a timer, as in `openLink`.
  setTimeout(() => {
    if (!window.open(uri, '_blank'))
      Object.assign(document.createElement('a'), { href: uri, download: '' }).click()
  })
  return true
}
export async function viewFile(file: { uri: string }): Promise<void> {
  await shareFile(file)
}
