/*
 * Makes a PNG of an element by way of an SVG image and a canvas, and gives back an object URL. An
 * SVG loaded as an image sees neither the page's styles nor its fonts and fetches nothing, so
 * everything has to be inside it. `frozen` therefore writes the computed styles into a copy, and
 * `embedded` turns background pictures and font files into data URLs.
 */
import { faces } from './fonts.web'
import type { pictureOf as nativePictureOf } from './viewPicture'

/** A browser draws no element into a picture, but it does draw an SVG that contains one. */
export const pictureOf: typeof nativePictureOf = async (view) => {
  // The view must be mounted, as its size and computed styles are read from the page.
  const element = view.current as unknown as HTMLElement
  const { width, height } = element.getBoundingClientRect()
  const copy = await frozen(element)
  copy.setAttribute('xmlns', 'http://www.w3.org/1999/xhtml')
  // Only after `frozen`, which copies the margin too: it would push the copy out of a drawing that
  // is as large as the element without its margin.
  copy.style.margin = '0'
  const drawing =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">` +
    `<style>${await fontRules()}</style><foreignObject width="100%" height="100%">` +
    `${new XMLSerializer().serializeToString(copy)}</foreignObject></svg>`

  const picture = new Image()
  // Unescaped, the first `#`, as in a colour, would end the data URL.
  picture.src = `data:image/svg+xml,${encodeURIComponent(drawing)}`
  // Drawing has to wait for this. It rejects when the SVG can't be read.
  await picture.decode()
  const canvas = document.createElement('canvas')
  // At a ratio of 2, an element 300 wide gets a canvas of 600 pixels and stays sharp.
  canvas.width = width * devicePixelRatio
  canvas.height = height * devicePixelRatio
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const file = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/png'))
  // `toBlob` gives null for a canvas without pixels, such as that of an element with no height.
  if (!file) throw new Error('The browser made no picture')
  return URL.createObjectURL(file)
}

/** A copy that needs nothing from the page: it carries its looks and its pictures with it. */
async function frozen(element: HTMLElement): Promise<HTMLElement> {
  const copy = element.cloneNode(true) as HTMLElement
  // Both lists are in document order, so the same index means an element and its copy.
  const originals = [element, ...element.querySelectorAll<HTMLElement>('*')]
  const copies = [copy, ...copy.querySelectorAll<HTMLElement>('*')]
  await Promise.all(
    originals.map(async (original, index) => {
      // Read from the original, since a copy outside the document has no computed styles.
      const looks = getComputedStyle(original)
      const { style } = copies[index]!
      for (const name of looks) style.setProperty(name, looks.getPropertyValue(name))
      // `url("blob:x")` gives `blob:x`; `none` or a gradient gives undefined and stays as copied.
      const address = /^url\("(.+)"\)$/.exec(looks.backgroundImage)?.[1]
      if (address) style.backgroundImage = `url("${await embedded(address)}")`
      // The visible picture is the background; this one is for the browser's menu.
      copies[index]!.removeAttribute('src')
    }),
  )
  return copy
}

async function fontRules(): Promise<string> {
  const rules = faces.map(
    async ({ name, file }) => `@font-face{font-family:${name};src:url(${await embedded(String(file))})}`,
  )
  return (await Promise.all(rules)).join('')
}

/**
 * Gives the content of an address as a data URL. A failed fetch or read makes the whole picture
 * fail.
 */
async function embedded(address: string): Promise<string> {
  const file = await (await fetch(address)).blob()
  return new Promise((done, fail) => {
    const reader = new FileReader()
    reader.onload = () => done(reader.result as string)
    reader.onerror = fail
    reader.readAsDataURL(file)
  })
}
