import type { Exchange } from '../../exchange.ts'

/** The newest build of the app and where to get it, and whether the proof of reserves is on. */
export default function appRelease(exchange: Exchange): void {
  const release = { build: '1', reserves: true }

  // The update check comes without the app's headers, and without a body.
  exchange.post('/uc/api/home/app-version', { open: true, session: 'none' }, () => release.build)
  exchange.http.get('/download', (_request, reply) =>
    reply.type('text/html; charset=utf-8').send('<!doctype html><title>Norvanta</title><h1>Get the app</h1>'),
  )
  exchange.get('/uc/por/enabled', { session: 'none' }, () => release.reserves)

  /** { build: 7 } announces a build, { reserves: false } switches the proof off. */
  exchange.control('release', (changes) => Object.assign(release, changes))
}
