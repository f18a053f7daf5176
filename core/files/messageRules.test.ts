import { attachLabel, attachmentName, cutMessage, isPictureAddress, resolveAttachment } from './messageRules'
import { MAX_ZOOM, pinched, tappedTwice, wholePicture, within } from './zoomRules'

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
  expect(tappedTwice(tappedTwice(wholePicture, finger), finger)).toEqual(wholePicture)
})
