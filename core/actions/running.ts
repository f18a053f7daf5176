import { create } from 'zustand'
import { getToken } from '#/core/api/token'

/** The actions that run now, each with its input. Kept per session, so that the next user has nothing to wait for. */
const useRunning = create<{ inputs: ReadonlyMap<string, unknown> }>(() => ({ inputs: new Map() }))

/** Names an action together with the session that it belongs to. */
export const keyOf = (name: string): string => `${getToken()} ${name}`

export const isRunning = (key: string): boolean => useRunning.getState().inputs.has(key)
export const runningInput = (key: string): unknown => useRunning.getState().inputs.get(key)

export const begin = (key: string, input: unknown): void =>
  useRunning.setState(({ inputs }) => ({ inputs: new Map(inputs).set(key, input) }))
export const end = (key: string): void =>
  useRunning.setState(({ inputs }) => ({ inputs: new Map([...inputs].filter(([other]) => other !== key)) }))

/** Whether an action of this name is on its way, wherever it was begun. */
export const useIsRunning = (name: string): boolean => useRunning(({ inputs }) => inputs.has(keyOf(name)))
