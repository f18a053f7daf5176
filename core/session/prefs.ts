import { create } from 'zustand'
import { secureStore } from '#/core/platform/secureStore'

export interface PrefsState {
  ready: boolean
  /** The welcome pages are done. */
  onboarded: boolean
  /** The card that helps to set up the account was closed. */
  activationDismissed: boolean
  balanceHidden: boolean
  bootstrap: () => Promise<void>
  completeOnboarding: () => void
  dismissActivation: () => void
  toggleBalanceHidden: () => void
}

const flags = ['onboarded', 'activationDismissed', 'balanceHidden'] as const

/** Choices that belong to this phone, not to the account: signing out keeps them. */
export const usePrefs = create<PrefsState>()((set, get) => {
  function change(flag: (typeof flags)[number], value: boolean): void {
    set({ [flag]: value })
    secureStore.write(`norvanta.${flag}`, value ? '1' : '0').catch(() => undefined)
  }
  return {
    ready: false,
    onboarded: false,
    activationDismissed: false,
    balanceHidden: false,
    async bootstrap() {
      const read: Partial<PrefsState> = {}
      const readFlag = async (flag: (typeof flags)[number]) => {
        read[flag] = (await secureStore.read(`norvanta.${flag}`)) === '1'
      }
      // Settings that can't be read stay off.
      await Promise.allSettled(flags.map(readFlag))
      set({ ...read, ready: true })
    },
    completeOnboarding: () => change('onboarded', true),
    dismissActivation: () => change('activationDismissed', true),
    toggleBalanceHidden: () => change('balanceHidden', !get().balanceHidden),
  }
})
