import type { People, Person } from './people.ts'

export interface Peer {
  send(text: string): void
  close(): void
}
/** Takes a new connection and returns what to do with its messages and its end. */
export type SocketDesk = (peer: Peer) => { receive(text: string): void; closed(): void }

/** The general socket: one connection a client, named channels, and the person who has signed in on it. */
export interface Hub {
  desk: SocketDesk
  /** Sends to everyone on the channel, or only to one person's connections. */
  publish(channel: string, message: Record<string, unknown>, person?: Person): void
  /** Called for every channel a client asks for, again when it asks again: the place to send a first snapshot. */
  onSubscribe(listener: (channel: string, send: (message: Record<string, unknown>) => void) => void): void
  hasSubscribers(channel: string): boolean
  /** Every channel somebody listens to now. */
  channels(): string[]
  /** Closes all connections, as a failing network would. */
  cut(): void
}

export function openHub(people: People): Hub {
  const clients = new Set<{ peer: Peer; token: string; channels: Set<string> }>()
  const listeners: Parameters<Hub['onSubscribe']>[0][] = []
  return {
    desk(peer) {
      const client = { peer, token: '', channels: new Set<string>() }
      clients.add(client)
      return {
        receive(text) {
          const message = JSON.parse(text) as { type: string; token?: string; channels?: string[] }
          if (message.type === 'auth') client.token = message.token ?? ''
          else if (message.type === 'ping') peer.send('{"type":"pong"}')
          else if (message.type === 'unsubscribe')
            message.channels?.forEach((channel) => client.channels.delete(channel))
          else if (message.type === 'subscribe')
            for (const channel of message.channels ?? []) {
              client.channels.add(channel)
              for (const listener of listeners)
                listener(channel, (answer) => peer.send(JSON.stringify(answer)))
            }
          else peer.close()
        },
        closed: () => void clients.delete(client),
      }
    },
    publish(channel, message, person) {
      const text = JSON.stringify(message)
      for (const client of clients)
        if (client.channels.has(channel) && (!person || people.bySession(client.token) === person))
          client.peer.send(text)
    },
    onSubscribe: (listener) => void listeners.push(listener),
    hasSubscribers: (channel) => [...clients].some((client) => client.channels.has(channel)),
    channels: () => [...new Set([...clients].flatMap((client) => [...client.channels]))],
    cut: () => clients.forEach((client) => client.peer.close()),
  }
}
