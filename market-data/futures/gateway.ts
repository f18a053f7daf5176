/*
 * Keeps one WebSocket for all channel handlers and decides when it opens, closes and comes back. A
 * subscription leads to `connect`, which asks the stream switch before it opens a socket; messages
 * then pass through `receive` and `deliver` to the handlers. `subscribers` holds what is wanted
 * and `sentChannels` what the present socket was asked for, and the two are brought into line
 * whenever the socket opens or the switch is asked again. After a loss the reconnect timer calls
 * `connect`, after a refusal the switch timer does. Callbacks of a socket that is no longer
 * `this.socket` are ignored.
 */
import { isRecord, parseJson } from '#/core/answers/readAnswer'
import { quietly } from '#/market-data/quietly'
import { noteSocketEnd, pollsInsteadFor } from '#/market-data/slowLine'
import { createFrameOrderTracker, type FrameOrderTracker } from './frameOrder'
import {
  channelSwitchGroup,
  frameToGatewayChannel,
  isFuturesGatewayChannel,
  streamUrl,
  WS_READY_CLOSED,
  WS_READY_CONNECTING,
  WS_READY_OPEN,
} from './gatewayProtocol'
import { waitAfterLoss, waitAsAsked } from './reconnectWait'
import type { StreamSwitchClient } from './streamSwitch'
import { platformTimers, Timer, type Timers } from './timers'

export const STREAM_PING_INTERVAL_MS = 25_000
/** On return to the app, a socket that has been silent this long is not trusted any more. */
export const STREAM_FOREGROUND_SILENCE_MS = 10_000
/** A connection ends the back-off once it has lasted this long and delivered data. */
export const STREAM_PROVEN_OPEN_MS = 10_000
/**
 * Serves twice: as the interval of the check while connected, and as the wait before asking again
 * after a refusal.
 */
export const STREAM_SWITCH_RECHECK_MS = 60_000
/** Leaving a screen for the next one must not cost a new connection. */
export const STREAM_STOP_GRACE_MS = 2_000

/**
 * `arrivedAt` is the manager's own clock, and all handlers of one frame get the same value.
 */
export type FrameHandler = (frame: object, arrivedAt: number) => void

type GatewaySocket = Pick<
  WebSocket,
  'readyState' | 'send' | 'close' | 'onopen' | 'onmessage' | 'onclose' | 'onerror'
>

export interface StreamGatewayOptions extends Partial<Timers> {
  wsUrl: string
  switchClient: StreamSwitchClient
  group?: string
  clock?: () => number
  /** From 0 to 1. */
  random?: () => number
  pingIntervalMs?: number
  switchRecheckMs?: number
  foregroundSilenceMs?: number
  provenOpenMs?: number
  stopGraceMs?: number
  frameOrder?: FrameOrderTracker
  createWebSocket?: (url: string) => GatewaySocket
}

/**
 * The app's one connection to the futures gateway. It is open only while somebody listens and the stream switch
 * allows it, and finds its way back after every interruption.
 */
export class StreamGatewayManager {
  connected = false
  /**
   * Losses since the last proven connection; `waitAfterLoss` gets this number.
   */
  reconnectAttempt = 0
  /**
   * Set by `disconnect` and cleared by `connect`. While it is set, a `connect` that was waiting
   * opens nothing and `closed` plans no reconnection.
   */
  intentionalClose = false
  readonly subscribers = new Map<string, Set<FrameHandler>>()
  /**
   * Belongs to the present socket and is emptied with it, because a new socket knows of no
   * subscriptions.
   */
  readonly sentChannels = new Set<string>()

  private readonly url: string
  private readonly group: string
  private readonly switchClient: StreamSwitchClient
  private readonly frameOrder: FrameOrderTracker
  private readonly clock: () => number
  private readonly options: Required<
    Omit<StreamGatewayOptions, 'wsUrl' | 'switchClient' | 'group' | 'clock' | 'frameOrder'>
  >
  private readonly switchListeners = new Set<() => void>()

