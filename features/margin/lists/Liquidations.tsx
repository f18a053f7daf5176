/*
 * Shows the account's margin liquidations as entries, each with what was sold, what was repaid and
 * how the margin ratio changed. QueryView takes the query along with its empty and failure texts
 * and hands the loaded records to FirstRows, which renders a Liquidation for a record. An entry
 * holds no state: its words and tones are worked out from the record on each render.
 */
import { fmtCoins } from '#/core/format/numbers'
import { writeDay } from '#/core/format/time'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { LabelValueTable, type LabelValueRow } from '#/core/ui/LabelValueTable'
import { QueryView } from '#/core/ui/QueryView'
import { Label, Pill } from '#/core/ui/text'
import { liquidationsQuery } from '#/features/margin/marginQueries'
import { Entry, Line, Name } from '#/features/margin/RowParts'
import type { MarginLiquidation } from '#/features/margin/rules/records'

export function Liquidations() {
  const { t } = useTranslation()
  const liquidations = useAccountQuery(liquidationsQuery)
  return (
    <QueryView
      query={liquidations}
      empty={t('margin.noLiquidations')}
      failedText={t('copyTrading.profile.loadFailedBody')}
    >
      {(rows) => (
        <FirstRows items={rows}>{(row) => <Liquidation key={row.id} liquidation={row} />}</FirstRows>
      )}
    </QueryView>
  )
}

/**
 * A ratio that is missing or not above zero becomes a dash: 1.256 gives "1.26×", while 0 and
 * undefined give "—". The check comes first, so `ratio!` is reached only with a real number.
 */
const times = (ratio: number | undefined) => ((ratio ?? 0) > 0 ? `${ratio!.toFixed(2)}×` : '—')

function Liquidation({ liquidation }: { liquidation: MarginLiquidation }) {
  const { t } = useTranslation()
  const { pairSymbol, walletType, liquidationType, coinSold, coinRepaid, liquidationFee, badDebt } =
    liquidation
  const partial = liquidationType === 'partial'
  // A full liquidation with no ratio afterwards is written as liquidated. A partial one that lacks
  // the figure gets the dash from `times` instead.
  const isOver = liquidationType === 'full' && liquidation.marginRatioAfter === undefined
  const after = isOver ? t('markets.margin.liquidated') : times(liquidation.marginRatioAfter)
  // In the cross wallet an empty pair means the account as a whole. Elsewhere the coin sold takes
  // the place of a missing pair, and a dash that of a missing coin.
  const title =
    walletType === 'cross' && pairSymbol === ''
      ? t('markets.margin.crossAccount')
      : pairSymbol || coinSold || '—'
  const rows: LabelValueRow[] = [
    {
      label: t('margin.soldAmount'),
      value: `${fmtCoins(liquidation.amountSold, 6)} ${coinSold}`,
      tone: 'down',
    },
    { label: t('margin.repaidAmount'), value: `${fmtCoins(liquidation.amountRepaid, 6)} ${coinRepaid}` },
    {
      label: t('margin.ratioBeforeAfter'),
      value: `${times(liquidation.marginRatioBefore)} → ${after}`,
      tone: 'muted',
    },
  ]
  // Fee and bad debt join the table only when above zero, so a record with neither keeps three
  // rows.
  if (liquidationFee > 0)
    rows.push({ label: t('common.fee'), value: fmtCoins(liquidationFee, 6), tone: 'muted' })
  if (badDebt > 0) rows.push({ label: t('margin.badDebt'), value: fmtCoins(badDebt, 6), tone: 'down' })
  return (
    <Entry>
      <Line
        start={
          <>
            <Name>{title}</Name>
            <Pill
              tone={partial ? 'gold' : 'down'}
              text={t(partial ? 'trading.orders.partial' : 'markets.margin.liqFull')}
            />
          </>
        }
        end={<Label>{writeDay(liquidation.createdAt)}</Label>}
      />
      <LabelValueTable rows={rows} />
    </Entry>
  )
}
