/*
 * Tests private files from the address rules up to the tiles, against the simulated exchange and a
 * real cache folder. The fake launcher and share sheet stay open until a test lets the user come
 * back, which makes double taps visible. The other tests compare the contents of the cache folder
 * with what is mounted and with the session, and follow a file to its public address.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { Directory, Paths } from 'expo-file-system'
import { OverlayHost } from '#/core/overlays/Overlay'
import { useSession } from '#/core/session/session'
import { startExchange } from '#/exchange/testing'
import { ImageViewer } from './ImageViewer'
import { PrivateAttachment } from './PrivateAttachment'
import {
  classifyResponse,
  legacyPublicPath,
  loadPrivateFile,
  privateFilePath,
  type PrivateFileRef,
} from './privateFiles'
import { PrivateImage } from './PrivateImage'

// Android takes one call at a time, and refuses the next until the user is back.
const mockLeaves: (() => void)[] = []
/**
 * The promise stays open until the function put into mockLeaves is called, which stands for the
 * user coming back. A call made before that is refused.
 */
const mockOpenApp = jest.fn((app: string) =>
  mockLeaves.length > 0
    ? Promise.reject(new Error(`${app} is already started`))
    : new Promise<void>((back) => mockLeaves.push(back)),
)
// Jest lifts these factories above the imports and lets them name outside variables that begin
// with "mock". The inner arrow function reads mockOpenApp at the call, when it has its value.
jest.mock('expo-intent-launcher', () => ({ startActivityAsync: () => mockOpenApp('viewer') }))
jest.mock('expo-sharing', () => ({
  isAvailableAsync: async () => true,
  shareAsync: () => mockOpenApp('sheet'),
}))

const picture = (fileRef: PrivateFileRef) => (
  <OverlayHost>
    <PrivateImage fileRef={fileRef} />
  </OverlayHost>
)

/**
 * The folder need not exist before the first file is saved, which counts as empty.
 */
const cached = () => {
  const folder = new Directory(Paths.cache, 'private-files')
  return folder.exists ? folder.list().map(({ uri }) => uri) : []
}

test('only addresses of the known form are asked for', () => {
  // Exactly 24 hexadecimal digits. The case with slice(1) has 23 and is refused although it
  // carries a valid rowId: a ticket with a direct path does not fall back to its row.
  const slot = '0123456789abcdefABCDEF01'
  const cases: [PrivateFileRef, string | undefined][] = [
    [{ cls: 'ticket', directPath: ` /uc/files/ticket/12?slot=${slot} ` }, `/uc/files/ticket/12?slot=${slot}`],
    [{ cls: 'ticket', directPath: `/uc/files/ticket/12?slot=${slot.slice(1)}`, rowId: 3 }, undefined],
    [{ cls: 'ticket', directPath: `https://x/uc/files/ticket/12?slot=${slot}` }, undefined],
    [{ cls: 'p2p-appeal', rowId: '007' }, '/uc/files/p2p-appeal/7?slot=img&i=0'],
    [{ cls: 'p2p-appeal', rowId: 7, slot: 'video', index: 2 }, '/uc/files/p2p-appeal/7?slot=video&i=2'],
    [{ cls: 'message', rowId: 5 }, '/uc/files/message/5'],
    ...['0', '-3', '1.5', '', undefined, '../5'].map((rowId): [PrivateFileRef, undefined] => [
      { cls: 'message', rowId },
      undefined,
    ]),
  ]
  for (const [ref, path] of cases) expect(privateFilePath(ref)).toBe(path)

  expect(legacyPublicPath(' /upload/2023/a-b_c.png ')).toBe('/upload/2023/a-b_c.png')
  for (const path of [
    '/upload/private/a.png',
    '/upload/a/../b',
    '/upload//a',
    '/upload/',
    'https://x/upload/a',
    '/upload/a?b',
    null,
  ])
    expect(legacyPublicPath(path)).toBeUndefined()

  // The status is judged before the type, so an image sent with 404 or 500 is not taken for a
  // file.
  const answers = [
    [200, 'image/PNG; charset=x', 'file'],
    [200, 'Application/json;a', 'fallback'],
    [200, 'text/html', 'error'],
    [404, 'image/png', 'fallback'],
    [401, null, 'auth'],
    [500, 'image/png', 'error'],
  ] as const
  for (const [status, type, outcome] of answers) expect(classifyResponse(status, type)).toBe(outcome)
})

