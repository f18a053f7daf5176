/*
 * Builds each picture as an SVG string on a 100 by 100 grid, then lets a browser turn it into a
 * PNG of the wanted pixel size. The table pairs a name and size with a finished drawing, put
 * together from a background, a letter or both. One page serves all pictures in turn, so each must
 * be written before the next replaces it.
 */
import { writeFile } from 'node:fs/promises'
import { launchBrowser } from '../e2e/phone.ts'

/**
 * Draws the app's icons into assets/images. Run it after a change here:
 *
 *   npm exec -c 'node scripts/drawIcons.ts'
 */

interface Inks {
  /**
   * Any SVG paint works here: a plain colour, or `url(#id)` with an id that `defs` declares.
   */
  stem: string
  slant: string
  /** The slanted bar lies on top and throws a shadow on the stems. */
  deep?: boolean
}

/** The brand's letter as the app draws it (core/ui/BrandMark.tsx), `width` of a 100 wide picture. */
function letter(width: number, { stem, slant, deep }: Inks): string {
  // The stems reach from x = 33 to x = 67, which makes 34. A width of 52 scales by about 1.53
  // around the centre, so the letter then spans 24 to 76.
  const scale = width / 34
  return `
    <g transform="translate(50 50) scale(${scale}) translate(-50 -50)">
      <rect x="33" y="32" width="6.6" height="36" rx="3.3" fill="${stem}"/>
      <rect x="60.4" y="32" width="6.6" height="36" rx="3.3" fill="${stem}"/>
      <g ${deep ? 'filter="url(#shadow)"' : ''}>
        <rect x="46.7" y="26.6" width="6.6" height="46.8" rx="3.3" fill="${slant}" transform="rotate(-43 50 50)"/>
      </g>
    </g>`
}

const defs = `
  <defs>
    <linearGradient id="white" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#ffffff"/><stop offset="1" stop-color="#c4ded4"/>
    </linearGradient>
    <linearGradient id="green" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#4dffc4"/><stop offset="0.5" stop-color="#00d68f"/><stop offset="1" stop-color="#00a56e"/>
    </linearGradient>
    <linearGradient id="night" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#12382d"/><stop offset="1" stop-color="#070c0c"/>
    </linearGradient>
    <radialGradient id="light" cx="0.5" cy="0.42" r="0.55">
      <stop offset="0" stop-color="#00d68f" stop-opacity="0.42"/><stop offset="1" stop-color="#00d68f" stop-opacity="0"/>
    </radialGradient>
    <filter id="shadow" x="-50%" y="-50%" width="200%" height="200%">
      <feDropShadow dx="0" dy="0.9" stdDeviation="1.1" flood-color="#03130e" flood-opacity="0.75"/>
    </filter>
  </defs>`

/**
 * The order counts: the light fades to transparent and must lie over the night.
 */
const ground = (corner = 0) => `
  <rect width="100" height="100" rx="${corner}" fill="url(#night)"/>
  <rect width="100" height="100" rx="${corner}" fill="url(#light)"/>`
const bright: Inks = { stem: 'url(#white)', slant: 'url(#green)', deep: true }
const plain = (colour: string): Inks => ({ stem: colour, slant: colour })

/** Launchers cut up to a third off the sides of an adaptive icon: its letter is smaller. */
const pictures: [name: string, size: number, drawing: string][] = [
  ['icon', 1024, ground() + letter(52, bright)],
  ['icon-ground', 432, ground()],
  ['icon-letter', 432, letter(36, bright)],
  ['icon-plain', 432, letter(36, plain('#ffffff'))],
  ['splash-dark', 512, letter(78, { stem: '#eaecef', slant: '#00d68f' })],
  ['splash-light', 512, letter(78, { stem: '#111418', slant: '#0a9d6e' })],
  ['notification', 96, letter(76, plain('#ffffff'))],
  ['favicon', 64, ground(22) + letter(58, bright)],
]

const browser = await launchBrowser()
const page = await browser.newPage()
for (const [name, size, drawing] of pictures) {
  await page.setViewportSize({ width: size, height: size })
  // Without the margin and display rules, the drawing would not fill the viewport exactly.
  await page.setContent(
    `<style>body{margin:0}svg{display:block}</style>
     <svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 100 100">${defs}${drawing}</svg>`,
  )
  const file = new URL(`../assets/images/${name}.png`, import.meta.url)
  // Keeps what is not drawn transparent. On the browser's white, the white letters without a
  // ground would vanish.
  await writeFile(file, await page.screenshot({ omitBackground: true }))
}
await browser.close()
