import earn from '#/assets/images/welcome-earn.png'
import launch from '#/assets/images/welcome-launch.png'
import markets from '#/assets/images/welcome-markets.png'
import security from '#/assets/images/welcome-security.png'

/** Names on the chips stay as they are in every language. */
export const welcomePages = [
  {
    key: 'markets',
    picture: markets,
    eyebrow: 'ONE ACCOUNT',
    title: 'Trade the\nworld’s markets',
    body: 'Crypto, futures, forex, options and stocks — 500+ markets in a single calibrated terminal.',
    chips: ['Crypto', 'Futures', 'Forex', 'Stocks'],
  },
  {
    key: 'security',
    picture: security,
    eyebrow: 'CUSTODY',
    title: 'Your assets,\nfortified',
    body: 'Bank-grade cold storage, withdrawal allowlists and on-device biometrics. No single point of failure.',
    chips: ['MPC Custody', 'Biometrics', 'Withdrawal Allowlist'],
  },
  {
    key: 'earn',
    picture: earn,
    eyebrow: 'GROW',
    title: 'Put your\ncrypto to work',
    body: 'Earn on idle assets, copy verified top traders, and trade peer-to-peer with escrow protection.',
    chips: ['Copy Trading', 'Staking APY', 'Escrow P2P'],
  },
  {
    key: 'launch',
    picture: launch,
    eyebrow: 'READY',
    title: 'Start in\nminutes',
    body: 'Create your account, verify once, and fund instantly. Everything you need, in your pocket.',
    chips: ['Fast KYC', 'Instant Fund', '24/7 Mobile'],
  },
] as const

export type WelcomePage = (typeof welcomePages)[number]
