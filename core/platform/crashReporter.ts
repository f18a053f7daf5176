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

/** Of an error that was caught, so that the reporter doesn't see it by itself. */
export const reportCrash = (error: unknown): void => void Sentry.captureException(error)

export const watchCrashes = <Props extends object>(root: ComponentType<Props>): ComponentType<Props> =>
  Sentry.wrap(root as ComponentType<Record<string, unknown>>) as ComponentType<Props>