  private socket: GatewaySocket | undefined
  private readonly reconnectTimer: Timer
  private readonly stopTimer: Timer
  private readonly switchTimer: Timer
  private readonly pingTimer: Timer
  private readonly recheckTimer: Timer
  /**
   * Holds back a second `connect` while the first waits for the switch, for example when a screen
   * subscribes to three channels in a row.
   */
  private connectInFlight = false
  private foregroundCheckInFlight = false
  /**
   * Raised by each attempt to connect and by `disconnect`, so that an attempt can tell after its
   * wait whether it is still the current one.
   */
  private connectEpoch = 0
  private lastFrameAt = 0
  private openedAt = 0
  private hasDelivered = false

  constructor({
    wsUrl,
    switchClient,
    group = 'futures',
    clock = Date.now,
    frameOrder,
    ...options
  }: StreamGatewayOptions) {
    this.url = streamUrl(wsUrl)
    this.group = group
    this.switchClient = switchClient
    this.clock = clock
    this.frameOrder = frameOrder ?? createFrameOrderTracker({ clock })
    this.options = {
      random: Math.random,
      ...platformTimers,
      pingIntervalMs: STREAM_PING_INTERVAL_MS,
      switchRecheckMs: STREAM_SWITCH_RECHECK_MS,
      foregroundSilenceMs: STREAM_FOREGROUND_SILENCE_MS,
      provenOpenMs: STREAM_PROVEN_OPEN_MS,
      stopGraceMs: STREAM_STOP_GRACE_MS,
      createWebSocket: (url) => new WebSocket(url),
      ...options,
    }
    const { setTimer, clearTimer, setIntervalTimer, clearIntervalTimer } = this.options
    this.reconnectTimer = new Timer(setTimer, clearTimer)
    this.stopTimer = new Timer(setTimer, clearTimer)
    this.switchTimer = new Timer(setTimer, clearTimer)
    this.pingTimer = new Timer(setIntervalTimer, clearIntervalTimer)
    this.recheckTimer = new Timer(setIntervalTimer, clearIntervalTimer)
  }

  isChannelSubscribedOnSocket(channel: string): boolean {
    return this.connected && this.sentChannels.has(channel) && this.isChannelGroupCachedYes(channel)
  }

  /** Calls `listener` when the stream switch has turned channels off, which is the time to start polling. */
  onSwitchChange(listener: () => void): () => void {
    this.switchListeners.add(listener)
    return () => void this.switchListeners.delete(listener)
  }

  notifySwitchChange(): void {
    for (const listener of this.switchListeners) quietly(listener)
  }

  /**
   * Just the first handler of a channel causes a message to the server. While the socket is still
   * connecting nothing is sent, because `onopen` subscribes to everything in `subscribers`.
   */
  subscribe(channel: string, handler: FrameHandler): () => void {
    if (!isFuturesGatewayChannel(channel))
      throw new Error(`Invalid futures stream-gateway channel: ${String(channel)}`)
    const known = this.subscribers.get(channel)
    const handlers = known ?? new Set<FrameHandler>()
    handlers.add(handler)
    this.subscribers.set(channel, handlers)
    this.clearStopTimer()
    if (!this.socket || this.socket.readyState === WS_READY_CLOSED) {
      // A reconnection that is already planned keeps its wait; otherwise every new screen would
      // cut the back-off short.
      if (!this.reconnectTimer.isRunning) void this.connect()
    } else if (!known && this.socket.readyState === WS_READY_OPEN && this.isChannelGroupCachedYes(channel)) {
      this.sentChannels.add(channel)
      this.send('subscribe', [channel])
    }
    return () => this.unsubscribe(channel, handler)
  }

