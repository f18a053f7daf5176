import { File } from 'expo-file-system'

/**
 * Puts a file of this phone into a form, under a name and type of the app's choice. It is read at once: a file out of a
 * cloud is downloaded first, and a request's time would run out meanwhile.
 */
export async function appendFile(
  form: FormData,
  field: string,
  { uri, name, type }: { uri: string; name: string; type: string },
): Promise<void> {
  const content = await new File(uri).bytes()
  // Neither a blob nor a file in the eyes of the types, but what fetch reads a part of a form from.
  form.append(field, { name, type, bytes: async () => content } as unknown as Blob)
}
