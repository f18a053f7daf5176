/*
 * Lets the user choose a margin pair from a list that can be searched. The pairs come from one
 * query and are filtered on each render by the text from `PickerPage`, while each row follows the
 * price of its own pair. A tap stores the choice in the margin state, calls `forget` and closes
 * the page.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { pairFilter } from '#/core/format/text'
import { PickerPage, PickerRows, PickerUnread, PricedRow } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Pill } from '#/core/ui/text'
import { pairsQuery } from '#/features/margin/marginQueries'
import { changeMargin } from '#/features/margin/marginState'
import type { MarginPair } from '#/features/margin/rules/records'
import { usePair } from '#/market-data/spotPrices'

export function PairPicker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  // The header keeps this component mounted while it is hidden, so the hook runs before the picker
  // is first opened.
  const pairs = useQuery(pairsQuery)
  // The list depends on there being data and not on the query's status, so pairs that were read
  // once stay usable when a later refresh fails. The empty text tells a search without a match
  // from a list that has no pairs at all.
  return (
    <PickerPage
      visible={visible}
      onClose={onClose}
      title={t('margin.selectPair')}
      searchHint={t('bots.create.pairPickerSearch')}
    >
      {(search, forget) =>
        pairs.data ? (
          <PickerRows
            items={matching(search, pairs.data)}
            keyOf={({ symbol }) => symbol}
            emptyText={t(pairs.data.length > 0 ? 'markets.noMatch' : 'margin.noPairs')}
            renderItem={(pair) => (
              <PairRow
                pair={pair}
                onPress={() => {
                  // Only the symbol is stored. The full record stays with the query, so there is
                  // no second copy to go stale.
                  changeMargin({ picked: pair.symbol })
                  forget()
                  onClose()
                }}
              />
            )}
          />
        ) : (
          <PickerUnread query={pairs} />
        )
      }
    </PickerPage>
  )
}

/**
 * `pairFilter` is called once per search, and the test it returns is then applied to each pair.
 */
const matching = (search: string, pairs: readonly MarginPair[]): MarginPair[] =>
  pairs.filter(pairFilter(search))

/**
 * A component and not an inline element, because each row needs price hooks of its own, and hooks
 * may not be called in a loop over the pairs. Before a quote arrives the row shows "--" and can
 * already be chosen.
 */
function PairRow({ pair, onPress }: { pair: MarginPair; onPress: () => void }) {
  const { symbol, maxLeverage } = pair
  const price = usePair(symbol, ({ close }) => fmtPrice(close)) ?? '--'
  const change = usePair(symbol, ({ chg }) => fmtPct(chg * 100)) ?? '--'
  const tone = usePair(symbol, ({ chg }) => pnlTone(chg)) ?? 'plain'
  return (
    <PricedRow price={price} change={change} tone={tone} onPress={onPress} style={styles.row}>
      <Row style={styles.name}>
        <Body style={styles.symbol}>{symbol}</Body>
        <Pill tone="gold" text={`${maxLeverage}x`} />
      </Row>
    </PricedRow>
  )
}

const styles = StyleSheet.create({
  row: { minHeight: 56 },
  name: { flex: 1, gap: spacing.sm },
  symbol: { fontFamily: type.sansBold, fontSize: 15 },
})
