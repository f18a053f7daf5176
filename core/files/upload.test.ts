/*
 * Follows a file from the picker to the exchange. The first tests check the rules for names,
 * types, sizes and labels with plain values. The later ones send real bytes to the simulated
 * exchange and look at the requests it received, which shows both what was sent and that refused
 * files were not. The last two run on fake timers, to cover slow sources and answers without an
 * end.
 */
import { File, Paths } from 'expo-file-system'
import * as ImagePicker from 'expo-image-picker'
import { setToken } from '#/core/api/token'
import { startExchange } from '#/exchange/testing'
import { loadPrivateFile } from './privateFiles'
import { ImageTooLargeError, apiUpload, pickAndUploadP2PImage } from './upload'
import {
  P2P_UPLOAD_PATH,
  attachmentKind,
  feedbackScreenshotRef,
  fileSizeLabel,
  prepareP2PImageUpload,
  prepareTicketImageUpload,
  prepareTicketPdfUpload,
  validateMobileUpload,
  validateTicketAttachment,
} from './uploadRules'

const mega = 1_048_576
const uri = `${Paths.cache.uri}photo.jpg`

test('files are judged by name, type and size before anything is sent', () => {
  // Name, type and size, then the verdict for a public and for a private upload. The limits
  // themselves still pass: 5 MB in public, 10 MB in private, where PDFs are taken too. In public a
  // PDF of 10 MB is invalidType and not tooLarge, so the type is judged first. Name and type must
  // each be allowed but need not agree, as the first row shows.
  const cases = [
    ['a.JPG', 'IMAGE/PNG', 5 * mega, undefined, undefined],
    ['a.jpg', undefined, 5 * mega + 1, 'tooLarge', undefined],
    ['a.pdf', 'application/pdf', 10 * mega, 'invalidType', undefined],
    ['a.pdf', '', 10 * mega + 1, 'invalidType', 'tooLarge'],
    ['a.png', 'image/heic', 1, 'invalidType', 'invalidType'],
    ['a.webp', undefined, undefined, undefined, undefined],
    ...['.jpg', 'jpg', 'a.', '', 'a.exe', 'a.jpg.exe'].map(
      (name) => [name, 'image/jpeg', 1, 'invalidType', 'invalidType'] as const,
    ),
  ] as const
  for (const [name, type, size, inPublic, inPrivate] of cases) {
    const file = { uri, name, type, size }
    // The name stands on both sides so that a failure tells which row it was.
    expect([name, validateMobileUpload(file), validateMobileUpload(file, P2P_UPLOAD_PATH)]).toEqual([
      name,
      inPublic,
      inPrivate,
    ])
  }
  // No file at all is answered like a wrong one, without an exception.
  expect(validateMobileUpload(undefined)).toBe('invalidType')
  expect(validateTicketAttachment({ uri, name: 'a.gif', type: 'image/gif' })).toBe('invalidType')
})

test('picked files get a name and a type that the server takes', () => {
  const photo = (mimeType?: string, fileSize?: number) => ({
    uri,
    mimeType,
    fileSize,
    fileName: 'IMG 1.HEIC',
  })
  const wrongType = { ok: false, errorKey: 'account.support.detail.invalidTicketFileType' }
  const tooLarge = { ok: false, errorKey: 'account.support.detail.ticketFileTooLarge' }
  // The picker's own name is dropped, as its ending may not fit the bytes. The new name joins the
  // given base to the ending for the type, and a missing type counts as JPEG.
  expect(prepareTicketImageUpload(photo(undefined, 7), 'support-ticket')).toEqual({
    ok: true,
    file: { uri, name: 'support-ticket.jpg', type: 'image/jpeg', size: 7 },
  })
  expect(prepareTicketImageUpload(photo(' IMAGE/WEBP'), 'a')).toMatchObject({
    file: { name: 'a.webp', type: 'image/webp' },
  })
  // An empty type is refused here, unlike a missing one.
  for (const type of ['image/gif', 'image/heic', 'application/pdf', ''])
    expect(prepareTicketImageUpload(photo(type), 'a')).toEqual(wrongType)
  expect(prepareTicketImageUpload(photo('image/png', 10 * mega + 1), 'a')).toEqual(tooLarge)

  const pdf = (name: string | undefined, mimeType = '', size = 1) =>
    prepareTicketPdfUpload({ uri, name, mimeType, size })
  // An empty type is fine for a PDF, and a name that ends in .pdf in any case is kept as it is. A
  // name without that ending, or none, becomes attachment.pdf.
  expect(pdf('Bill.PDF')).toMatchObject({ file: { name: 'Bill.PDF', type: 'application/pdf' } })
  expect([pdf('bill'), pdf(undefined)]).toMatchObject([
    { file: { name: 'attachment.pdf' } },
    { file: { name: 'attachment.pdf' } },
  ])
  expect([pdf('a.pdf', 'text/html'), pdf('a.pdf', '', 10 * mega + 1)]).toEqual([wrongType, tooLarge])

  // The common but irregular image/jpg is sent on as image/jpeg.
  expect(prepareP2PImageUpload(photo('image/jpg'), 'p2p-chat')).toMatchObject({
    name: 'p2p-chat.jpg',
    type: 'image/jpeg',
  })
  // GIF is taken here although tickets refuse it. A wrong type throws in this function, where the
  // ticket functions return a result with ok: false.
  expect(prepareP2PImageUpload(photo('image/gif'), 'p2p-chat').name).toBe('p2p-chat.gif')
  expect(() => prepareP2PImageUpload(photo('image/heic'), 'a')).toThrow(
    'Unsupported file type. Allowed: JPG, PNG, GIF, WEBP.',
  )
})

