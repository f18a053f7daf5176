/*
 * Makes up a moving futures market and hands it out over HTTP and a socket. A timer renews the
 * mark prices and each contract asked for so far, then builds one frame per subscribed channel and
 * sends it to that channel's peers. HTTP calls read the same contract objects, so both ways show
 * the same market. Control calls change shared flags, counters and stored frames to imitate a
 * stream that is switched off, silent, stuck, out of order or cut.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import type { Peer } from '../../hub.ts'
import { stepDecimals } from '../../prices.ts'

interface Trade {
  id: number
  price: string
  qty: string
  time: number
  isBuyerMaker: boolean
}
interface Contract {
  symbol: string
  depth: { bids: [string, string][]; asks: [string, string][]; timestamp: number }
  ticker: Record<string, unknown>
  trades: Trade[]
}

/**
 * Checks only the shape of a name. Whether the contract exists is decided later, in contractOf.
 */
const CHANNEL = /^(?:markPrices|f(?:depth|ticker|trades)\.[A-Z0-9]+)$/
const HOUR = 3_600_000

/**
 * Futures market data: books, tickers, trades and mark prices, polled or streamed, and the switch between the two.
 * Coin-margined contracts end with USD, the others with USDT.
 */
export default function futuresStream(exchange: Exchange): void {
  const { prices } = exchange
  // Filled on first request; from then on the timer moves each of these contracts along.
  const contracts = new Map<string, Contract>()
  const clients = new Map<Peer, Set<string>>()
  /** The last few frames of each channel, for the control that sends them again. */
  const sent = new Map<string, { ts: number }[]>()
  // The last number given out per channel, shared by all peers.
  const sequences = new Map<string, number>()
  // Fixed when the area is set up, so it stays the same across reconnects. The padding gives it an
  // even width.
  const epoch = String(exchange.now()).padStart(16, '0')
  let streamSwitch: Record<string, unknown> = { enabled: true, groups: { futures: true, marks: true } }
  let isSilent = false
  let isStuck = false

  // Looks up a contract or creates it on first use. BTCUSDT and BTCUSD both lead to the price of
  // BTC, and a symbol whose coin has no price is refused before anything is stored.
  function contractOf(symbol: string): Contract {
    const found = contracts.get(symbol)
    if (found) return found
    if (!/^[A-Z0-9]+USDT?$/.test(symbol) || !prices.of(symbol.replace(/USDT?$/, '')))
      throw refuse(500, `no contract "${symbol}"`)
    // The cast hides that depth and ticker are still absent. The call to trade fills them, so it
    // has to come before the contract is stored or returned; trades must already be an array for
    // it.
    const contract = { symbol, trades: [] } as unknown as Contract
    trade(contract)
    contracts.set(symbol, contract)
    return contract
  }

  /** The contract's next moment: a few trades, and a new book around the price. */
  function trade(contract: Contract): void {
    const price = prices.of(contract.symbol.replace(/USDT?$/, ''))
    // Dearer coins get fewer decimals: a price of 2500 allows at most one, so the step is 0.1, and
    // 60000 allows none, so it is 1. stepDecimals can lower the number further.
    const digits = Math.min(stepDecimals(price), Math.max(0, 4 - Math.floor(Math.log10(price))))
    const step = 10 ** -digits
    const time = exchange.now()
    const level = (at: number): [string, string] => [
      (price + at * step).toFixed(digits),
      ((exchange.random() * 40_000) / price).toFixed(4),
    ]
    // Counting from 1 keeps both sides off the price itself: bids start one step below and asks
    // one step above, best level first.
    const rungs = Array.from({ length: 20 }, (_empty, index) => index + 1)
    contract.depth = {
      bids: rungs.map((rung) => level(-rung)),
      asks: rungs.map((rung) => level(rung)),
      timestamp: time,
    }
    // One draw decides the number of trades: 0.9 gives two (at 0.9 and 0.6), 0.5 gives one, 0.4 or
    // less none. They go in at the front with rising ids, so the list runs newest first.
    for (let more = exchange.random(); more > 0.4; more -= 0.3)
      contract.trades.unshift({
        id: (contract.trades[0]?.id ?? 7000) + 1,
        price: (price + (exchange.random() > 0.5 ? step : -step)).toFixed(digits),
        qty: (exchange.random() * 2).toFixed(3),
        time,
        isBuyerMaker: exchange.random() > 0.5,
      })
    // Cuts off the oldest beyond 40. The minimum matters, since setting a greater length would
    // stretch the array with holes.
    contract.trades.length = Math.min(contract.trades.length, 40)
    // Without a known opening price the current one stands in, which makes both change figures
    // zero.
    const { open = price } = prices.market(contract.symbol) ?? {}
    // The next funding time is rounded up to a multiple of eight hours in UTC, so 09:30 leads to
    // 16:00.
    contract.ticker = {
      symbol: contract.symbol,
      close: price.toFixed(digits),
      volume: '18234.5',
      turnover: (18234.5 * price).toFixed(2),
      change: (price - open).toFixed(digits),
      chg: price / open - 1,
      fundingRate: '0.0001',
      nextFundingTime: Math.ceil(time / (8 * HOUR)) * 8 * HOUR,
      openInterest: '9120.44',
      markPrice: (price * 1.0001).toFixed(digits),
      indexPrice: price.toFixed(digits),
    }
  }

  const readMarks = () =>
    Object.fromEntries(
      prices
        .coins()
        .filter((coin) => coin !== 'USDT')
        .flatMap((coin) => {
          const price = String(prices.of(coin) * 1.0001)
          return [
            [`${coin}USDT`, price],
            [`${coin}USD`, price],
          ]
        }),
    )

  // Read once at setup so that mark prices can be asked for before the timer first fires.
  let marks = readMarks()

  // Builds a fresh frame, and for contract channels each call uses up a sequence number. Mark
  // prices come as one frame for all contracts, without channel or sequence.
  function frameOf(channel: string) {
    const ts = exchange.now()
    if (channel === 'markPrices') return { type: 'markPrices', ts, age: 12, marks }
    const seq = (sequences.get(channel) ?? 0) + 1
    sequences.set(channel, seq)
    const [kind = '', symbol = ''] = channel.split('.')
    const contract = contractOf(symbol)
    const data = { fdepth: contract.depth, fticker: contract.ticker, ftrades: contract.trades }[kind]
    return { ch: channel, epoch, seq, ts, age: 12, data }
  }

  /** The channel's last frame again, older each time. */
  function oldNews(channel: string) {
    // The original ts is carried along from frame to frame, so age keeps growing from the moment
    // the frame was first made, while the sequence number goes on rising as if the news were
    // fresh.
    const last = sent.get(channel)?.at(-1) ?? frameOf(channel)
    const seq = (sequences.get(channel) ?? 0) + 1
    sequences.set(channel, seq)
    return { ...last, seq, age: exchange.now() - last.ts }
  }

  // With `only`, a single peer gets the frame, provided it has the channel. Silence is applied
  // here, so pongs and subscription answers, which are sent directly, still go out.
  function publish(channel: string, frame: object, only?: Peer): void {
    const text = JSON.stringify(frame)
    for (const [peer, channels] of clients)
      if (channels.has(channel) && (!only || only === peer) && !isSilent) peer.send(text)
  }

  const groupOf = (channel: string) => (channel === 'markPrices' ? 'marks' : 'futures')
  // Both the main switch and the channel's group must be exactly true; a missing group counts as
  // off.
  const isOn = (channel: string) =>
    streamSwitch.enabled === true &&
    (streamSwitch.groups as Record<string, unknown> | undefined)?.[groupOf(channel)] === true

  // Prices and contracts move first, so that the frames built afterwards show the new moment. The
  // set makes one frame per channel however many peers listen, so its number rises once per tick.
  exchange.every(500, () => {
    marks = readMarks()
    for (const contract of contracts.values()) trade(contract)
    for (const channel of new Set([...clients.values()].flatMap((channels) => [...channels]))) {
      // A group that is switched off isn't served, either: so a phone that still relies on it is found out.
      if (!isOn(channel)) continue
      const frame = isStuck ? oldNews(channel) : frameOf(channel)
      // Stored even while the stream is silent, and limited to the five latest.
      sent.set(channel, [...(sent.get(channel) ?? []), frame].slice(-5))
      publish(channel, frame)
    }
  })

  exchange.socket('/stream', (peer) => {
    const channels = new Set<string>()
    clients.set(peer, channels)
    peer.send('{"type":"connected"}')
    return {
      receive(text) {
        const { type, channels: named = [] } = JSON.parse(text) as { type: string; channels?: string[] }
        if (type === 'ping') return peer.send('{"type":"pong"}')
        // All names are checked before the first is acted on, so a message with one bad name
        // changes no subscription and closes the connection. An empty list does the same.
        const isKnown = type === 'subscribe' || type === 'unsubscribe'
        if (!isKnown || named.length === 0 || !named.every((channel) => CHANNEL.test(channel)))
          return peer.close()
        for (const channel of named) {
          if (type === 'unsubscribe') channels.delete(channel)
          else {
            channels.add(channel)
            // Spares a new subscriber the wait for the next tick. This frame goes out before the
            // "subscribed" answer below.
            if (isOn(channel)) publish(channel, frameOf(channel), peer)
          }
        }
        if (type === 'subscribe') peer.send(JSON.stringify({ type: 'subscribed', channels: named }))
      },
      closed: () => void clients.delete(peer),
    }
  })

  exchange.get('/stream-switch.json', { session: 'none', open: true, bare: true }, () => streamSwitch)
  const perContract = { session: 'none' as const, query: ['symbol'] }
  const asked = ({ query }: { query: Record<string, string> }) => contractOf(query.symbol ?? '')
  exchange.get('/market/data/futures/depth', perContract, (call) => asked(call).depth)
  exchange.get('/market/data/futures/ticker', perContract, (call) => asked(call).ticker)
  // Trades come as a text inside the envelope.
  exchange.get('/market/data/futures/trades', perContract, (call) => JSON.stringify(asked(call).trades))
  exchange.get('/tx/futures/mark-price', { session: 'none' }, () => marks)

  // Replaces the whole document rather than merging it: one without groups turns all channels off.
  exchange.control('stream-switch', (document) => void (streamSwitch = document))
  exchange.control('stream-silent', ({ silent = true }) => void (isSilent = silent === true))
  /** The stream has lost the market and does not know it. Polling still answers. */
  exchange.control('stream-stuck', ({ stuck = true }) => void (isStuck = stuck === true))
  /** Sends the last frames of every channel once more, newest first, each as old as it is by now. */
  exchange.control('stream-old-frames', () => {
    for (const [channel, frames] of sent)
      for (const frame of frames.toReversed()) publish(channel, { ...frame, age: exchange.now() - frame.ts })
  })
  // Leaves a gap in the numbering: after 7 the next frame carries 9. Channels without a number so
  // far are untouched.
  exchange.control('stream-skip', () => sequences.forEach((seq, channel) => sequences.set(channel, seq + 1)))
  exchange.control('stream-reconnect', ({ delayMs }) =>
    clients.forEach((_channels, peer) => peer.send(JSON.stringify({ type: 'reconnect', delayMs }))),
  )
  exchange.control('stream-cut', () => clients.forEach((_channels, peer) => peer.close()))
}
