/*
 * Translates the codes of the wallet log into what the user sees: a label, and the wallet that a
 * line belongs to. Labels come from an exact lookup with a fallback that spells the code out,
 * wallets from a list of patterns or from a segment's name. The two are independent, so a new code
 * may need an entry in both `labels` and `wallets`. Unknown input never throws here: it ends as a
 * readable label or as an empty wallet key.
 */
import { entryOf, leadingNumber } from '#/core/answers/readAnswer'
import { capitalized } from '#/core/format/text'

/** The wallet that a line of the log belongs to; '' when nobody knows. */
export type WalletKey =
  | 'funding'
  | 'spot'
  | 'contract'
  | 'options'
  | 'earn'
  | 'margin'
  | 'forex'
  | 'loan'
  | ''

/** The exchange's services write their codes in several styles. The labels are the same in every language. */
const labels: Record<string, string[]> = {
  'Futures Margin Locked': ['SWAP_OPEN_PRINCIPAL', 'FUTURES_OPEN_PRINCIPAL'],
  'Futures Margin Released': ['SWAP_CLOSE_PRINCIPAL', 'FUTURES_CLOSE_PRINCIPAL'],
  'Futures Margin Refunded': ['SWAP_CANCEL_REFUND', 'FUTURES_CANCEL_REFUND'],
  'Futures Open Fee': ['SWAP_OPEN_FEE', 'FUTURES_OPEN_FEE'],
  'Futures Close Fee': ['SWAP_CLOSE_FEE', 'FUTURES_CLOSE_FEE'],
  'Futures Profit': ['CONTRACT_PROFIT', 'FUTURES_PROFIT'],
  'Futures Loss': ['CONTRACT_LOSS', 'FUTURES_LOSS'],
  'Options Open': ['OPTIONS_OPEN'],
  'Options Close': ['OPTIONS_CLOSE'],
  'Options Payout': ['OPTIONS_PAYOUT', 'second profit'],
  'Options Refund': ['OPTIONS_REFUND'],
  'Margin Buy': ['MARGIN_BUY'],
  'Margin Sell': ['MARGIN_SELL'],
  'Margin Borrow': ['MARGIN_BORROW'],
  'Margin Repay': ['MARGIN_REPAY'],
  'Margin Interest': ['MARGIN_INTEREST'],
  'Margin Liquidation': ['MARGIN_LIQUIDATION'],
  'Spot Buy': ['SPOT_BUY'],
  'Spot Sell': ['SPOT_SELL'],
  'Spot Trading Fee': ['SPOT_FEE'],
  'Spot Trade': ['spot_trade'],
  'Spot Order Adjustment': ['SPOT_FROZEN_RECONCILE'],
  'Forex Open (Commission)': ['FOREX_OPEN'],
  'Forex Close': ['FOREX_CLOSE'],
  'Forex Fee': ['FOREX_FEE'],
  'Forex Overnight Swap': ['FOREX_SWAP'],
  'Copy Trade P&L': ['COPY_TRADE_PNL'],
  'Copy Trade Fee': ['COPY_TRADE_FEE'],
  'Staking Deposit': ['STAKE'],
  'Staking Withdrawal': ['UNSTAKE'],
  'Staking Reward': ['STAKING_REWARD'],
  'Mining Reward': ['MINING_REWARD'],
  'Mining Contract Rent': ['MINING_DEPOSIT'],
  'Mining Stake': ['MINING_STAKE'],
  'Mining Withdrawal': ['MINING_UNSTAKE'],
  'Earn Purchase': ['financial', 'FINANCIAL'],
  'Earn Redeem': ['FINANCIAL_REDEEM'],
  'Earn Interest': ['FINANCIAL_INTEREST'],
  'Launchpool Reward': ['LAUNCHPOOL_REWARD'],
  'Launchpool Stake (Locked)': ['LAUNCHPOOL_STAKE'],
  'Launchpool Unstake': ['LAUNCHPOOL_UNSTAKE'],
  'Dual Investment Subscribe': ['DUAL_SUBSCRIBE'],
  'Dual Investment Principal Returned': ['DUAL_PRINCIPAL_RETURN'],
  'Dual Investment Yield (paid separately)': ['DUAL_YIELD'],
  'Dual Investment Converted at Target Price': ['DUAL_CONVERT'],
  'Pay Sent': ['PAY_SENT'],
  'Pay Received': ['PAY_RECEIVED'],
  'Transfer to Sub-account': ['SUB_TRANSFER_OUT'],
  'Transfer from Sub-account': ['SUB_TRANSFER_IN'],
  'Transfer to Master': ['SUB_TO_MASTER'],
  'Sub-account Transfer': ['SUB_TRANSFER'],
  'Dust Convert': ['DUST_CONVERT'],
  'Launchpad Subscribe': ['IEO_SUBSCRIBE'],
  'Launchpad Distribution': ['IEO_DISTRIBUTE'],
  'Launchpad Refund': ['IEO_REFUND'],
  'Gift Card Sent': ['GIFT_CARD_CREATE'],
  'Gift Card Received': ['GIFT_CARD_CLAIM'],
  'Gift Card Refund': ['GIFT_CARD_REFUND'],
  'Referral Commission': ['REFERRAL_COMMISSION'],
  'Reward Claim': ['REWARD_CLAIM'],
  'Promotion Reward': ['PROMOTION_REWARD'],
  'Competition Prize': ['COMPETITION_PRIZE'],
  Convert: ['flash_exchange', 'swap', 'CONVERT'],
  'P2P Merchant Bond Locked': ['P2P_MERCHANT_BOND_LOCK'],
  'P2P Merchant Bond Released': ['P2P_MERCHANT_BOND_REFUND'],
  'P2P Escrow Released': ['P2P_AMOUNT_RELEASE'],
  'P2P Escrow Locked': ['P2P_AMOUNT_LOCK'],
  Deposit: ['deposit', 'DEPOSIT'],
  'Deposit Reversal': ['Return Deposit', 'DEPOSIT_REVERSAL'],
  Withdrawal: ['withdraw', 'WITHDRAW', 'withdrawal'],
  'Withdrawal Approved': ['WITHDRAW_APPROVED'],
  'Duplicate Record': ['WITHDRAW_DUPLICATE'],
  'Trading Profit': ['transaction profit'],
  'Wallet Transfer': ['Transfer', 'TRANSFER'],
  'Transfer → Spot': ['TransferSpot', 'TRANSFER_SPOT'],
  'Transfer → Futures': ['TransferContract', 'TRANSFER_CONTRACT'],
  'Transfer → Options': ['TransferOption', 'TRANSFER_OPTION'],
  'Transfer → Funding': ['TransferFund', 'TRANSFER_FUND'],
  'Transfer → Earn': ['TransferFinancial', 'TRANSFER_FINANCIAL'],
  'Admin Credit': ['admin deposit', 'ADMIN_DEPOSIT'],
  'Admin Debit': ['admin withdraw', 'ADMIN_WITHDRAW'],
  'Admin Adjustment': ['adjustment', 'ADMIN_ADJUSTMENT'],
}
/**
 * The table turned round, from code to label, for one lookup per line. Codes are put in lower
 * case, so 'financial' and 'FINANCIAL' fall together. A code listed under two labels would
 * silently get the later one, so each belongs under one label only.
 */
