import { crc32, deflateSync } from 'node:zlib'
import type { Exchange } from './exchange.ts'
import type { Person } from './people.ts'

export interface StoredFile {
  type: string
  content: Buffer
  /** Left out for what everyone may see. */
  owner?: Person
  /** Who else may see it. */
  readers?: Person[]
}
interface Files {
  /** By the path that an upload answers with. */
  stored: Map<string, StoredFile>
  /** By record: "feedback/12"; for appeals and tickets, the values of the query follow: "p2p-appeal/12/img/0". */
  records: Map<string, StoredFile>
}

const all = new WeakMap<Exchange, Files>()

/** The files of this exchange. An area puts the files that belong to its records into `records`. */
export function filesOf(exchange: Exchange): Files {
  const files = all.get(exchange) ?? { stored: new Map(), records: new Map() }
  all.set(exchange, files)
  return files
}

/** A picture to look at: hills under an evening sky, in the colours given. */
export function drawPicture(width = 480, height = 640, sky = [24, 58, 92], ground = [16, 120, 90]): Buffer {
  const rows = Buffer.alloc(height * (1 + width * 3))
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const hill = height * 0.62 + Math.sin(x / 61) * 34 + Math.sin(x / 23) * 9
      const sun = Math.hypot(x - width * 0.7, y - height * 0.3) < width * 0.09
      const [red, green, blue] = sun ? [250, 205, 120] : y > hill ? ground : sky
      const light = 0.6 + (y / height) * 0.8
      const at = y * (1 + width * 3) + 1 + x * 3
      for (const [offset, value] of [red, green, blue].entries())
        rows[at + offset] = Math.min(255, value! * (sun ? 1 : light))
    }
  return writePng(width, height, rows, 2)
}

/** A PNG from its rows: a 0 before each, then three bytes a pixel for colour type 2 (RGB), four for 6 (RGBA). */
export function writePng(width: number, height: number, rows: Buffer, colourType: 2 | 6): Buffer {
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  header.set([8, colourType], 8)
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 13, 10, 26, 10]),
    pngChunk('IHDR', header),
    pngChunk('IDAT', deflateSync(rows)),
    pngChunk('IEND', Buffer.alloc(0)),
  ])
}

function pngChunk(name: string, content: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(name), content])
  const chunk = Buffer.alloc(body.length + 8)
  chunk.writeUInt32BE(content.length, 0)
  chunk.set(body, 4)
  chunk.writeUInt32BE(crc32(body), body.length + 4)
  return chunk
}

/** One page with one line. */
export function writePdf(line: string): Buffer {
  const text = `BT /F1 24 Tf 60 760 Td (${line.replace(/[\\()]/g, '\\$&')}) Tj ET`
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
  ]
  let file = '%PDF-1.4\n'
  const places = objects.map((object, index) => {
    const place = file.length
    file += `${index + 1} 0 obj${object}endobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  const start = file.length
  file += `xref\n0 6\n0000000000 65535 f \n${places.join('')}trailer<</Size 6/Root 1 0 R>>\nstartxref\n${start}\n%%EOF`
  return Buffer.from(file, 'latin1')
}