  private unsubscribe(channel: string, handler: FrameHandler): void {
    const handlers = this.subscribers.get(channel)
    // `delete` is false when the handler is already gone, so a second call of the returned
    // function stops here.
    if (!handlers?.delete(handler) || handlers.size > 0) return
    this.subscribers.delete(channel)
    // Without this, a later subscription would have its first frames measured against numbers from
    // before the pause.
    this.frameOrder.reset(channel)
    if (this.sentChannels.delete(channel)) this.send('unsubscribe', [channel])
    if (this.subscribers.size > 0 || this.stopTimer.isRunning) return
    this.stopTimer.once(() => {
      if (this.subscribers.size === 0) this.disconnect()
    }, this.options.stopGraceMs)
  }

  async connect(force = false): Promise<void> {
    const state = this.socket?.readyState
    if (!this.url || this.subscribers.size === 0 || this.connectInFlight) return
    if (state === WS_READY_OPEN || state === WS_READY_CONNECTING) return
    // While this time is above zero no socket is opened, and the reconnect timer tries again once
    // it has passed.
    const rest = pollsInsteadFor(this.clock())
    if (rest > 0) return this.scheduleReconnectAfterDelay(rest)
    this.intentionalClose = false
    this.connectInFlight = true
    const epoch = ++this.connectEpoch
    try {
      const allowed = await this.refreshAndCheckAnyGroupEnabled(force)
      // The world may have changed during the wait. Say this attempt has epoch 4 and `disconnect`
      // raises it to 5: 4 is not 5, so no socket opens, and `finally` leaves `connectInFlight`
      // alone, since it may belong to a newer attempt.
      if (epoch !== this.connectEpoch || this.intentionalClose || this.subscribers.size === 0) return
      if (allowed) this.openSocket()
      else this.askSwitchAgainLater()
    } finally {
      if (epoch === this.connectEpoch) this.connectInFlight = false
    }
  }

  private openSocket(): void {
    this.switchTimer.clear()
    const socket = this.options.createWebSocket(this.url)
    this.socket = socket
    this.openedAt = 0
    this.hasDelivered = false
    this.sentChannels.clear()
    socket.onopen = () => {
      // Android doesn't close a socket that is still connecting.
      if (socket !== this.socket) return socket.close()
      this.connected = true
      // Silence is counted from the opening, so a fresh socket without frames doesn't look silent
      // at once.
      this.openedAt = this.lastFrameAt = this.clock()
      this.sendSubscriptions()
      this.startIntervals(socket)
    }
    socket.onmessage = ({ data }) => {
      if (socket === this.socket) this.receive(data)
    }
    socket.onclose = ({ reason }) => {
      if (socket === this.socket) this.closed(reason)
    }
    // A socket closed while it connects still reports an error; without a listener, Node's `ws` package throws it.
    socket.onerror = () => {}
  }

  private receive(text: unknown): void {
    // Messages dropped here don't touch `lastFrameAt`, so they are no sign of life.
    if (this.foregroundCheckInFlight || !this.hasAnyActiveGroupCachedYes()) return
    const frame = parseJson(text as string)
    if (frame === undefined) return
    const now = (this.lastFrameAt = this.clock())
    if (!isRecord(frame)) return
    // The control messages end here, but they have already renewed `lastFrameAt`: a quiet market
    // with answered pings is not a silent socket.
    switch (frame.type) {
      case 'pong':
      case 'hb':
      case 'connected':
      case 'subscribed':
        return
      case 'reconnect':
        return this.reconnectAsAsked(frame.delayMs)
      default:
        this.deliver(frame, now)
    }
  }

  private deliver(frame: object, now: number): void {
    const channel = frameToGatewayChannel(frame)
    if (!isFuturesGatewayChannel(channel) || !this.isChannelGroupCachedYes(channel)) return
    // Must come before `hasDelivered`: a repeated or late frame doesn't prove the connection.
    if (!this.frameOrder.accept(channel, frame, now)) return
    this.hasDelivered = true
    this.forgetAttemptsOnceProven(now)
    for (const handler of this.subscribers.get(channel) ?? []) quietly(() => handler(frame, now))
  }

