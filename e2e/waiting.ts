import assert from 'node:assert/strict'
import { setTimeout as sleep } from 'node:timers/promises'
import type { Locator } from 'playwright-core'

/** The longest that a journey waits for one thing. A limit for what hangs, not for a slow machine. */
export const PATIENCE_MS = 60_000

/** Waits until the condition holds. */
export async function until(holds: () => boolean | Promise<boolean>): Promise<void> {
  for (const end = Date.now() + PATIENCE_MS; !(await holds()); await sleep(50))
    assert.ok(Date.now() < end, `never came true: ${holds.toString()}`)
}

/** Turns the mouse wheel over a long list until this row is drawn. */
export async function scrollTo(row: Locator, step = 1500): Promise<void> {
  const { mouse } = row.page()
  await mouse.move(200, 600)
  await until(async () => {
    if (await row.isVisible()) return true
    await mouse.wheel(0, step)
    return false
  })
}
