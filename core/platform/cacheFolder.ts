import { Directory, File, Paths } from 'expo-file-system'

const folder = new Directory(Paths.cache, 'private-files')
/** Where the photo picker leaves its copies. */
const photoFolder = new Directory(Paths.cache, 'ImagePicker')

/** Its name holds the time: apps that were given one file could also read the next one of that name. */
function newFile(name: string): File {
  folder.create({ intermediates: true, idempotent: true })
  return new File(folder, `${new Date().toISOString().replaceAll(':', '-')}-${name}`)
}

/**
 * The app's own corner of the phone for files of the signed-in user: nothing else can read it, and signing out
 * empties it. The name is the app's choice, never a server's. Gives the file's address.
 */
export async function saveToCache(
  name: string,
  content: Uint8Array | string,
  _type: string,
): Promise<string> {
  const file = newFile(name)
  await file.write(content)
  return file.uri
}

/** Takes in a file that another module left somewhere else. */
export async function moveToCache(uri: string, name: string): Promise<string> {
  const kept = newFile(name)
  await new File(uri).move(kept)
  return kept.uri
}

export function removeFromCache(uri: string): void {
  const file = new File(uri)
  if (file.exists) file.delete()
}

export function emptyCache(): void {
  if (folder.exists) folder.delete()
  emptyPhotos()
}

/** Removes the photos that were chosen, but for those whose addresses stand in `needed`. */
export function emptyPhotos(needed = ''): void {
  if (photoFolder.exists)
    for (const photo of photoFolder.list()) if (!needed.includes(photo.name)) photo.delete()
}
