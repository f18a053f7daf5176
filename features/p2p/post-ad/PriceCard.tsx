/*
 * Lets the user set either a fixed price in the ad's fiat or a margin in percent on the market
 * price. The mode in the draft decides which of the two fields is drawn, and edits go back through
 * `change`.
 */
import { StyleSheet } from 'react-native'
import { AmountField } from '#/core/inputs/AmountField'
import { Input } from '#/core/inputs/Input'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Labelled } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import type { PostAd } from './usePostAd'

export function PriceCard({ form: { draft, change } }: { form: PostAd }) {
  const { t } = useTranslation()
  // Price and margin are separate fields of the draft, and switching the mode passes on
  // `priceMode` alone. Code that reads the draft must therefore look at the mode first, as a price
  // may still be there in floating mode.
  const { priceMode, price, margin, fiat } = draft
  // Used twice: as the visible label and as the input's name for screen readers.
  const marginName = t('p2p.postAd.floatMargin')
  return (
    <Card style={styles.card}>
      <Labelled label={t('p2p.postAd.priceType')}>
        <Segmented
          value={priceMode}
          onChange={(next) => change({ priceMode: next })}
          options={[
            { value: 'fixed', label: t('earn.giftCards.create.fixed') },
            { value: 'floating', label: t('p2p.postAd.floating') },
          ]}
        />
      </Labelled>
      {priceMode === 'fixed' ? (
        <AmountField
          label={t('p2p.postAd.fixedPrice')}
          unit={fiat}
          value={price}
          onChangeText={(typed) => change({ price: typed })}
        />
      ) : (
        <Labelled label={marginName}>
          <Input
            aria-label={marginName}
            placeholder="0"
            // The usual text keyboard: those for amounts lack the minus that a price below the market needs.
            value={margin}
            onChangeText={(typed) => change({ margin: typed })}
            rightSlot={<Label>%</Label>}
          />
          <Label>{t('p2p.postAd.floatHint')}</Label>
        </Labelled>
      )}
    </Card>
  )
}

const styles = StyleSheet.create({ card: { gap: spacing.lg } })
