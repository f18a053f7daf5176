/*
 * Shows what the drafted order would mean before it is sent: its value, expected entry price and
 * fee, and for coin-margined contracts the wallet behind it. The order inputs are read once and
 * handed on; only the fee follows the live mark price, through its own reader. Missing values
 * appear as "--", and most lines keep their place meanwhile, since the buttons stand below this
 * panel.
 */
import { StyleSheet, View } from 'react-native'
import { positive } from '#/core/format/amount'
import { fmtAmount, fmtExactPrice, fmtPrice } from '#/core/format/numbers'
import { FormFigure } from '#/core/order-form/FormFigure'
import { showAlert } from '#/core/overlays/alert'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Num } from '#/core/ui/text'
import { isInverse } from '#/features/futures/rules/contracts'
import type { OrderPreview } from '#/features/futures/rules/orderEstimates'
import type { CoinWallet } from '#/features/futures/tabQueries'
import { ContractFigure } from '#/market-data/orderFigures'
import { estimateOrder, type OrderInputs } from './estimates'
import type { Side } from './orderRules'
import { useEntryPreview } from './previews'
import { useLastKnown } from './useLastKnown'
import { useOrderInputs } from './useOrderInputs'

export function OrderStatistics() {
  const { t } = useTranslation()
  const inputs = useOrderInputs()
  const { symbol, contract, draft, feeRate, previews, funds } = inputs
  const signedIn = useSignedIn()
  const inverse = isInverse(contract)
  // Called on every render because it is a hook, although the result is used only for market
  // orders that are not coin-margined. Coin-margined ones take the preview of the drafted side
  // from the inputs.
  const entry = useEntryPreview(draft, contract)
  // The negated test also catches NaN, which "sum <= 0" would let through. Coin-margined fees are
  // small fractions of a coin, so they get 8 decimals and the coin's name.
  const fee = (markPrice: number) => {
    const sum = estimateOrder(inputs, markPrice).fee
    if (!(sum > 0)) return '--'
    return inverse ? `${fmtAmount(sum, 8)} ${funds.coin}` : fmtAmount(sum, 4)
  }
  // The fee rate is a fraction: 0.0006 becomes "0.060" in the label.
  return (
    <View style={styles.panel}>
      {/* Shown while the wallet is being read, too: the buttons below must not move. */}
      {signedIn && inverse && <WalletFigures wallet={funds.wallet} coin={funds.coin} />}
      {inverse && <FormFigure label={t('markets.futures.form.orderValue')} value={orderValue(inputs)} />}
      {draft.orderType === 'market' && (
        <EstimatedEntry
          contract={contract?.id}
          preview={inverse ? previews[draft.side] : entry}
          side={draft.side}
        />
      )}
      <ContractFigure
        symbol={symbol}
        label={t('markets.futures.form.fee', { rate: (feeRate * 100).toFixed(3) })}
        read={fee}
      />
    </View>
  )
}

/** 12 × $100 = $1,200 */
function orderValue(inputs: OrderInputs): string {
  // The mark price is given as 0 because this line is drawn only for coin-margined contracts,
  // whose value is the number of contracts times a fixed face in dollars.
  const { notional } = estimateOrder(inputs, 0)
  if (!(notional > 0)) return '--'
  const dollars = `$${fmtAmount(notional, 2)}`
  // Without a known face the multiplication can't be written out, so only the total is returned.
  const face = inputs.contract?.contractFace ?? 0
  const contracts = positive(inputs.draft.amount)?.round(0, 0).toFixed() ?? '0'
  return face > 0 ? `${contracts} × $${face} = ${dollars}` : dollars
}

/**
 * Takes an undefined wallet too: each line is then drawn with "--", so the panel has its full
 * height before the wallet arrives.
 */
