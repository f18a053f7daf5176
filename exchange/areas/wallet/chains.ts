/** The coins that can come in, and what people call them. */
export const names: Record<string, string> = {
  BTC: 'Bitcoin',
  ETH: 'Ethereum',
  USDT: 'Tether',
  USDC: 'USD Coin',
  XRP: 'XRP',
  SOL: 'Solana',
}

/**
 * One network with its deposit side (`coins`, `address`, `memo`) and its withdrawal side (`out`).
 * The two sides are separate lists, so a coin added to one has to be added to the other as well if
 * it should move both ways.
 */
interface Chain {
  /**
   * Compared as text with the `networkId` of a request, so it has to stay unique.
   */
  id: number
  name: string
  displayName?: string
  standard: string
  /**
   * Shown in the network list, and left out of it when absent. What a deposit really waits for is
   * its own `required` count.
   */
  confirmations?: number
  /**
   * Decides which networks are offered for a deposit of a coin.
   */
  coins: string[]
  address: string
  /** A regular expression for its addresses. */
  pattern?: string
  /** Coins that can be withdrawn on it: the fee, the smallest and the largest sum. */
  out: Record<string, [fee: string, least: string, most?: string]>
  /**
   * When present, the address is told together with it and the network is listed with
   * `memoSupported: 1`.
   */
  memo?: string
  /** Why the exchange gives no deposit address at the moment. */
  paused?: string
  /**
   * The network stays listed with this flag, but asking for its address is refused.
   */
  suspended?: 1
  /**
   * Adds `is_testnet` to the listing and changes nothing else there.
   */
  test?: 1
}
/**
 * The order carries meaning: the first network with a coin is its default for deposits, sets its
 * fee in the withdrawal fee list and names the network of its seeded history. For USDT that is
 * Ethereum, ahead of Tron. Recovery of a lost deposit finds networks by `name`, so renaming Tron
 * or Ethereum has to be matched there.
 */
export const chains: Chain[] = [
  {
    id: 1,
    name: 'Bitcoin',
    standard: 'native',
    confirmations: 2,
    coins: ['BTC'],
    address: 'bc1q9h6yzs0ldm5r8ex2n4w7u3kgtj0vp6cf5a8h2d',
    pattern: '^(bc1[a-z0-9]{25,62}|[13][1-9A-HJ-NP-Za-km-z]{25,34})$',
    out: { BTC: ['0.0002', '0.001', '20'] },
  },
  {
    id: 2,
    name: 'Ethereum',
    displayName: 'Ethereum (Mainnet)',
    standard: 'ERC20',
    confirmations: 12,
    coins: ['ETH', 'USDT', 'USDC'],
    address: '0x8F2b5c1D9aE4f03176bC2d8A5e7940B1c6D3fA28',
    pattern: '^0x[0-9a-fA-F]{40}$',
    out: { ETH: ['0.0012', '0.01'], USDT: ['4.5', '20', '500000'], USDC: ['4.5', '20'] },
  },
  {
    id: 3,
    name: 'Tron',
    displayName: 'Tron (TRC20)',
    standard: 'TRC20',
    confirmations: 20,
    coins: ['USDT'],
    address: 'TQ5nB8xLwY3pVk7Rm2Jd9sFhGc4uEaZt6W',
    pattern: '^T[1-9A-HJ-NP-Za-km-z]{33}$',
    out: { USDT: ['1', '10', '100000'] },
  },
  {
    id: 4,
    name: 'BNB Smart Chain',
    standard: 'BEP20',
    coins: ['USDT', 'USDC'],
    address: '0x8F2b5c1D9aE4f03176bC2d8A5e7940B1c6D3fA28',
    pattern: '^0x[0-9a-fA-F]{40}$',
    out: { USDT: ['0.3', '10'], USDC: ['0.3', '10'] },
    paused: 'Deposits on BNB Smart Chain are paused for a network upgrade until 18:00 UTC.',
  },
  {
    id: 5,
    name: 'Polygon',
    standard: 'Polygon',
    confirmations: 128,
    coins: ['USDT', 'USDC'],
    address: '0x8F2b5c1D9aE4f03176bC2d8A5e7940B1c6D3fA28',
    pattern: '^0x[0-9a-fA-F]{40}$',
    out: { USDT: ['0.1', '10'], USDC: ['0.1', '10'] },
    suspended: 1,
  },
  {
    id: 6,
    name: 'XRP Ledger',
    standard: 'NULL',
    confirmations: 1,
    coins: ['XRP'],
    address: 'rN7Hk2mVd9sQx4Lw8Zt3Fb6Yc1Pu5Gj0Ea',
    pattern: '^r[1-9A-HJ-NP-Za-km-z]{24,34}$',
    out: { XRP: ['0.2', '20'] },
    memo: '204817736',
  },
  {
    id: 7,
    name: 'Solana',
    standard: 'SPL',
    confirmations: 32,
    coins: ['SOL', 'USDC'],
    address: '7Yk3mQw9Rb5Xt2Lz8Vn4Hd6Fc1Gj5Ps0Ua3Ee9Wq2Kx',
    pattern: '^[1-9A-HJ-NP-Za-km-z]{32,44}$',
    out: { SOL: ['0.008', '0.1'], USDC: ['1', '10'] },
  },
  {
    id: 8,
    name: 'Ethereum sepolia',
    standard: 'ERC20',
    coins: ['ETH'],
    address: '0x00',
    out: { ETH: ['0', '0'] },
    test: 1,
  },
]

/** A network as the exchange lists it for deposits, with numbers, texts and flags mixed. */
export function networkOption(chain: Chain, index: number) {
  // `index` is the position among the networks of one coin, not in `chains`; position 0 becomes
  // the default. Optional fields are spread in, so an absent value leaves no key behind. The
  // smallest deposit is the text '0.0001' for a network with BTC and the number 1 for the others.
  return {
    network: {
      id: chain.id,
      name: chain.name,
      ...(chain.displayName && { displayName: chain.displayName }),
      ...(chain.test && { is_testnet: 1 }),
      enabled: 1,
      ...(chain.confirmations && { confirmations: chain.confirmations }),
      memoSupported: chain.memo ? 1 : 0,
    },
    coinNetwork: {
      depositEnabled: 1,
      withdrawEnabled: '1',
      enabled: true,
      suspended: chain.suspended ?? 0,
      isDefaultNetwork: index === 0 ? 1 : 0,
      tokenStandard: chain.standard,
      minDepositAmount: chain.coins.includes('BTC') ? '0.0001' : 1,
    },
  }
}

/** A network as the exchange lists it for withdrawals, with fee and limits. */
export function withdrawOption(chain: Chain, index: number, coin: string) {
  const { network, coinNetwork } = networkOption(chain, index)
  // The coin has to be in `out`, or taking the terms apart throws. USDT on Tron gives the fee '1',
  // the least sum 10 as a number and the largest '100000' as text. USDC on Ethereum has no largest
  // sum, so that field is missing.
  const [fee, least, most] = chain.out[coin]!
  return {
    network: { ...network, ...(chain.pattern && { addressRegex: chain.pattern }) },
    coinNetwork: {
      ...coinNetwork,
      withdrawFee: fee,
      minWithdrawAmount: Number(least),
      ...(most && { maxWithdrawAmount: most }),
    },
  }
}
