import type { Page } from 'playwright-core'
import qrcode from 'qrcode-generator'
import { chooseFile } from './controls.ts'

function picture(text: string): string {
  const code = qrcode(0, 'M')
  code.addData(text)
  code.make()
  return code.createDataURL(6, 24)
}

/** Hands the open scanner a picture file with this code. */
export async function scanFile(page: Page, text: string): Promise<void> {
  const buffer = Buffer.from(picture(text).split(',')[1]!, 'base64')
  await chooseFile(page, 'Choose a picture', 'code.gif', buffer)
}

/** Gives the page a camera, and holds this code in front of it. */
export async function holdBeforeCamera(page: Page, text: string): Promise<void> {
  await page.context().grantPermissions(['camera', 'clipboard-read', 'clipboard-write'])
  await page.evaluate(async (source) => {
    const code = new Image()
    code.src = source
    await code.decode()
    const scene = document.createElement('canvas')
    scene.width = 640
    scene.height = 480
    const paper = scene.getContext('2d')!
    const draw = () => {
      paper.fillStyle = '#ffffff'
      paper.fillRect(0, 0, 640, 480)
      paper.drawImage(code, 170, 90, 300, 300)
    }
    draw()
    // A canvas only sends a frame when something is drawn, a camera all the time.
    setInterval(draw, 100)
    navigator.mediaDevices.getUserMedia = async () => scene.captureStream()
  }, picture(text))
}
