import * as Sentry from '@sentry/react-native'
import type { ComponentType } from 'react'

/** Where reports go. Without an address there are none, and the reporter, a tenth of the app's modules, never loads. */
const ADDRESS = process.env.EXPO_PUBLIC_CRASH_REPORTS ?? ''

/** The query of a URL says whom or what a request was about. */
const withoutQueries = <Data extends object>(data: Data): Data =>
  Object.fromEntries(
    Object.entries(data).map(([name, value]) => [
      name,
      typeof value === 'string' ? value.replace(/\?.*/, '') : value,
    ]),
  ) as Data

export function startCrashReporter(): void {
  if (ADDRESS === '') return
  Sentry.init({
    dsn: ADDRESS,
    environment: 'production',
    sendDefaultPii: false,
    // Only screens and requests: touches would tell the digits of a PIN, and the console what a library prints.
    beforeBreadcrumb: ({ data = {}, ...step }) =>
      ['navigation', 'http'].includes(step.type ?? '') ? { ...step, data: withoutQueries(data) } : null,
    tracesSampleRate: 0.1,
    beforeSendSpan: (span) => ({ ...span, data: withoutQueries(span.data) }),
    // Without this, every request would carry an id that stands for this run of the app.
    tracePropagationTargets: [],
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
