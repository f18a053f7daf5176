export const OPTION_COINS = ['BTC', 'ETH', 'SOL', 'DOGE', 'XRP', 'BNB', 'ADA', 'AVAX'] as const
export const OPTION_AMOUNT_PRESETS = [10, 25, 50, 100, 250, 500] as const
/** Seconds, offered while the exchange names no durations. */
export const OPTION_FALLBACK_DURATIONS = [30, 60, 120, 300] as const
/** Percent that an option usually pays, where the exchange names none. */
export const USUAL_PAYOUT = 85
