/*
 * Checks the pure rules behind messages and pictures, with plain values and nothing rendered. The
 * first test takes a message apart and judges the addresses in it, the second checks the geometry
 * of zooming, and the third builds small image headers byte by byte to see which pictures keep all
 * their pixels.
 */
import { attachLabel, attachmentName, cutMessage, isPictureAddress, resolveAttachment } from './messageRules'
import { keepsAllPixels, MAX_ZOOM, pinched, tappedTwice, wholePicture, within } from './zoomRules'

test('finds the attachments in a message, and opens only web addresses', () => {
  // Cutting does not judge addresses: the ftp one comes out as an attachment too, and
  // resolveAttachment turns it down later. The blank lines between the two attachments leave no
  // piece.
  expect(cutMessage(' Look:\n[Attachment: /upload/a%20b.png?x=1 ]\n\n[Attachment:ftp://x/y] Bye ')).toEqual([
    { text: 'Look:' },
    { attachment: '/upload/a%20b.png?x=1' },
    { attachment: 'ftp://x/y' },
    { text: 'Bye' },
  ])
  expect(cutMessage('  ')).toEqual([])
  // An address that begins with two slashes names another host, so it must not be joined to our
  // own site like '/a.png'.
  const addresses = ['/a.png', '//x/a.png', 'HTTPS://x/a.png', 'ftp://x/a', 'javascript:alert(1)', 'a.png']
  expect(addresses.map(resolveAttachment)).toEqual([
    'https://exchange.test/a.png',
    undefined,
    'HTTPS://x/a.png',
    undefined,
    undefined,
    undefined,
  ])
  expect(['/a.PNG?b', '/a.pdf', '/a.png/b', '/a.png#b'].map(isPictureAddress)).toEqual([
    true,
    false,
    false,
    false,
  ])
  // The second name holds an incomplete escape, on which decodeURIComponent throws, so the name
  // stays as it was written.
  expect(['/u/a%20b.pdf?c#d', '/u/%E0%A4%A.pdf', '/u/'].map(attachmentName)).toEqual([
    'a b.pdf',
    '%E0%A4%A.pdf',
    '',
  ])
  expect([' 📎 Attach 📎', 'Attach'].map(attachLabel)).toEqual(['Attach 📎', 'Attach'])
})

test('a picture zooms around the fingers and cannot leave its frame', () => {
  const frame = { width: 400, height: 800 }
  const finger = { x: 100, y: -50 }
  // Doubling around x = 100 needs a shift of -100, since -100 + 100 × 2 = 100. For y = -50 the
  // shift is 50.
  const zoomed = pinched(wholePicture, finger, finger, 2)
  // What was under the fingers at (100, -50) is drawn at x + 100 × scale.
  expect(zoomed.x + finger.x * zoomed.scale).toBe(finger.x)
  expect(zoomed.y + finger.y * zoomed.scale).toBe(finger.y)
  expect(pinched(zoomed, finger, finger, 100).scale).toBe(MAX_ZOOM)
  // At scale 2 the picture is 400 wider and 800 higher than its frame, half of that on each side,
  // so x stops at 200 and y at -400.
  expect(within({ scale: 2, x: 900, y: -900 }, frame)).toEqual({ scale: 2, x: 200, y: -400 })
  expect(within({ scale: 0.5, x: 9, y: 9 }, frame)).toEqual(wholePicture)
  const enlarged = tappedTwice(wholePicture, finger)
  expect(enlarged.scale).toBeGreaterThan(1)
  expect(tappedTwice(enlarged, finger)).toEqual(wholePicture)
})

test('screenshots are drawn with all their pixels, photos and what is too large for a phone are not', () => {
  // Splits a number into two bytes, the high one first: 1080 becomes 4 and 56.
  const short = (value: number) => [value >> 8, value & 255]
  const png = (width: number, height: number) => {
    const head = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0, 0, 0, 13, 0x49, 0x48, 0x44, 0x52]
    return [...head, 0, 0, ...short(width), 0, 0, ...short(height)]
  }
  const frame = (width: number, height: number) => [0xff, 0xc2, 0, 17, 8, ...short(height), ...short(width)]
  // A small picture of 160 by 120 inside the details, ahead of the real size. A reader that took
  // the first size it met would judge the preview instead of the picture.
  const preview = [0xff, 0xd8, ...frame(160, 120)]
  const details = [0xff, 0xff, 0xff, 0xe1, ...short(preview.length + 2), ...preview]
  const jpeg = (width: number, height: number) => [0xff, 0xd8, ...details, ...frame(width, height)]
  const keeps = (bytes: number[]) => keepsAllPixels(new Uint8Array(bytes).buffer)

  expect([png(1080, 2400), jpeg(1080, 2400)].map(keeps)).toEqual([true, true])
  expect([png(1080, 14_000), jpeg(1080, 14_000), jpeg(4000, 3000)].map(keeps)).toEqual([false, false, false])
  // Bytes that end too early, or hold no size at all, must give false without an exception or an
  // endless search.
  const broken = [[], png(9, 9).slice(0, -1), jpeg(9, 9).slice(0, -1), [0xff, 0xd8, ...Array(99).fill(0xff)]]
  expect(broken.map(keeps)).toEqual([false, false, false, false])
})
