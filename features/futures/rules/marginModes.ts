import { asRecord } from '#/core/answers/readAnswer'
import type { TextKey } from '#/core/texts/i18n'
import { isInverse, type MaybeContract } from './contracts'

export type MarginMode = 'cross' | 'isolated'

export function isMarginModeAllowed(
  mode: MarginMode,
  contract: MaybeContract,
  assetMode: string | undefined,
): boolean {
  if (isInverse(contract)) return mode === 'isolated' || contract?.crossInverseEnabled === true
  return mode === 'cross' || (contract?.isolatedEnabled === true && assetMode === 'SINGLE_ASSET')
}

/** The mode that is shown and sent: the chosen one, or the other where that is not allowed. */
export function effectiveMarginMode(
  chosen: MarginMode,
  contract: MaybeContract,
  assetMode: string | undefined,
): MarginMode {
  if (isMarginModeAllowed(chosen, contract, assetMode)) return chosen
  return chosen === 'cross' ? 'isolated' : 'cross'
}

/** The key of the text that explains why a mode cannot be chosen. */
export function marginModeRefusal(
  mode: MarginMode,
  contract: MaybeContract,
  assetMode: string | undefined,
): TextKey | undefined {
  if (isMarginModeAllowed(mode, contract, assetMode)) return undefined
  if (mode === 'cross') return 'markets.futures.coinMIsolatedOnly'
  return contract?.isolatedEnabled
    ? 'markets.futures.assetMode.isolatedNeedsSingle'
    : 'markets.futures.usdtMCrossOnly'
}

/** Whether cross margin is really in force for the account; undefined while that is not known. */
export function crossFlagFromQuery(isSuccess: boolean, data: unknown): boolean | undefined {
  const { crossEnabled } = asRecord(data)
  return isSuccess && typeof crossEnabled === 'boolean' ? crossEnabled : undefined
}

/** Some accounts still get an isolated position where cross was chosen, and have to be told. */
export const showCrossInterimNote = (
  crossFlag: boolean | undefined,
  inverse: boolean,
  marginMode: MarginMode,
): boolean => !inverse && marginMode === 'cross' && crossFlag === false
