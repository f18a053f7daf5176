/**
 * The past of every price, made up from its name and the time alone: candles, 24-hour figures and sparklines agree
 * without anything being stored. Returns the logarithm of the price: waves of every length, the longer the higher.
 */
export function walk(coin: string, time: number): number {
  // Some coins are calm, a few are wild.
  const swing = /^(USDC|USDT|EURC)$/.test(coin) ? 0.000004 : 0.0004 * (1 + 4 * noise(coin, 0) ** 4)
  let height = 0
  for (let octave = -3; octave < 19; octave++) {
    const at = time / (60 * 2 ** octave)
    const whole = Math.floor(at)
    const before = noise(`${coin}${octave}`, whole)
    const share = at - whole
    height +=
      Math.sqrt(2 ** octave) * (before + (noise(`${coin}${octave}`, whole + 1) - before) * share - 0.5)
  }
  return height * swing * 2
}

/** Between 0 and 1, always the same for the same name and number. */
export function noise(name: string, index: number): number {
  let mixed = Math.imul(index | 0, 0x9e3779b1)
  for (let at = 0; at < name.length; at++) mixed = Math.imul(mixed ^ name.charCodeAt(at), 0x01000193)
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x85ebca6b)
  mixed = Math.imul(mixed ^ (mixed >>> 13), 0xc2b2ae35)
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 4294967296
}
