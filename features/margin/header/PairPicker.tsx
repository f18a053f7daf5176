import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { PickerPage, PickerRow, PickerRows, PickerUnread } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Body, Num, Pill } from '#/core/ui/text'
import { pairsQuery } from '#/features/margin/marginQueries'
import { changeMargin } from '#/features/margin/marginState'
import type { MarginPair } from '#/features/margin/rules/records'
import { usePair } from '#/market-data/spotPrices'

export function PairPicker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  const wanted = search.trim().toUpperCase()
  const pairs = useQuery(pairsQuery)
  const pick = (symbol: string) => {
    changeMargin({ picked: symbol })
    setSearch('')
    onClose()
  }
  return (
    <PickerPage
      visible={visible}
      onClose={onClose}
      title={t('margin.selectPair')}
      search={search}
      onSearch={setSearch}
      searchHint={t('bots.create.pairPickerSearch')}
    >
      {pairs.data ? (
        <PickerRows
          items={pairs.data.filter(({ symbol }) => symbol.toUpperCase().includes(wanted))}
          keyOf={({ symbol }) => symbol}
          emptyText={t('margin.noPairs')}
          renderItem={(pair) => <PairRow pair={pair} onPick={pick} />}
        />
      ) : (
        <PickerUnread query={pairs} />
      )}
    </PickerPage>
  )
}

function PairRow({ pair, onPick }: { pair: MarginPair; onPick: (symbol: string) => void }) {
  const { symbol, maxLeverage } = pair
  const price = usePair(symbol, ({ close }) => fmtPrice(close)) ?? '--'
  const change = usePair(symbol, ({ chg }) => fmtPct(chg * 100)) ?? '+0.00%'
  const tone = usePair(symbol, ({ chg }) => pnlTone(chg)) ?? 'plain'
  return (
    <PickerRow onPress={() => onPick(symbol)} style={styles.row}>
      <Row style={styles.name}>
        <Body style={styles.symbol}>{symbol}</Body>
        <Pill tone="gold" text={`${maxLeverage}x`} />
      </Row>
      <Num>{price}</Num>
      <Pill text={change} tone={tone} style={styles.change} />
    </PickerRow>
  )
}

const styles = StyleSheet.create({
  row: { minHeight: 56 },
  name: { flex: 1, gap: spacing.sm },
  symbol: { fontFamily: type.sansBold, fontSize: 15 },
  change: { minWidth: 72, alignItems: 'center', alignSelf: 'center' },
})
