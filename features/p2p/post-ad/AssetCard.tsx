/*
 * Lets the user choose the side, the coin and the fiat currency of an ad. The choices offered come
 * from two queries with fixed lists to fall back on, and a choice goes to the shared draft through
 * `change`. Editing an existing ad locks the side and the coin, while the fiat can still be
 * changed.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Segmented } from '#/core/inputs/Segmented'
import { Selector } from '#/core/inputs/Selector'
import { ListPickerModal } from '#/core/overlays/ListPickerModal'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import { FALLBACK_P2P_COINS, known, p2pCoinsQuery, p2pFiatsQuery } from '#/features/p2p/market/currencies'
import type { PostAd } from './usePostAd'

/**
 * Handed to `known` beside the fetched codes, so that the fiat picker has something to offer while
 * the query has no data.
 */
export const FALLBACK_AD_FIATS = 'USD EUR GBP CNY JPY INR TRY BRL AED NGN VND'.split(' ')

/**
 * Codes such as "EUR" are the same in all languages, so the code itself serves as value and label.
 */
const asOptions = (codes: readonly string[]) => codes.map((value) => ({ value, label: value }))

/** Buying or selling, what, and for which money. */
export function AssetCard({ form }: { form: PostAd }) {
  const { t } = useTranslation()
  // One state for both pickers, so the two can never be open together. Undefined means that both
  // are closed.
  const [open, setOpen] = useState<'coin' | 'fiat'>()
  const { isEdit, draft, change } = form
  const { side, coin, fiat } = draft
  // `data` is undefined until the first answer arrives, and the fallback list is passed along for
  // that case.
  const coins = known(useQuery(p2pCoinsQuery).data, FALLBACK_P2P_COINS)
  // The fiat query gives records rather than plain codes, so the codes are taken out first. The
  // optional chaining leaves undefined as it is, which `known` receives in place of a list.
  const fiats = known(
    useQuery(p2pFiatsQuery).data?.map(({ code }) => code),
    FALLBACK_AD_FIATS,
  )
  const close = () => setOpen(undefined)
  const [asset, currency] = [t('p2p.postAd.asset'), t('trading.mobileTopBar.tabs.fiat')]
  return (
    <Card style={styles.card}>
      <Labelled label={t('p2p.postAd.iWantTo')}>
        <View style={isEdit && styles.locked}>
          <Segmented
            value={side}
            onChange={(next) => {
              // The dimmed style around the control does not stop presses, so the lock for an
              // existing ad has to be here. Without it an edit could switch the side.
              if (!isEdit) change({ side: next })
            }}
            toneFor={(one) => (one === 'buy' ? 'up' : 'down')}
            options={[
              { value: 'buy', label: t('p2p.buy') },
              { value: 'sell', label: t('p2p.sell') },
            ]}
          />
        </View>
        {isEdit && <Label>{t('p2p.postAd.directionLocked')}</Label>}
      </Labelled>
      <Row style={styles.pair}>
        <Labelled label={asset} style={[styles.half, isEdit && styles.locked]}>
          <Selector framed name={`${asset}: ${coin}`} disabled={isEdit} onPress={() => setOpen('coin')}>
            <Body style={styles.half}>{coin}</Body>
          </Selector>
        </Labelled>
        <Labelled label={currency} style={styles.half}>
          <Selector framed name={`${currency}: ${fiat}`} onPress={() => setOpen('fiat')}>
            <Body style={styles.half}>{fiat}</Body>
          </Selector>
        </Labelled>
      </Row>
      <ListPickerModal
        visible={open === 'coin'}
        title={t('p2p.postAd.selectAsset')}
        options={asOptions(coins)}
        selected={coin}
        onClose={close}
        onSelect={(next) => change({ coin: next })}
      />
      <ListPickerModal
        visible={open === 'fiat'}
        title={t('p2p.postAd.selectFiat')}
        options={asOptions(fiats)}
        selected={fiat}
        onClose={close}
        onSelect={(next) => change({ fiat: next })}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  pair: { alignItems: 'flex-start', gap: spacing.md },
  half: { flex: 1 },
  locked: { opacity: 0.5 },
})
