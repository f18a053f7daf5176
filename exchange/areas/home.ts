import type { Exchange } from '../exchange.ts'

/** The newest build of the app, and what the server has switched on. */
export default function home(exchange: Exchange): void {
  const settings: Record<string, unknown> = { build: '1', reserves: true, priceAlerts: true }

  // The update check comes without the app's headers, and without a body.
  exchange.post('/uc/api/home/app-version', { open: true, session: 'none' }, () => settings.build)
  exchange.http.get('/download', (_request, reply) =>
    reply.type('text/html; charset=utf-8').send('<!doctype html><title>Norvanta</title><h1>Get the app</h1>'),
  )
  exchange.get('/uc/por/enabled', { session: 'none' }, () => settings.reserves)
  exchange.get('/uc/price-alert/enabled', { session: 'optional' }, () => settings.priceAlerts)

  /** { build: 7 } announces a build; { reserves: false } and { priceAlerts: false } switch those off. */
  exchange.control('settings', (changes) => Object.assign(settings, changes))
}