test('a private picture stays in the cache only while a tile shows it, and never after signing out', async () => {
  const exchange = await startExchange()
  await useSession.getState().establish(String(exchange.tell('sign-in')))

  // A lost request is a failure and not the answer "no file here", so the older public path is
  // left alone and the tile offers a retry.
  exchange.tell('fault', { path: '/uc/files/feedback/1', lose: 'request' })
  const view = await render(picture({ cls: 'feedback', rowId: 1, legacy: '/upload/a.png' }))
  await fireEvent.press(await screen.findByRole('button', { name: 'Image unavailable. Tap to retry.' }))
  await screen.findByRole('button', { name: 'View full screen' })
  expect(cached()).toEqual([expect.stringMatching(/private-files\/[\dTZ.-]+-\d+\.png$/)])

  // The same mounted tile now gets another reference. The cleanup of its effect removes the
  // picture, so the PDF is the one file left.
  await view.rerender(picture({ cls: 'message', rowId: 1 }))
  await screen.findByRole('button', { name: 'This file cannot be shown here. Tap to open it.' })
  expect(cached()).toEqual([expect.stringMatching(/\.pdf$/)])

  // A tile that goes away while its file is still on the way.
  exchange.tell('fault', { path: '/uc/files/feedback/1', delay: 30 })
  await view.rerender(picture({ cls: 'feedback', rowId: 1 }))
  await view.unmount()
  // The direct load below takes longer than the tile's, and nobody releases its copy. One file in
  // the cache at the end is therefore this one, and the tile's late copy has been removed.
  exchange.tell('fault', { path: '/uc/files/feedback/1', delay: 60 })
  await loadPrivateFile({ cls: 'feedback', rowId: 1 })
  await waitFor(() => expect(cached()).toHaveLength(1))

  // Signing out empties the cache, also of what arrives after it.
  exchange.tell('fault', { path: '/uc/files/feedback/1', delay: 30 })
  // Begun with the old token. By the time the bytes are saved the token has changed, so download
  // removes the copy again and returns nothing.
  const afterEnd = loadPrivateFile({ cls: 'feedback', rowId: 1 })
  useSession.getState().expire()
  expect(await afterEnd).toBeUndefined()
  expect(cached()).toEqual([])
})

test('a file tapped twice opens once, and again when the user is back', async () => {
  const exchange = await startExchange()
  await useSession.getState().establish(String(exchange.tell('sign-in')))
  const fileRef: PrivateFileRef = { cls: 'message', rowId: 1 }
  // A local file goes to the share sheet; one that is not local would be opened as a link, which
  // the mocks do not record.
  const picture = { uri: 'file:///a.png', local: true }
  for (const [shown, name, app] of [
    [<PrivateImage key="tile" fileRef={fileRef} />, /Tap to open it/, 'viewer'],
    [<PrivateAttachment key="row" fileRef={fileRef} />, 'Open PDF', 'viewer'],
    [<ImageViewer key="full" file={picture} onClose={() => undefined} />, 'Open', 'sheet'],
  ] as const) {
    const view = await render(<OverlayHost>{shown}</OverlayHost>)
    const button = await screen.findByRole('button', { name })
    mockOpenApp.mockClear()
    // In each round the second press comes while the first app is still open and must not start
    // another. The second round shows that the button works again once the user is back.
    for (const times of [1, 2]) {
      await fireEvent.press(button)
      await fireEvent.press(button)
      // The calls are cleared before the rounds and not between them, so one is expected after the
      // first round and two after the second.
      expect(mockOpenApp.mock.calls).toEqual(Array(times).fill([app]))
      // splice empties the list while it hands out the functions, so the next call finds no app
      // open and is accepted.
      await act(async () => mockLeaves.splice(0).forEach((back) => back()))
    }
    await view.unmount()
  }
  useSession.getState().expire()
})

test('a file missing at its private address is looked for at its older public one', async () => {
  const exchange = await startExchange()
  await useSession.getState().establish(String(exchange.tell('sign-in')))
  // The result is the public address itself and no copy, so local is false and releasing it
  // removes nothing from the cache.
  expect(await loadPrivateFile({ cls: 'p2p-proof', rowId: 9, legacy: '/upload/2023/proof.png' })).toEqual({
    uri: 'https://exchange.test/upload/2023/proof.png',
    local: false,
  })
  // The older path is held to the same rule here as in legacyPublicPath: anything below
  // /upload/private/ is refused, and no file is left to offer.
  expect(
    await loadPrivateFile({ cls: 'p2p-proof', rowId: 9, legacy: '/upload/private/x.png' }),
  ).toBeUndefined()
  useSession.getState().expire()
})
