import { AppState, type AppStateStatus } from 'react-native'
import { create } from 'zustand'
import { secureStore } from '#/core/platform/secureStore'
import { unlocked } from '#/core/platform/unlocked'

export const PIN_LENGTH = 4
/** How long the app may be away before it asks for the PIN again. */
export const LOCK_GRACE_MS = 15_000

const FLAG_KEY = 'norvanta.applock'
const PIN_KEY = 'norvanta.applock.pin'

export interface AppLockState {
  ready: boolean
  enabled: boolean
  locked: boolean
  /** The app isn't in front, and whether the lock will engage shows only on return. */
  away: boolean
  bootstrap(): Promise<void>
  /** Throws when the PIN or the switch can't be stored; the lock then stays off. */
  enable(pin: string): Promise<void>
  disable(): Promise<void>
  verifyPin(pin: string): Promise<boolean>
  lock(): void
  unlock(): void
}

/**
 * When the user left the app, by the phone's clock, which can be set back, and by the time that the phone was awake.
 * Neither alone tells how long the app was away.
 */
let backgroundedAt: { clock: number; awake: number } | undefined
const now = () => ({ clock: Date.now(), awake: performance.now() })

function wasAwayTooLong(): boolean {
  if (!backgroundedAt) return false
  const clock = Date.now() - backgroundedAt.clock
  return clock < 0 || Math.max(clock, performance.now() - backgroundedAt.awake) > LOCK_GRACE_MS
}
let following = false

async function readEnabled(): Promise<boolean> {
  try {
    if ((await secureStore.read(FLAG_KEY)) !== '1') return false
    if (await secureStore.read(PIN_KEY)) return true
    // Without its PIN the keypad would never open the lock.
    secureStore.write(FLAG_KEY, '0').catch(() => {})
    return false
  } catch {
    return false
  }
}

export const useAppLock = create<AppLockState>()((set) => ({
  ready: false,
  enabled: false,
  locked: false,
  away: false,
  async bootstrap() {
    const enabled = await readEnabled()
    set({ enabled, locked: enabled, ready: true })
    if (following) return
    following = true
    AppState.addEventListener('change', onAppStateChange)
  },
  async enable(pin) {
    await secureStore.write(PIN_KEY, pin, { deviceOnly: true })
    await secureStore.write(FLAG_KEY, '1', { deviceOnly: true })
    set({ enabled: true, locked: false })
  },
  async disable() {
    backgroundedAt = undefined
    set({ enabled: false, locked: false })
    await Promise.allSettled([secureStore.write(FLAG_KEY, '0'), secureStore.remove(PIN_KEY)])
  },
  async verifyPin(pin) {
    try {
      const stored = await secureStore.read(PIN_KEY)
      return !!stored && stored === pin
    } catch {
      return false
    }
  },
  lock: () => set({ locked: true }),
  unlock() {
    backgroundedAt = undefined
    set({ locked: false })
  },
}))

function onAppStateChange(state: AppStateStatus): void {
  const { enabled, locked, lock } = useAppLock.getState()
  if (state === 'active') {
    if (enabled && !locked && wasAwayTooLong()) lock()
    backgroundedAt = undefined
  } else {
    // Should "inactive" come before "background", the time away counts from the first.
    backgroundedAt ??= now()
  }
  // After `lock`: between the cover and the lock screen, nothing may show.
  useAppLock.setState({ away: state === 'background' })
}

/** Android opens no other app from one that is away. */
function isShut(): boolean {
  const { enabled, locked } = useAppLock.getState()
  return (enabled && locked) || AppState.currentState === 'background'
}

unlocked.wait = () =>
  new Promise((go) => {
    if (!isShut()) return go()
    const look = () => {
      if (isShut()) return
      stop()
      returns.remove()
      go()
    }
    const stop = useAppLock.subscribe(look)
    const returns = AppState.addEventListener('change', look)
  })
