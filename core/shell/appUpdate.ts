import { asRecord } from '#/core/answers/readAnswer'
import { API_BASE, APP_BUILD_VERSION } from '#/core/api/config'

/** A server that announces a build much further ahead is taken to be mistaken. */
export const MAX_STEP = 20
export const DOWNLOAD_URL = `${API_BASE}/download`

export const isApkUpdateSupported = (platform: string): boolean => platform === 'android'

const isBuild = (build: number): boolean => Number.isInteger(build) && build > 0

export function shouldPromptUpdate(current: number, latest: unknown): boolean {
  const offered = typeof latest === 'string' ? Number(latest.trim()) : Number(latest)
  return isBuild(current) && isBuild(offered) && offered > current && offered - current <= MAX_STEP
}

/** Sent without the app's headers and token, since it has nothing to do with the account. */
export async function isUpdateAvailable(): Promise<boolean> {
  try {
    const answer = await fetch(`${API_BASE}/uc/api/home/app-version`, { method: 'POST' })
    if (!answer.ok) return false
    const { code, data } = asRecord(await answer.json())
    return code === 0 && shouldPromptUpdate(Number(APP_BUILD_VERSION), data)
  } catch {
    return false
  }
}
