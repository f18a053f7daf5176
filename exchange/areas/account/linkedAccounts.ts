import type { Exchange } from '../../exchange.ts'

/** Other ways in, and the bot that writes to people. */
export default function linkedAccounts(exchange: Exchange): void {
  exchange.get('/uc/telegram/link-status', { session: 'needed' }, () => ({ linked: false }))
  exchange.get('/uc/social/linked-accounts', { session: 'needed' }, () => ({
    google: { linked: true, email: 'demo@norvanta.example' },
    apple: { linked: false },
    metamask: { linked: false },
    telegram: { linked: false },
  }))
}
