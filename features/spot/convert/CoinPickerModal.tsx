import type { Big } from 'big.js'
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { Choice } from '#/core/overlays/ListSheet'
import { PickerPage, PickerRows } from '#/core/overlays/PickerPage'
import { useTranslation } from '#/core/texts/i18n'
import { colors, type } from '#/core/theme/theme'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Body, Num } from '#/core/ui/text'

export interface CoinOption {
  coin: string
  /** Nothing when none is held. */
  amount: Big | undefined
}

interface CoinPickerModalProps {
  visible: boolean
  title: string
  options: CoinOption[]
  selected: string
  onSelect: (coin: string) => void
  onClose: () => void
}

export function CoinPickerModal({
  visible,
  title,
  options,
  selected,
  onSelect,
  onClose,
}: CoinPickerModalProps) {
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  const wanted = search.trim().toUpperCase()
  const close = () => {
    setSearch('')
    onClose()
  }
  return (
    <PickerPage
      visible={visible}
      onClose={close}
      title={title}
      search={search}
      onSearch={setSearch}
      searchHint={t('wallet.convert.searchCoin')}
    >
      <PickerRows
        items={options.filter(({ coin }) => coin.toUpperCase().includes(wanted))}
        keyOf={({ coin }) => coin}
        emptyText={t('wallet.convert.noCoinsFound')}
        renderItem={({ coin, amount }) => (
          <Choice
            selected={coin === selected}
            onPress={() => {
              onSelect(coin)
              close()
            }}
          >
            <CoinLogo coin={coin} size={28} />
            <Body style={[styles.coin, coin === selected && styles.chosen]}>{coin}</Body>
            {amount?.gt(0) && <Num tone="muted">{fmtAmount(amount.toNumber(), 6)}</Num>}
          </Choice>
        )}
      />
    </PickerPage>
  )
}

const styles = StyleSheet.create({
  coin: { flex: 1, fontSize: 15 },
  chosen: { color: colors.green, fontFamily: type.sansBold },
})
