import { focusManager, onlineManager } from '@tanstack/react-query'
import { create } from 'zustand'
import { isRecord, type ServerRecord } from '#/core/answers/readAnswer'
import { resetAuthExpiryGuard, setAuthExpiredHandler } from '#/core/api/authExpiry'
import { apiGet, apiPost } from '#/core/api/client'
import { forgetServerData, queryClient, reloadServerData } from '#/core/api/queryClient'
import { setSuspendedRefusalHandler } from '#/core/api/suspension'
import { forgetWithSession, getToken, setToken } from '#/core/api/token'
import { emptyCache } from '#/core/platform/cacheFolder'
import { phone } from '#/core/platform/phone'
import { secureStore } from '#/core/platform/secureStore'
import { useToast } from '#/core/ui/toast'
import { leavePush, registerForPush, renewPushRegistration, unregisterPush } from './push'
import { forgetProof } from './signInProof'

/** The server's record of the signed-in user, as received: nothing has checked its fields. */
export type UserInfo = ServerRecord

export interface SessionState {
  /** True once the stored session has been looked at, whatever came of it. */
  ready: boolean
  token: string | null
  user: UserInfo | null
  /** Counts the sessions that have ended or given way to another: nothing of them may stay on any screen. */
  ended: number
  /** The user has pressed "Log Out", and the server still has to hear of it. */
  leaving: boolean
  bootstrap: () => Promise<void>
  /** Begins a session with a token from sign-in or from the switch to another account. */
  establish: (token: string) => Promise<void>
  refreshUser: () => Promise<void>
  /** Like `refreshUser`, but fails when the exchange can't be asked. */
  loadUser: () => Promise<void>
  /** Ends the session on the server and on this phone. */
  logout: () => Promise<void>
  /** Ends the session on this phone only. */
  expire: () => void
}

/** The user's record as the exchange has it now; fails when it can't be read. */
export async function readUserNow(): Promise<UserInfo> {
  const { user: before, refreshUser } = useSession.getState()
  await refreshUser()
  const { user } = useSession.getState()
  if (!user || user === before) throw new Error('Network error')
  return user
}

const STORED_TOKEN = 'norvanta.jwt'
const SUSPENSION_REFRESH_MS = 10_000
const LONGEST_WAIT_MS = 3000

/** On a line that hangs the record takes most of a minute. The app opens without it, and `WithUser` waits for it. */
const forAWhile = (record: Promise<void>) =>
  Promise.race([record, new Promise<void>((wake) => setTimeout(wake, LONGEST_WAIT_MS))])

const ifRead = <Answer>(read: Promise<Answer>) => read.catch(() => undefined)

export const useSession = create<SessionState>()((set, get) => {
  /** Null when another session began, or this one ended, meanwhile. */
  async function readUser(): Promise<UserInfo | null> {
    const token = getToken()
    const user = await apiGet('/uc/user-info')
    return getToken() === token && isRecord(user) ? user : null
  }

  return {
    ready: false,
    token: null,
    user: null,
    ended: 0,
    leaving: false,

    async bootstrap() {
      const token = await secureStore.read(STORED_TOKEN).catch(() => null)
      if (token) {
        setToken(token)
        set({ token })
        await forAWhile(get().refreshUser())
      }
      // The app may have been closed while it was logging out.
      else leavePush()
      set({ ready: true })
    },

    async establish(token) {
      const before = getToken()
      const owner = get().user?.id
      resetAuthExpiryGuard()
      forgetProof()
      setToken(token)
      set({ token, leaving: false })
      if (before && before !== token) {
        // Another account's record and balances must not stay on screen: money would be moved by them.
        set(({ ended }) => ({ user: null, ended: ended + 1 }))
        void reloadServerData()
      }
      // Answers to a guest may differ from those to the account.
      else void queryClient.invalidateQueries()
      // Who was signed out may still be told of their payments: another user must not read it.
      if (!before) useToast.setState({ current: undefined, waiting: [] })
      await secureStore.write(STORED_TOKEN, token, { deviceOnly: true }).catch(() => undefined)
      const record = ifRead(readUser()).then((user) => {
        if (getToken() !== token) return
        if (user) set({ user })
        if (before && user?.id !== owner) renewPushRegistration()
        void registerForPush(true)
      })
      await forAWhile(record)
    },

    refreshUser: () => ifRead(get().loadUser()),
    async loadUser() {
      if (!get().token) return
      const user = await readUser()
      if (!user) return
      set({ user })
      // Since the last time the line may have come back, or notifications been allowed in the phone's settings.
      if (!get().leaving) void registerForPush()
    },

    async logout() {
      const token = getToken()
      set({ leaving: true })
      // Whoever closes the app before the exchange has answered is signed out at the next start, too.
      void secureStore.remove(STORED_TOKEN).catch(() => undefined)
      void unregisterPush()
      await apiPost('/uc/logout').catch(() => undefined)
      // Offline this takes its time; a session begun meanwhile stays.
      if (getToken() === token) get().expire()
    },

    expire() {
      setToken(null)
      set(({ token, ended }) => ({
        token: null,
        user: null,
        leaving: false,
        ended: token ? ended + 1 : ended,
      }))
      leavePush()
      void secureStore.remove(STORED_TOKEN).catch(() => undefined)
      forgetServerData()
      try {
        emptyCache()
      } catch {
        // The next sign-out tries again; other apps cannot read the folder.
      }
    },
  }
})

/** Whether an authenticator app guards the account. */
export const hasTwoFactor = (user: UserInfo | null | undefined): boolean => user?.googleState === 1

export const useSignedIn = (): boolean => useSession((session) => session.token !== null)

forgetWithSession(() => void phone?.forgetCookies().catch(() => undefined))
setAuthExpiredHandler(() => useSession.getState().expire())

/** Shows decisions that staff made while the app was in the background, such as a verification or a suspension. */
focusManager.subscribe((focused) => {
  const { ready, refreshUser } = useSession.getState()
  if (focused && ready) void refreshUser()
})
/**
 * After a start without network the user record is missing, and with it a possible suspension. After a log-out without
 * network the phone still gets the notifications of the account that was left.
 */
onlineManager.subscribe((reachable) => {
  const { ready, token, user, refreshUser } = useSession.getState()
  if (!reachable || !ready) return
  if (!token) leavePush()
  else if (!user) void refreshUser()
})

let refreshed = 0
setSuspendedRefusalHandler(() => {
  if (Date.now() - refreshed < SUSPENSION_REFRESH_MS) return
  refreshed = Date.now()
  void useSession.getState().refreshUser()
})