test('labels for kinds and sizes', () => {
  expect(
    [
      { name: 'a.HEIC' },
      { type: 'IMAGE/x' },
      { name: 'a.pdf' },
      { type: 'application/pdf' },
      { name: 'a.txt' },
    ].map(attachmentKind),
  ).toEqual(['image', 'image', 'pdf', 'pdf', 'file'])
  // Sizes that are missing, zero, negative or not a number give an empty label. 100 bytes show as
  // 1 KB and not 0 KB, and 524,288 / 1024 gives 512 KB.
  expect([undefined, NaN, 0, -5, 100, 524_288, 1.5 * mega].map(fileSizeLabel)).toEqual([
    '',
    '',
    '',
    '',
    '1 KB',
    '512 KB',
    '1.5 MB',
  ])
  // The id arrives as text and leaves as a number, and the address loses its spaces. Without a
  // positive id or a screenshot there is no reference, as the rows below show.
  expect(feedbackScreenshotRef({ id: '12', screenshotUrl: ' /upload/a.png ' })).toEqual({
    cls: 'feedback',
    rowId: 12,
    legacy: '/upload/a.png',
  })
  for (const row of [
    { id: 0, screenshotUrl: 'a' },
    { id: 'abc', screenshotUrl: 'a' },
    { id: 1, screenshotUrl: ' ' },
  ])
    expect(feedbackScreenshotRef(row)).toBeUndefined()
})

test('one photo travels once, and every failure says what happened', async () => {
  const exchange = await startExchange()
  setToken(String(exchange.tell('sign-in')))
  const pick = jest.spyOn(ImagePicker, 'launchImageLibraryAsync')
  /** Android reports on the original, and hands over a compressed copy. */
  const picked = async (copy: Uint8Array, mimeType: string, fileSize: number) => {
    await new File(uri).write(copy)
    // Answers one call of the picker, so each upload below needs its own picked photo.
    pick.mockResolvedValueOnce({
      canceled: false,
      assets: [{ uri, width: 1, height: 1, mimeType, fileSize }],
    })
  }

  await picked(new Uint8Array([1, 2, 3]), 'image/png', 3)
  const sent = await pickAndUploadP2PImage('payment-proof')
  expect(sent).toEqual({ path: expect.stringContaining('/upload/private/'), localUri: uri })
  // The name is made from the given base and the reported type, since the picker gave no file
  // name.
  expect(exchange.requests[0]!.body).toContain('name="file"; filename="payment-proof.png"')
  expect(exchange.requests[0]!.body).toContain('\u0001\u0002\u0003')

  // The reported 9 MB is above the limit, yet the photo goes through: what counts is the copy of
  // three bytes. The name ends in .jpg although the original was HEIC.
  await picked(new Uint8Array([1, 2, 3]), 'image/heic', 9 * mega)
  await pickAndUploadP2PImage('payment-proof')
  expect(exchange.requests[1]!.body).toContain('filename="payment-proof.jpg"')

  // Starts the count afresh, so the empty list expected further down speaks for the three calls in
  // between.
  exchange.requests.length = 0
  // The opposite case: the report says 1 MB, but the copy is one byte over 5 MB and must be
  // refused.
  await picked(new Uint8Array(5 * mega + 1), 'image/png', mega)
  await expect(pickAndUploadP2PImage('a')).rejects.toBeInstanceOf(ImageTooLargeError)
  // Closing the picker is no error and gives undefined.
  pick.mockResolvedValueOnce({ canceled: true, assets: null })
  expect(await pickAndUploadP2PImage('a')).toBeUndefined()
  await expect(apiUpload({ uri, name: 'a.pdf' })).rejects.toMatchObject({
    message: 'Unsupported file type. Allowed: JPG, PNG, GIF, WEBP.',
    code: 400,
  })
  expect(exchange.requests).toEqual([])

  await new File(uri).write(new Uint8Array([1, 2, 3]))
  const photo = { uri, name: 'a.png', type: 'image/png' }
  const path = '/uc/upload/local/image'
  // Each pair holds what the exchange does wrong and the error that must come of it. An answer
  // with code 0 and "SUCCESS" still fails when its data is empty, as there is no path to return.
  // The status is kept apart from the code, so a 502 gives code -1 with status 502.
  const failures = [
    [{ lose: 'answer' }, { message: 'Network error', code: -1, status: undefined }],
    [
      { status: 502, body: '<html>' },
      { message: 'Upload failed (502)', code: -1, status: 502 },
    ],
    [
      { code: 9, message: '' },
      { message: 'Upload failed', code: 9, status: 200 },
    ],
    [
      { code: 0, message: 'SUCCESS', data: '' },
      { message: 'Upload failed', code: 0, status: 200 },
    ],
    [
      { status: 200, body: 'null' },
      { message: 'Upload failed', code: undefined },
    ],
    [
      { status: 401, body: '{}' },
      { message: 'Could not complete the request. Please try again.', code: 4000 },
    ],
  ] as const
  jest.spyOn(console, 'warn').mockImplementation(() => undefined)
  for (const [fault, failure] of failures) {
    exchange.requests.length = 0
    exchange.tell('fault', { path, ...fault })
    await expect(apiUpload(photo)).rejects.toMatchObject(failure)
    // One request for each failure: an upload is not repeated by itself, even when the answer was
    // lost and the file may have arrived.
    expect(exchange.requests.filter(({ url }) => url === path)).toHaveLength(1)
  }
})

