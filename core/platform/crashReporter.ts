import * as Sentry from '@sentry/react-native'
import type { ComponentType } from 'react'

/** Where reports go. Without an address there are none, and the reporter, a tenth of the app's modules, never loads. */
const ADDRESS = process.env.EXPO_PUBLIC_CRASH_REPORTS ?? ''

export function startCrashReporter(): void {
  if (ADDRESS === '') return
  Sentry.init({
    dsn: ADDRESS,
    environment: 'production',
    sendDefaultPii: false,
    tracesSampleRate: 0.1,
    enableNativeCrashHandling: true,
  })
}

/** For an error that was caught, which the reporter doesn't see by itself. */
export function reportCrash(error: unknown): void {
  if (ADDRESS !== '') Sentry.captureException(error)
}

export const watchCrashes = <Props extends object>(root: ComponentType<Props>): ComponentType<Props> =>
  ADDRESS === ''
    ? root
    : (Sentry.wrap(root as ComponentType<Record<string, unknown>>) as ComponentType<Props>)
