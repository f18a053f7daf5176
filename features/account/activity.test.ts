/*
 * Checks which device texts fall under which filter: "macOS" is known, "Mac OS" with a space is
 * not.
 */
import { activityDeviceKind } from './activity'

test.each([
  ['Windows 10 · Chrome', 'desktop'],
  ['macOS', 'desktop'],
  ['iOS · App', 'mobile'],
  [' Tablet ', 'mobile'],
  ['Mac OS', 'other'],
  ['iPhone', 'other'],
  [undefined, 'other'],
])('"%s" is a kind of device: %s', (device, kind) => expect(activityDeviceKind({ device })).toBe(kind))
