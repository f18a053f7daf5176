/*
 * Checks which avatar paths yield an address: spaces around a path are tolerated, while private
 * uploads, parent steps, doubled slashes, a bare folder, foreign addresses and a missing value
 * give undefined.
 */
import { traderAvatarUri } from './TraderAvatar'

test.each([
  ['/avatars/u1.jpg', true],
  [' /upload/a/b.png ', true],
  ['/upload/private/x.png', false],
  ['/upload/a/../b.png', false],
  ['/avatars//x.png', false],
  ['/upload/', false],
  ['https://elsewhere.test/x.png', false],
  [undefined, false],
])('the avatar %s may be shown: %s', (path, shown) => {
  expect(traderAvatarUri(path) !== undefined).toBe(shown)
})
