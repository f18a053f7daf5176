import type { LeadTraderRequirements, OwnTraderProfile } from '#/features/copy-trading/leadQueries'

export const LEAD_PAIRS = [
  'BTC/USDT',
  'ETH/USDT',
  'BNB/USDT',
  'SOL/USDT',
  'XRP/USDT',
  'ADA/USDT',
  'DOGE/USDT',
  'TRX/USDT',
  'LTC/USDT',
  'AVAX/USDT',
] as const

export type Requirement = 'deposit' | 'trades' | 'identity'

/** What the exchange asks of lead traders, and whether the user meets it. */
export function requirementsOf(record: LeadTraderRequirements): { name: Requirement; met: boolean }[] {
  const { depositOk, requiredMinTrades, tradesOk, requiredKycStatus, kycOk } = record
  return [
    { name: 'deposit', met: depositOk },
    ...(requiredMinTrades > 0 ? [{ name: 'trades', met: tradesOk } as const] : []),
    ...(requiredKycStatus > 0 ? [{ name: 'identity', met: kycOk } as const] : []),
  ]
}

/** Requirements that aren't known count as met: then the exchange alone decides. */
export const isEligible = (record: LeadTraderRequirements | undefined): boolean =>
  !record || requirementsOf(record).every(({ met }) => met)

export interface Application {
  nickname: string
  /** Trading pairs, in the order in which the user chose them. */
  pairs: readonly string[]
  introduction: string
}

export const togglePair = (pairs: readonly string[], pair: string): string[] =>
  pairs.includes(pair) ? pairs.filter((one) => one !== pair) : [...pairs, pair]

/** What the form begins with: after a rejection, what was sent before. */
export function startApplication(before: OwnTraderProfile | undefined): Application {
  const pairs = before?.coins.split(',').map((pair) => pair.trim()) ?? []
  const offered = pairs.filter((pair) => LEAD_PAIRS.some((one) => one === pair))
  return {
    nickname: before?.nickname ?? '',
    pairs: offered.length > 0 ? offered : ['BTC/USDT'],
    introduction: before?.introduction ?? '',
  }
}

export type ApplicationProblem = 'nicknameRequired' | 'pairRequired'

export function checkApplication({ nickname, pairs }: Application): ApplicationProblem | undefined {
  if (nickname.trim() === '') return 'nicknameRequired'
  return pairs.length === 0 ? 'pairRequired' : undefined
}