const labelOf = new Map(
  Object.entries(labels).flatMap(([label, codes]) => codes.map((code) => [code.toLowerCase(), label])),
)

/** The label of a code. An unknown code turns into words: NEW_CODE reads "New Code". */
export function describeWalletLogType(code: string | null | undefined): string {
  const trimmed = (code ?? '').trim()
  // A missing or blank code reads as a plain transfer, which differs from the 'Wallet Transfer' of
  // the code TRANSFER.
  if (!trimmed) return 'Transfer'
  const known = labelOf.get(trimmed.toLowerCase())
  if (known !== undefined) return known
  // Splits at underscores, spaces and changes from small to capital letters. "P2P" is put in lower
  // case first, since the second step would otherwise cut it into "P2 P", and gets its capitals
  // back at the end. P2P_newOrder thus becomes p2p_new Order, then the words p2p, new and order,
  // and finally "P2P New Order".
  return trimmed
    .replace('P2P', 'p2p')
    .replace(/([a-z0-9])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .split(/[_\s]+/)
    .filter(Boolean)
    .map((word) => (word === 'p2p' ? 'P2P' : capitalized(word)))
    .join(' ')
}

/**
 * The first matching pattern wins, and the patterns expect capitals. The underscore and the `$`
 * matter: SWAP_OPEN_FEE is a contract line, while a bare SWAP is a conversion and belongs to spot.
 * STAK has no underscore so that it covers both STAKE and STAKING_REWARD.
 */
const wallets: [RegExp, WalletKey][] = [
  [/^(SWAP_|CONTRACT_|FUTURES_|COPY_)/, 'contract'],
  [/^(OPTIONS_|SECOND PROFIT$)/, 'options'],
  [/^MARGIN_/, 'margin'],
  [/^SPOT_/, 'spot'],
  [/^FOREX_/, 'forex'],
  [/^(STAK|UNSTAKE|MINING|FINANCIAL|DUAL_|LAUNCHPOOL)/, 'earn'],
  [/^(GIFT_|REFERRAL_|REWARD|PROMOTION|COMPETITION|FLASH|CONVERT$|SWAP$)/, 'spot'],
  [/^P2P_/, 'funding'],
]

/**
 * Gives '' for a code that names no single wallet, such as DEPOSIT or TRANSFER, and for a missing
 * one. Callers must treat that as unknown and not as a wallet.
 */
export function walletKeyForType(code: string | null | undefined): WalletKey {
  // Needed because the log also writes codes in small letters: 'second profit' only matches the
  // options pattern, and flash_exchange the spot one, once they are in capitals.
  const upper = (code ?? '').trim().toUpperCase()
  return wallets.find(([pattern]) => pattern.test(upper))?.[1] ?? ''
}

/**
 * The names on the left are those of the segments, the values are the keys used in the app. Two
 * pairs differ in more than their capitals: Fund is 'funding' and Futures is 'contract'.
 */
const segments: Record<string, WalletKey> = {
  Fund: 'funding',
  Spot: 'spot',
  Futures: 'contract',
  Options: 'options',
  Earn: 'earn',
  Margin: 'margin',
  Forex: 'forex',
  Loan: 'loan',
}

/**
 * Takes a wallet's name, not a code of the log, so the patterns above play no part. A missing,
 * blank or unlisted segment gives ''.
 */
export function walletKeyForSegment(segment: string | null | undefined): WalletKey {
  // Only the spaces around the name are removed; its capitals are left as they came, unlike in
  // `walletKeyForType`.
  const name = (segment ?? '').trim()
  return entryOf(segments, name) ?? ''
}

/** True for the lines without a change that a withdrawal leaves beside its own: they tell nothing more. */
export function isZeroWithdrawEcho(businessType: string | null | undefined, amount: unknown): boolean {
  // The pattern covers the whole code, in capitals or not. WITHDRAWAL or WITHDRAW_FEE don't match,
  // so such lines are kept even when their amount is zero.
  const isEcho = /^(WITHDRAW|WITHDRAW_APPROVED|WITHDRAW_DUPLICATE)$/i.test((businessType ?? '').trim())
  // Both conditions are needed: a WITHDRAW line of -25 is the withdrawal itself, and hiding it
  // would lose a real change.
  return isEcho && leadingNumber(amount) === 0
}

/** What the exchange takes as `typeGroup`; it alone knows which codes belong to a group. */
export const TYPE_GROUP_OPTIONS = [
  { value: 'deposit', key: 'type_deposit', label: 'Deposit' },
  { value: 'withdraw', key: 'type_withdraw', label: 'Withdrawal' },
  { value: 'transfer', key: 'type_transfer', label: 'Transfer' },
  { value: 'spot', key: 'type_spot', label: 'Spot Trade' },
  { value: 'futures', key: 'type_futures', label: 'Futures' },
  { value: 'options', key: 'type_options', label: 'Options' },
  { value: 'forex', key: 'type_forex', label: 'Forex' },
  { value: 'margin', key: 'type_margin', label: 'Margin & Loans' },
  { value: 'copy', key: 'type_copy', label: 'Copy Trading' },
  { value: 'earn', key: 'type_earn', label: 'Earn / Staking' },
  { value: 'dual', key: 'type_dual', label: 'Dual Investment' },
  { value: 'launchpool', key: 'type_launchpool', label: 'Launchpool' },
  { value: 'loan', key: 'type_loan', label: 'Crypto Loans' },
  { value: 'reward', key: 'type_reward', label: 'Rewards' },
  { value: 'ieo', key: 'type_ieo', label: 'Launchpad' },
  { value: 'giftcard', key: 'type_giftcard', label: 'Gift Card' },
  { value: 'convert', key: 'type_convert', label: 'Convert' },
  { value: 'p2p', key: 'type_p2p', label: 'P2P' },
] as const
