const { protocol, host, port } = window.location

/**
 * In the browser the app talks to the exchange that served it. The public candle service, and the page where identities
 * are checked, are another origin: here the same machine under its IP address instead of its name.
 */
export const buildSettings = {
  apiBase: `${protocol}//${host}`,
  wsUrl: `${protocol === 'https:' ? 'wss' : 'ws'}://${host}`,
  klinesApiBase: `${protocol}//127.0.0.1:${port}`,
  kycDomains: '127.0.0.1',
}