  private reconnectAsAsked(delayMs: unknown): void {
    // The socket is let go first, so its `onclose` never reaches `closed` and can't plan a second
    // reconnection with a back-off.
    this.closeSocketOnly()
    this.reconnectAttempt = 0
    this.scheduleReconnectAfterDelay(waitAsAsked(delayMs, this.options.random()))
  }

  private closed(reason: string): void {
    const now = this.clock()
    noteSocketEnd(reason, now - this.lastFrameAt, now)
    // Has to run before the wait is worked out. After a proven connection the count restarts, so
    // `waitAfterLoss` gets 0, then 1 at the next loss if that connection proved nothing.
    this.forgetAttemptsOnceProven(now)
    this.connected = false
    this.socket = undefined
    this.sentChannels.clear()
    this.clearIntervals()
    if (this.intentionalClose || this.subscribers.size === 0) return
    this.scheduleReconnectAfterDelay(waitAfterLoss(this.reconnectAttempt++, this.options.random()))
  }

  private forgetAttemptsOnceProven(now: number): void {
    // With `openedAt` 1,000 and the default of 10,000, a frame at 10,999 changes nothing and one
    // at 11,000 ends the back-off.
    if (this.hasDelivered && this.openedAt > 0 && now - this.openedAt >= this.options.provenOpenMs)
      this.reconnectAttempt = 0
  }

  /** For the return to the app: asks the switch anew, and replaces a socket that has been silent too long. */
  async onForeground(): Promise<void> {
    this.switchClient.invalidate()
    if (this.subscribers.size === 0) return
    const silence = this.clock() - this.lastFrameAt
    // A silence below zero means that the clock was set back, and 0 in `lastFrameAt` that no
    // socket has opened yet; both count as silent.
    const isSilent = this.lastFrameAt === 0 || silence < 0 || silence >= this.options.foregroundSilenceMs
    // Until the switch has answered, `receive` drops what comes in. `finally` lifts this even when
    // the request fails.
    this.foregroundCheckInFlight = true
    try {
      const allowed = await this.refreshAndCheckAnyGroupEnabled(true)
      const isOpen = this.socket !== undefined && this.socket.readyState !== WS_READY_CLOSED
      if (allowed && isOpen && !isSilent) return this.syncChannelSubscriptionsWithSwitch()
      this.clearReconnectTimer()
      this.closeSocketOnly()
      if (!allowed) return this.askSwitchAgainLater()
      this.reconnectAttempt = 0
      await this.connect()
    } finally {
      this.foregroundCheckInFlight = false
    }
  }

  /** For when nobody needs the connection any more. */
  disconnect(): void {
    this.intentionalClose = true
    // A `connect` that still waits for the switch gives up, and must not keep the next one from connecting.
    this.connectEpoch++
    this.connectInFlight = false
    this.clearStopTimer()
    this.clearReconnectTimer()
    this.switchTimer.clear()
    this.closeSocketOnly()
    this.reconnectAttempt = 0
  }

  activeSubscriberGroups(): string[] {
    const groups = new Set(
      [...this.subscribers.keys()].map((channel) => channelSwitchGroup(channel, this.group)),
    )
    // Never empty, so `refreshAndCheckAnyGroupEnabled` can take the first element.
    return groups.size > 0 ? [...groups] : [this.group]
  }

  isChannelGroupCachedYes(channel: string): boolean {
    return this.switchClient.isCachedYesValid(channelSwitchGroup(channel, this.group))
  }

  hasAnyActiveGroupCachedYes(): boolean {
    // Runs for every message, so it doesn't build the list of groups.
    for (const channel of this.subscribers.keys()) if (this.isChannelGroupCachedYes(channel)) return true
    return this.subscribers.size === 0 && this.switchClient.isCachedYesValid(this.group)
  }

