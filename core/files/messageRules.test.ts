import { attachLabel, attachmentName, cutMessage, isPictureAddress, resolveAttachment } from './messageRules'
import { isFullyDrawable, MAX_ZOOM, pinched, tappedTwice, wholePicture, within } from './zoomRules'

test('finds the attachments in a message, and opens only web addresses', () => {
  expect(cutMessage(' Look:\n[Attachment: /upload/a%20b.png?x=1 ]\n\n[Attachment:ftp://x/y] Bye ')).toEqual([
    { text: 'Look:' },
    { attachment: '/upload/a%20b.png?x=1' },
    { attachment: 'ftp://x/y' },
    { text: 'Bye' },
  ])
  expect(cutMessage('  ')).toEqual([])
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
  const zoomed = pinched(wholePicture, finger, finger, 2)
  // What was under the fingers at (100, -50) is drawn at x + 100 × scale.
  expect(zoomed.x + finger.x * zoomed.scale).toBe(finger.x)
  expect(zoomed.y + finger.y * zoomed.scale).toBe(finger.y)
  expect(pinched(zoomed, finger, finger, 100).scale).toBe(MAX_ZOOM)
  expect(within({ scale: 2, x: 900, y: -900 }, frame)).toEqual({ scale: 2, x: 200, y: -400 })
  expect(within({ scale: 0.5, x: 9, y: 9 }, frame)).toEqual(wholePicture)
  const enlarged = tappedTwice(wholePicture, finger)
  expect(enlarged.scale).toBeGreaterThan(1)
  expect(tappedTwice(enlarged, finger)).toEqual(wholePicture)
})

test('screenshots are drawn with all their pixels, photos and what is too large for a phone are not', () => {
  const signature = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]
  const picture = (width: number, height: number, start = signature) => {
    const head = new DataView(new ArrayBuffer(30))
    start.forEach((byte, at) => head.setUint8(at, byte))
    head.setUint32(16, width)
    head.setUint32(20, height)
    return head.buffer
  }
  expect(isFullyDrawable(picture(1080, 2400))).toBe(true)
  expect(isFullyDrawable(picture(1080, 14_000))).toBe(false)
  expect(isFullyDrawable(picture(1080, 2400, [0xff, 0xd8]))).toBe(false)
  expect(isFullyDrawable(new ArrayBuffer(3))).toBe(false)
})