test('a file that comes out of a cloud slowly is sent whole, unless the session or the file has gone meanwhile', async () => {
  const exchange = await startExchange()
  setToken(String(exchange.tell('sign-in')))
  const download = jest.spyOn(File.prototype, 'bytes')
  // Reading the file takes a minute, before anything can be sent.
  download.mockImplementation(
    () => new Promise((end) => setTimeout(() => end(new Uint8Array([1, 2, 3])), 60_000)),
  )
  const picked = { uri: 'content://cloud/document/1', name: 'bill.pdf', type: 'application/pdf' }
  // These three stay real so that pending work between the timers can go on while the test moves
  // the clock.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] })
  // The catch is attached at once, so a rejection while the clock moves is not left unhandled, and
  // the test can compare plain text either way.
  const sent = apiUpload(picked, P2P_UPLOAD_PATH).catch((failure: Error) => failure.message)
  await jest.advanceTimersByTimeAsync(60_000)
  expect(await sent).toMatch(/^\/upload\/private\/.+\.pdf$/)
  expect(exchange.requests.map(({ body }) => body)).toEqual([expect.stringContaining('\u0001\u0002\u0003')])

  const left = apiUpload(picked, P2P_UPLOAD_PATH).catch((failure: Error) => failure.message)
  // The token changes while the file is still being read. The upload must then fail without a
  // request, so the count stays at the 1 of the first upload.
  setToken(String(exchange.tell('sign-in')))
  await jest.advanceTimersByTimeAsync(60_000)
  expect([await left, exchange.requests.length]).toEqual([expect.any(String), 1])

  // A file that has vanished gives the general message, not the system's own text.
  download.mockRejectedValue(new Error('java.io.FileNotFoundException'))
  await expect(apiUpload(picked, P2P_UPLOAD_PATH)).rejects.toMatchObject({
    message: 'Upload failed',
    code: 400,
  })
  // bytes was replaced on the prototype, which all File objects share, so it has to be put back.
  download.mockRestore()
})

test('an answer that begins and never ends is given up, both ways, after a time for the size of the file; the next file waits', async () => {
  await startExchange()
  await new File(uri).write(new Uint8Array(100_000))
  const never = () => new Promise(() => undefined)
  const headers = new Headers({ 'content-type': 'image/png' })
  // Status and headers come at once, but reading the body does not end, whether as text or as
  // bytes. A time limit on the headers alone would not notice.
  const fetched = jest.fn(async () => ({ status: 200, headers, text: never, arrayBuffer: never }) as never)
  globalThis.fetch = fetched
  jest.useFakeTimers()
  const loaded = loadPrivateFile({ cls: 'feedback', rowId: 1 })
  const sent = ['a.png', 'b.png'].map((name) =>
    apiUpload({ uri, name }).catch((failure: Error) => failure.message),
  )
  await jest.advanceTimersByTimeAsync(49_000)
  // One call is the download and one the first upload; the second file has not been sent yet.
  expect(fetched).toHaveBeenCalledTimes(2)
  // Now at 120 seconds, the limit for downloads. The first upload gave up at 50 seconds, and the
  // second had its own 50 after that, so all three are over.
  await jest.advanceTimersByTimeAsync(71_000)
  const late = 'Request timeout (50000ms)'
  expect([await loaded, ...(await Promise.all(sent))]).toEqual([undefined, late, late])
})
