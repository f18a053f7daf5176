/*
 * Lists the introduction's pages in the order they are swiped through.
 */
import earn from '#/assets/images/welcome-earn.png'
import launch from '#/assets/images/welcome-launch.png'
import markets from '#/assets/images/welcome-markets.png'
import security from '#/assets/images/welcome-security.png'

/** The chips are in English in every language. */
export const welcomePages = [
  { key: 'markets', picture: markets, chips: ['Crypto', 'Futures', 'Forex', 'Stocks'] },
  { key: 'security', picture: security, chips: ['MPC Custody', 'Biometrics', 'Withdrawal Allowlist'] },
  { key: 'earn', picture: earn, chips: ['Copy Trading', 'Staking APY', 'Escrow P2P'] },
  { key: 'launch', picture: launch, chips: ['Fast KYC', 'Instant Fund', '24/7 Mobile'] },
] as const

/**
 * Derived from the list, so each `key` keeps its literal type. The view builds its text names from
 * it, as in `onboarding.earn.title`, so a new key needs an eyebrow, a title and a body.
 */
export type WelcomePage = (typeof welcomePages)[number]
