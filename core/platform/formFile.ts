import { File } from 'expo-file-system'

/**
 * Puts a file of this phone into a form, under the given name and type. It is read at once: a file out of a cloud is
 * downloaded first, and a request's time would run out meanwhile. Gives its size in bytes, which not every picker knows.
 */
export async function appendFile(
  form: FormData,
  field: string,
  { uri, name, type }: { uri: string; name: string; type: string },
): Promise<number> {
  const content = await new File(uri).bytes()
  // The types know only blobs and files, but Expo's `fetch` takes any object with `bytes` as a part of a form.
  form.append(field, { name, type, bytes: async () => content } as unknown as Blob)
  return content.length
}
