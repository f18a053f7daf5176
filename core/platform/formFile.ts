import { File } from 'expo-file-system'

/** Puts a file of this phone into a form, under a name and type of the app's choice. */
export async function appendFile(
  form: FormData,
  field: string,
  { uri, name, type }: { uri: string; name: string; type: string },
): Promise<void> {
  const file = new File(uri)
  // Neither a blob nor a file in the eyes of the types, but what fetch reads a part of a form from.
  form.append(field, { name, type, bytes: () => file.bytes() } as unknown as Blob)
}
