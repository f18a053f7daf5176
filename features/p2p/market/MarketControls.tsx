/*
 * Draws the two blocks of controls for the market: a bar with side, currency and the way to one's
 * own orders, and a block with coin, amount, payment type, trader search and links. Both work on
 * the one `market` object that `useMarket` returns, and keep for themselves only which picker or
 * sheet is open. Choices go back through the setters of that object, which then either ask the
 * server anew or filter what has been read.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Chip } from '#/core/inputs/Chip'
import { Chips } from '#/core/inputs/Chips'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { ListPickerModal } from '#/core/overlays/ListPickerModal'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { TextLink } from '#/core/ui/TextLink'
import { activeFilterCount, DEFAULT_P2P_FILTERS } from './marketFilters'
import { P2PFilterSheet } from './P2PFilterSheet'
import type { Market } from './useMarket'

/** Buying or selling, and in which currency: stays in sight above the list. */
export function MarketSides({ market }: { market: Market }) {
  const { t } = useTranslation()
  const [picking, setPicking] = useState(false)
  // `fiats` may hold entries without a name, as when the server sends bare codes. The picker then
  // shows just "EUR" in place of "EUR · Euro".
  const { side, setSide, fiat, fiats, setFiat } = market
  return (
    <Row style={styles.sides}>
      <View style={styles.side}>
        <Segmented
          compact
          value={side}
          onChange={setSide}
          toneFor={(one) => (one === 'buy' ? 'up' : 'down')}
          options={[
            { value: 'buy', label: t('p2p.buy') },
            { value: 'sell', label: t('p2p.sell') },
          ]}
        />
      </View>
      <Chip
        narrow
        label={`${fiat} ▾`}
        name={`${t('p2p.selectFiat')}: ${fiat}`}
        onPress={() => setPicking(true)}
      />
      <Chip narrow label={t('earn.launchpad.myOrders')} onPress={() => router.push('/p2p/my-orders')} />
      <ListPickerModal
        visible={picking}
        title={t('p2p.selectFiat')}
        options={fiats.map(({ code, name, symbol }) => ({
          value: code,
          label: name ? `${code} · ${name}` : code,
          sub: symbol,
        }))}
        selected={fiat}
        onClose={() => setPicking(false)}
        onSelect={setFiat}
      />
    </Row>
  )
}

/** Coin, filters and search: they scroll away with the list. */
export function MarketControls({ market }: { market: Market }) {
  const { t } = useTranslation()
  // One value for both overlays, so that they can't be open together; undefined means that neither
  // is.
  const [open, setOpen] = useState<'payment' | 'filters'>()
  // `applyFilters` replaces the whole set, which is why the payment picker spreads `filters`
  // before its own `payType`: without that, order, amount and level would be lost. The amount box
  // uses `typeAmount` instead, so that a request waits for a pause in typing.
  const { coin, coins, setCoin, fiat, filters, applyFilters, payTypes, payLabel, search, setSearch } = market
  // Payment type and amount count here too, though they have controls of their own: with "WISE"
  // and "50" set, the filter chip reads "· 2". The search isn't among the filters, so the link
  // that clears tests it separately.
  const count = activeFilterCount(filters)
  const close = () => setOpen(undefined)
  return (
    <View style={styles.controls}>
      <Chips options={coins.map((one) => ({ value: one, label: one }))} value={coin} onChange={setCoin} />
      <Row style={styles.line}>
        <View style={styles.grows}>
          <SearchInput
            compact
            clears
            bare
            keyboardType="decimal-pad"
            placeholder={t('p2p.home.amountPlaceholder', { fiat })}
            value={filters.amount}
            onChangeText={market.typeAmount}
          />
        </View>
        <Chip
          label={`${payLabel} ▾`}
          name={`${t('p2p.filter.payment')}: ${payLabel}`}
          active={filters.payType !== ''}
          onPress={() => setOpen('payment')}
        />
      </Row>
      <Row style={styles.line}>
        <View style={styles.grows}>
          <SearchInput
            compact
            clears
            placeholder={t('p2p.home.searchTrader')}
            value={search}
            onChangeText={setSearch}
          />
        </View>
        <Chip
          label={t('p2p.filter.open') + (count > 0 ? ` · ${count}` : '')}
          active={count > 0}
          onPress={() => setOpen('filters')}
        />
      </Row>
      <Row style={styles.links}>
        {(count > 0 || search !== '') && (
          <TextLink
            role="button"
            title={t('common.clear')}
            onPress={() => {
              // Counts at once, without the pause for typed amounts, since the empty amount is
              // marked as applied. Side, coin and currency stay as they are.
              applyFilters(DEFAULT_P2P_FILTERS)
              // The search lives outside the filters, so the defaults above don't empty it.
              setSearch('')
            }}
          />
        )}
        <View style={styles.grows} />
        <TextLink title={`${t('p2p.nav.appeals')} ›`} onPress={() => router.push('/p2p/appeals')} />
        <TextLink title={`${t('p2p.nav.blocked')} ›`} onPress={() => router.push('/p2p/blocked-users')} />
      </Row>
      <ListPickerModal
        visible={open === 'payment'}
        title={t('p2p.filter.payment')}
        options={[
          { value: '', label: t('p2p.home.allPayments') },
          ...payTypes.map(({ methodType, label }) => ({ value: methodType, label })),
        ]}
        selected={filters.payType}
        onClose={close}
        onSelect={(payType) => applyFilters({ ...filters, payType })}
      />
      <P2PFilterSheet
        visible={open === 'filters'}
        onClose={close}
        value={filters}
        onApply={applyFilters}
        payTypes={payTypes}
        levels={market.levels}
        fiat={fiat}
      />
    </View>
  )
}

/**
 * `side` starts from a width of 110 and grows into what the chips leave. `links` is at least 32
 * high whether or not the clearing link is there.
 */
const styles = StyleSheet.create({
  // Long words take two lines, or "Sell" would be too small to read.
  sides: { flexWrap: 'wrap', gap: spacing.sm, paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
  side: { flexGrow: 1, flexBasis: 110 },
  grows: { flex: 1, minWidth: 0 },
  controls: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
  line: { gap: spacing.sm },
  links: { gap: spacing.lg, minHeight: 32 },
})
