/*
 * Connects the take-profit and stop-loss sheet to the tab state and supplies its estimate of the
 * result. The position comes from levelsOf, so setting that field opens the sheet, and closing
 * clears it. For what is typed, the estimate is calculated with the face value of the position's
 * contract and drawn as a coloured line in the settlement coin.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { contractsQuery } from '#/features/futures/futuresQueries'
import { calcTpSlEstimate, estimateText, type TpSlEstimate } from '#/features/futures/protection/estimate'
import { TpSlSheet } from '#/features/futures/protection/TpSlSheet'
import { contractOf } from '#/features/futures/rules/contracts'
import type { FuturesPosition } from '#/features/futures/rules/positions'
import { showInTab, useFuturesTab } from '#/features/futures/tabState'
import { settleCoinOf } from './positionFigures'

/** Take-profit and stop-loss of one position. Its card and the chart open this sheet. */
export function LevelsSheet({ positions }: { positions: FuturesPosition[] | undefined }) {
  // Undefined until the contracts have loaded; contractOf is then called without a list.
  const contracts = useQuery(contractsQuery).data
  return (
    <TpSlSheet
      position={useFuturesTab((tab) => tab.levelsOf)}
      positions={positions}
      onClose={() => showInTab({ levelsOf: undefined })}
      estimate={(typed, position) => {
        const contract = contractOf(position, contracts)
        const estimate = calcTpSlEstimate(typed, position, contract?.contractFace)
        // When the calculation yields no estimate, its empty result is returned as it is and no
        // line is drawn.
        return estimate && <Estimate {...estimate} coin={settleCoinOf(position, contract)} />
      }}
    />
  )
}

function Estimate({ pnl, roi, coin }: TpSlEstimate & { coin: string }) {
  const { t } = useTranslation()
  // Zero counts as a gain, so a level that breaks even is shown in green with the wording for
  // profit.
  const won = pnl >= 0
  const color = won ? colors.green : colors.red
  const name = t(
    won ? 'markets.futures.positions.estimatedProfit' : 'markets.futures.positions.estimatedLoss',
  )
  return (
    <Row style={styles.line}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text style={[styles.words, { color }]}>
        {name}: {estimateText({ pnl, roi }, coin)}
      </Text>
    </Row>
  )
}

const styles = StyleSheet.create({
  line: { gap: 6, marginTop: -6 },
  // A view, no character: many phones have no green dot in their fonts.
  dot: { width: 9, height: 9, borderRadius: 5 },
  words: { ...font.mono, flexShrink: 1, fontSize: 12 },
})
