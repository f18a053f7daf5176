import * as Sentry from '@sentry/react-native'
import type { ComponentType } from 'react'

/** Switched off: without an address it sends nothing. */
export function startCrashReporter(): void {
  Sentry.init({
    dsn: '',
    enabled: false,
    environment: 'production',
    sendDefaultPii: false,
    tracesSampleRate: 0.1,
    enableNativeCrashHandling: true,
  })
}

export const watchCrashes = <Props extends object>(root: ComponentType<Props>): ComponentType<Props> =>
  Sentry.wrap(root as ComponentType<Record<string, unknown>>) as ComponentType<Props>
