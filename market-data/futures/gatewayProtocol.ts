/*
 * Holds the naming rules of the gateway: which channels are valid, which switch group each belongs
 * to, which channel a frame is for, and the address to connect to.
 */
import { MARK_PRICES_CHANNEL } from './frameOrder'

export const WS_READY_CONNECTING = 0
export const WS_READY_OPEN = 1
export const WS_READY_CLOSING = 2
export const WS_READY_CLOSED = 3

const CHANNEL = /^(?:markPrices|(?:fdepth|fticker|ftrades)\.[A-Z0-9]+)$/

export const isFuturesGatewayChannel = (channel: unknown): channel is string =>
  typeof channel === 'string' && CHANNEL.test(channel)

export const channelSwitchGroup = (channel: string, group = 'futures') =>
  channel === MARK_PRICES_CHANNEL ? 'marks' : group

/** Frames name their channel, or the kind and the contract it is made of. */
export function frameToGatewayChannel(frame: { ch?: unknown; type?: unknown; symbol?: unknown }): string {
  if (typeof frame.ch === 'string' && frame.ch) return frame.ch
  if (frame.type === MARK_PRICES_CHANNEL) return MARK_PRICES_CHANNEL
  const { type, symbol } = frame
  // Type "fdepth" with symbol "BTCUSDT" gives "fdepth.BTCUSDT". The result isn't checked here, so
  // callers test it with `isFuturesGatewayChannel`.
  return typeof type === 'string' && typeof symbol === 'string' && symbol ? `${type}.${symbol}` : ''
}

export function streamUrl(wsUrl: string): string {
  const url = wsUrl.trim().replace(/\/+$/, '')
  // An empty address stays empty, which keeps `connect` from trying.
  return !url || url.endsWith('/stream') ? url : `${url}/stream`
}
