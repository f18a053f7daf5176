export async function appendFile(
  form: FormData,
  field: string,
  { uri, name, type }: { uri: string; name: string; type: string },
): Promise<number> {
  const content = await (await fetch(uri)).arrayBuffer()
  form.append(field, new Blob([content], { type }), name)
  return content.byteLength
}
