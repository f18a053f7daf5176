import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native'
import { fmtPct, fmtPrice, pnlTone } from '#/core/format/numbers'
import { pairLabel } from '#/core/format/text'
import { IconSearch } from '#/core/icons/icons'
import { colors, spacing, type } from '#/core/theme/theme'
import { Input } from '#/core/ui/Input'
import { Row } from '#/core/ui/layout'
import { Overlay } from '#/core/ui/Overlay'
import { Screen } from '#/core/ui/Screen'
import { Body, Num, Pill, Title } from '#/core/ui/text'
import type { SpotPair } from '#/market-data/spotPrices'

interface Props {
  visible: boolean
  pairs: SpotPair[]
  onSelect: (symbol: string) => void
  onClose: () => void
}

export function PairPickerModal({ visible, pairs, onSelect, onClose }: Props) {
  const { t } = useTranslation()
  const [search, setSearch] = useState('')
  const wanted = search.trim().toUpperCase()
  const traded = (pair: SpotPair) => pair.turnover || pair.volume
  const shown = pairs
    .filter((pair) => pair.symbol.toUpperCase().includes(wanted))
    .sort((one, other) => traded(other) - traded(one))
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={t('trading.pairPicker.title')}>
      <Screen edges={['top', 'bottom']}>
        <Row between style={styles.header}>
          <Title>{t('trading.pairPicker.title')}</Title>
          <Pressable
            onPress={onClose}
            hitSlop={14}
            accessibilityRole="button"
            accessibilityLabel={t('common.close')}
          >
            <Text style={styles.close}>✕</Text>
          </Pressable>
        </Row>
        <View style={styles.search}>
          <Input
            value={search}
            onChangeText={setSearch}
            placeholder={t('bots.create.pairPickerSearch')}
            autoCorrect={false}
            rightSlot={<IconSearch />}
          />
        </View>
        <FlatList
          data={shown}
          keyExtractor={(pair) => pair.symbol}
          windowSize={5}
          keyboardShouldPersistTaps="handled"
          renderItem={({ item: pair }) => (
            <Pressable
              onPress={() => {
                setSearch('')
                onSelect(pair.symbol)
              }}
              accessibilityRole="button"
              style={({ pressed }) => [styles.pair, pressed && styles.pressed]}
            >
              <Body style={styles.name}>{pairLabel(pair.symbol)}</Body>
              <Num>{fmtPrice(pair.close)}</Num>
              <Pill text={fmtPct(pair.chg * 100)} tone={pnlTone(pair.chg) ?? 'plain'} style={styles.change} />
            </Pressable>
          )}
        />
      </Screen>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  header: { padding: spacing.lg },
  close: { color: colors.textSecondary, fontSize: 18 },
  search: { paddingHorizontal: spacing.lg, paddingBottom: spacing.sm },
  pair: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    paddingHorizontal: spacing.lg,
  },
  pressed: { backgroundColor: colors.hover },
  name: { flex: 1, fontFamily: type.sansBold, fontSize: 15 },
  change: { width: 72, alignItems: 'center', alignSelf: 'center' },
})