function WalletFigures({ wallet, coin }: { wallet: CoinWallet | undefined; coin: string }) {
  const { t } = useTranslation()
  // Only undefined gives "--". A zero is a known sum and is shown with the coin.
  const sum = (value: number | undefined) => (value === undefined ? '--' : `${fmtAmount(value, 8)} ${coin}`)
  // There are three cases. Without a wallet the line shows "--" with no sign or tone. With a
  // wallet that lacks this value the line is left out. With a value, zero and above get a plus
  // sign and the tone "up", and anything below gets "down" and no added sign.
  const unrealizedPnl = wallet?.unrealizedPnl
  return (
    <>
      <FormFigure label={t('markets.futures.form.marginBalance')} value={sum(wallet?.marginBalance)} />
      <FormFigure
        tone="muted"
        label={t('markets.futures.form.positionMargin')}
        value={sum(wallet?.initialMargin)}
      />
      <FormFigure
        tone="muted"
        label={t('markets.futures.form.orderMargin')}
        value={sum(wallet?.lockedMargin)}
      />
      {(!wallet || unrealizedPnl !== undefined) && (
        <FormFigure
          {...(unrealizedPnl !== undefined && { tone: unrealizedPnl >= 0 ? 'up' : 'down' })}
          label={t('markets.futures.positions.unrealizedPnl')}
          value={`${unrealizedPnl !== undefined && unrealizedPnl >= 0 ? '+' : ''}${sum(unrealizedPnl)}`}
        />
      )}
      <FormFigure
        tone="muted"
        label={t('markets.futures.form.maxWithdrawable')}
        value={sum(wallet?.maxWithdrawable)}
      />
    </>
  )
}

interface EstimatedEntryProps {
  contract: string | undefined
  /**
   * Undefined until a preview has arrived; the entry price then shows "--".
   */
  preview: OrderPreview | undefined
  side: Side
}

function EstimatedEntry({ contract, preview, side }: EstimatedEntryProps) {
  const { t } = useTranslation()
  // An absent preview is read as an empty one, and an absent spread as 0, which counts as no
  // spread.
  const { estEntryPrice, markPrice, spread = 0, spreadType } = preview ?? {}
  const name = t('markets.futures.form.estEntry')
  const long = side === 'long'
  // All three are needed for the line "mark price ± spread". The test also tells TypeScript that
  // markPrice is a number where it is formatted below.
  const isSpread = estEntryPrice !== undefined && markPrice !== undefined && spread > 0
  // Three answers are possible: undefined while there is no preview, otherwise true or false. Only
  // a definite false removes the detail line; undefined keeps it as an empty one. A plain
  // "isSpread" would be false during loading as well, and the line would vanish and come back.
  const hasDetail = useLastKnown(contract, preview && isSpread)
  // With spreadType 1 the spread is a fraction of the price, so 0.0005 reads "0.050%"; otherwise
  // it is an amount and is formatted as a price. The sign follows the side: plus for a long, minus
  // for a short.
  return (
    <>
      <FormFigure
        size={12}
        label={`${name} (${t(long ? 'markets.futures.long' : 'markets.futures.short')})`}
        info
        value={estEntryPrice === undefined ? '--' : `≈ ${fmtExactPrice(estEntryPrice)}`}
        valueStyle={styles.ownLine}
        onExplain={() => showAlert(name, t('markets.futures.form.estEntryInfo'))}
      />
      {hasDetail !== false && (
        <Num fits size={11} weight="500" tone="muted" style={styles.detail}>
          {isSpread
            ? t('markets.futures.form.markSpread', {
                mark: fmtExactPrice(markPrice),
                sign: long ? '+' : '−',
                spread: spreadType === 1 ? `${(spread * 100).toFixed(3)}%` : fmtPrice(spread),
              })
            : // An empty line keeps the room: the buttons below must not move.
              '\u00A0'}
        </Num>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  panel: { gap: 5, padding: spacing.sm, borderRadius: radius.sm, backgroundColor: colors.surface },
  // On a narrow phone "--" fits beside its name, and the price doesn't: the buttons below would move when it comes.
  ownLine: { width: '100%' },
  detail: { textAlign: 'right' },
})
