import { create } from 'zustand'
import { haptics } from '#/core/platform/haptics'

export type ToastKind = 'success' | 'error' | 'info'
export interface Toast {
  id: number
  kind: ToastKind
  message: string
  /** How long it stays, when not for the usual time. */
  milliseconds?: number | undefined
}

interface ToastState {
  current: Toast | undefined
  /** The current one has been there long enough to give way. */
  isRead: boolean
  waiting: Toast[]
  push: (kind: ToastKind, message: string, milliseconds?: number) => void
  markRead: () => void
  clear: () => void
}

let lastId = 0

/**
 * The app's one slot for a short notice. An outcome gives way to the next notice only when people could read it: two
 * orders may be answered in the same second, and both count.
 */
export const useToast = create<ToastState>((set, get) => {
  const showNext = () => {
    const [current, ...waiting] = get().waiting
    set({ current, waiting, isRead: false })
  }
  return {
    current: undefined,
    isRead: false,
    waiting: [],
    push(kind, message, milliseconds) {
      const { current, isRead, waiting } = get()
      const isSame = (waiting.at(-1) ?? current)?.message === message
      const toast = { id: ++lastId, kind, message, milliseconds }
      if (!current || isRead || current.kind === 'info' || (isSame && waiting.length === 0))
        set({ current: toast, isRead: false })
      else if (!isSame) set({ waiting: [...waiting, toast] })
    },
    markRead: () => (get().waiting.length > 0 ? showNext() : set({ isRead: true })),
    clear: showNext,
  }
})

function pulse(kind: keyof typeof haptics): void {
  // Not awaited: a phone without a vibration motor still shows its notices.
  haptics[kind]().catch(() => {})
}

const notice =
  (kind: ToastKind, touch: keyof typeof haptics) =>
  (message: string, milliseconds?: number): void => {
    pulse(touch)
    useToast.getState().push(kind, message, milliseconds)
  }
export const notifySuccess = notice('success', 'success')
export const notifyError = notice('error', 'error')
export const notifyInfo = notice('info', 'selection')

/** Only a light vibration, without a notice. */
export function tapFeedback(): void {
  pulse('selection')
}
