import type { FastifyReply, FastifyRequest } from 'fastify'
import { refuse, type Exchange } from '../../exchange.ts'
import { drawPicture, filesOf, type StoredFile } from '../../files.ts'

const pictures = ['image/jpeg', 'image/png', 'image/gif', 'image/webp']
const mega = 1024 * 1024

/** Uploads, public and private, and the way back to them. */
export default function files(exchange: Exchange): void {
  const { stored, records } = filesOf(exchange)
  let uploads = 0

  // `Response` does the parsing: it needs the request's own content type, because the boundary
  // between the parts stands in that header.
  exchange.http.addContentTypeParser(
    /^multipart\/form-data/,
    { parseAs: 'buffer' },
    async (request: FastifyRequest, body: Buffer<ArrayBuffer>) =>
      new Response(body, { headers: { 'content-type': request.headers['content-type']! } }).formData(),
  )

  async function receive(body: unknown, types: string[], most: number): Promise<StoredFile> {
    // A body that is not form data counts as having no parts, and so ends in the 400 below.
    const parts = body instanceof FormData ? [...body.entries()] : []
    const [name, file] = parts[0] ?? []
    if (parts.length !== 1 || name !== 'file' || !(file instanceof File))
      throw refuse(400, 'an upload is one part named "file"')
    if (!types.includes(file.type)) throw refuse(400, `${file.type} is not taken here`)
    // Wants an ending and no slashes: `a.b.png` passes, `photo` and `a/b.png` do not.
    if (!/^[^/\\]+\.\w+$/.test(file.name)) throw refuse(400, `"${file.name}" is no file name`)
    // A file of exactly the limit still passes.
    if (file.size > most) throw refuse(413, 'File too large')
    return { type: file.type, content: Buffer.from(await file.arrayBuffer()) }
  }
  const ending = (type: string) => type.split('/')[1]!.replace('jpeg', 'jpg')

  exchange.post('/uc/upload/local/image', { session: 'needed' }, async ({ request }) => {
    const file = await receive(request.body, pictures, 5 * mega)
    const path = `/upload/${++uploads}.${ending(file.type)}`
    stored.set(path, file)
    return path
  })
  exchange.post('/uc/upload/private/upload', { session: 'needed' }, async ({ request, person }) => {
    const file = await receive(request.body, [...pictures, 'application/pdf'], 10 * mega)
    const path = `/upload/private/${++uploads}.${ending(file.type)}`
    stored.set(path, { ...file, owner: person })
    // As if a chat message with the upload's number held it: so `/dev/files` can show each upload.
    records.set(`p2p-chat/${uploads}`, { ...file, owner: person })
    return path
  })

  const send = (reply: FastifyReply, { type, content }: StoredFile) => reply.type(type).send(content)

  exchange.get(
    '/uc/files/:cls/:id',
    { session: 'optional', query: ['slot?', 'i?'] },
    ({ params, query, person, reply }) => {
      if (!person) throw refuse(4000, 'Please log in first', null, 401)
      // Builds the key from what was given: `p2p-chat/3` without a query, `p2p-chat/3/a/0` with
      // slot `a` and i `0`. Empty parts are dropped, or the plain key would end in a slash and
      // match nothing.
      const place = [query.slot, query.i].filter((part) => part !== undefined).join('/')
      const file = records.get([params.cls, params.id, place].filter(Boolean).join('/'))
      if (!file || (file.owner !== person && !file.readers?.includes(person)))
        throw refuse(404, 'No such file', null, 404)
      return send(reply, file)
    },
  )
  exchange.get('/upload/*', { session: 'none', open: true }, ({ params, reply }) => {
    const file = stored.get(`/upload/${params['*']}`)
    if (!file || file.owner) throw refuse(404, 'No such file', null, 404)
    return send(reply, file)
  })

  // Drawn when somebody looks: most runs never do.
  stored.set('/upload/2023/proof.png', {
    type: 'image/png',
    // A getter, so a plain value here would draw at start-up; as it stands, each read calls
    // `drawPicture` again.
    get content() {
      return drawPicture(480, 360, [96, 52, 92], [40, 44, 70])
    },
  })
}
