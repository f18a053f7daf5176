import type { Page } from 'playwright-core'

/** A phone that keeps passkeys. Its owner's finger is recognised, until the function that comes back is told otherwise. */
export async function holdFinger(page: Page): Promise<(isRecognised: boolean) => Promise<void>> {
  const device = await page.context().newCDPSession(page)
  await device.send('WebAuthn.enable')
  const { authenticatorId } = await device.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasResidentKey: true,
      hasUserVerification: true,
      isUserVerified: true,
      automaticPresenceSimulation: true,
    },
  })
  return async (isUserVerified) => {
    await device.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified })
  }
}
