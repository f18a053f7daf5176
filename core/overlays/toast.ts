import { create } from 'zustand'
import { haptics } from '#/core/platform/haptics'

export type ToastKind = 'success' | 'error' | 'info'
export interface Toast {
  id: number
  kind: ToastKind
  message: string
}

interface ToastState {
  current: Toast | undefined
  push: (kind: ToastKind, message: string) => void
  clear: () => void
}

let lastId = 0

/** The app's one slot for a short notice: a new one takes the place of the one showing. */
export const useToast = create<ToastState>((set) => ({
  current: undefined,
  push: (kind, message) => set({ current: { id: ++lastId, kind, message } }),
  clear: () => set({ current: undefined }),
}))

function pulse(kind: keyof typeof haptics): void {
  // Not awaited: a phone without a vibration motor still shows its notices.
  haptics[kind]().catch(() => {})
}

export function notifySuccess(message: string): void {
  pulse('success')
  useToast.getState().push('success', message)
}

export function notifyError(message: string): void {
  pulse('error')
  useToast.getState().push('error', message)
}

export function notifyInfo(message: string): void {
  pulse('selection')
  useToast.getState().push('info', message)
}

/** Only the light vibration. */
export function tapFeedback(): void {
  pulse('selection')
}