  /** One request answers for all groups. */
  async refreshAndCheckAnyGroupEnabled(force = false): Promise<boolean> {
    const isFirstEnabled = await this.switchClient.isEnabled(this.activeSubscriberGroups()[0], force)
    // The answer for the first group is not enough: if it is off and the marks are on, the
    // connection is still wanted.
    return this.hasAnyActiveGroupCachedYes() || isFirstEnabled
  }

  closeSocketOnly(): void {
    this.clearIntervals()
    this.sentChannels.clear()
    const { socket } = this
    // Cleared before `close`, so that the socket's later `onclose` is ignored. Whoever calls this
    // must plan the next connection, if there is to be one.
    this.socket = undefined
    this.connected = false
    quietly(() => socket?.close())
  }

  sendSubscriptions(): void {
    if (this.socket?.readyState !== WS_READY_OPEN) return
    this.sentChannels.clear()
    for (const channel of this.subscribers.keys())
      if (this.isChannelGroupCachedYes(channel)) this.sentChannels.add(channel)
    this.send('subscribe', [...this.sentChannels])
  }

  syncChannelSubscriptionsWithSwitch(): void {
    if (this.socket?.readyState !== WS_READY_OPEN) return
    const on: string[] = []
    const off: string[] = []
    for (const channel of this.subscribers.keys()) {
      const allowed = this.isChannelGroupCachedYes(channel)
      // Equal means that the server already has it right: allowed and sent, or neither.
      if (allowed === this.sentChannels.has(channel)) continue
      if (allowed) {
        this.sentChannels.add(channel)
        on.push(channel)
      } else {
        this.sentChannels.delete(channel)
        // The channel may come back much later, and its numbering then starts afresh.
        this.frameOrder.reset(channel)
        off.push(channel)
      }
    }
    if (off.length > 0) {
      this.send('unsubscribe', off)
      this.notifySwitchChange()
    }
    this.send('subscribe', on)
  }

  startIntervals(socket: GatewaySocket): void {
    this.clearIntervals()
    this.pingTimer.repeat(() => {
      if (socket === this.socket) this.send('ping')
    }, this.options.pingIntervalMs)
    this.recheckTimer.repeat(() => void this.recheckSwitchWhileConnected(), this.options.switchRecheckMs)
  }

  async recheckSwitchWhileConnected(): Promise<void> {
    if (!this.socket && !this.connected) return
    if (await this.refreshAndCheckAnyGroupEnabled(true)) return this.syncChannelSubscriptionsWithSwitch()
    this.clearReconnectTimer()
    // The socket goes before the listeners are told, so that `isChannelSubscribedOnSocket` already
    // answers false when they ask.
    this.closeSocketOnly()
    this.notifySwitchChange()
    this.askSwitchAgainLater()
  }

  scheduleReconnectAfterDelay(milliseconds: number): void {
    // `connect` goes through all its checks again, so a timer that fires after the last handler
    // has left opens nothing.
    this.reconnectTimer.once(() => void this.connect(), milliseconds)
  }

  /** For when the switch said no or could not be read, as in a tunnel: without this, the app would go on polling. */
  private askSwitchAgainLater(): void {
    this.switchTimer.clear()
    if (this.subscribers.size > 0)
      this.switchTimer.once(() => void this.connect(), this.options.switchRecheckMs)
  }

  clearStopTimer(): void {
    this.stopTimer.clear()
  }

  clearReconnectTimer(): void {
    this.reconnectTimer.clear()
  }

  clearIntervals(): void {
    this.pingTimer.clear()
    this.recheckTimer.clear()
  }

  private send(type: 'subscribe' | 'unsubscribe' | 'ping', channels?: string[]): void {
    // Drops the message without a word when the list is empty or the socket isn't open. A
    // subscription dropped this way is made up for by `sendSubscriptions` in `onopen`.
    if (channels?.length === 0 || this.socket?.readyState !== WS_READY_OPEN) return
    this.socket.send(JSON.stringify({ type, ...(channels && { channels }) }))
  }
}
