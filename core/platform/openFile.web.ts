export const showsPdf = true

/** A new tab takes the place of the phone's sheet of apps. Where the browser opens none, the file is downloaded. */
export async function shareFile({ uri }: { uri: string }): Promise<boolean> {
  // From a timer, as in `openLink`. The browser adds the type to the file's name; without a name, Safari saves nothing.
  setTimeout(() => {
    if (!window.open(uri, '_blank'))
      Object.assign(document.createElement('a'), { href: uri, download: 'norvanta' }).click()
  })
  return true
}
export async function viewFile(file: { uri: string }): Promise<void> {
  await shareFile(file)
}
