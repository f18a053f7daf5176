/** A browser keeps these files in memory, each under an address of its own. */
const kept = new Set<string>()

export async function saveToCache(
  _name: string,
  content: Uint8Array | string,
  type: string,
): Promise<string> {
  const uri = URL.createObjectURL(new Blob([content as BlobPart], { type }))
  kept.add(uri)
  return uri
}

export function removeFromCache(uri: string): void {
  URL.revokeObjectURL(uri)
  kept.delete(uri)
}

/** A browser's photos go with the page. */
export const emptyPhotos = (_needed?: string): void => {}

export const emptyCache = (): void => kept.forEach(removeFromCache)
