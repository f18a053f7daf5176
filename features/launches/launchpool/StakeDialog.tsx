/*
 * Draws the dialog in which an amount is typed and staked in one pool. It keeps no state of its
 * own: the pool, the typed text and the balance come from `form`, and the buttons call back into
 * it. The dialog is visible for as long as `form.pool` is set, so closing it means clearing that
 * pool. The confirm button asks only for a positive amount; the comparison with the balance waits
 * until `confirmPoolStake`.
 */
import { StyleSheet } from 'react-native'
import { fmtSpendable, plain, positive } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Chip } from '#/core/inputs/Chip'
import { Form } from '#/core/inputs/Form'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { CoinRoute } from './CoinRoute'
import type { StakeForm } from './useStake'

/**
 * The percent chips need a known balance. Each replaces the typed text with its share: with 200
 * available, 25% puts 50 in the field.
 */
export function StakeDialog({ form }: { form: StakeForm }) {
  const { t } = useTranslation()
  const { pool, typed, setTyped, available } = form
  return (
    <DialogCard
      visible={pool !== undefined}
      onClose={form.close}
      title={pool?.name || pool?.rewardCoin || ''}
    >
      {pool && <CoinRoute pool={pool} />}
      <Form
        of={form}
        button={t('launchpool.stakeConfirm')}
        disabled={!positive(typed)}
        onSubmit={form.confirmPoolStake}
        onCancel={form.close}
      >
        <AmountField
          label={t('launchpool.amount')}
          note={`${t('launchpool.available')}: ${fmtSpendable(available)} ${pool?.stakeCoin ?? ''}`}
          value={typed}
          onChangeText={setTyped}
        />
        {available && (
          <Row style={styles.line}>
            {[25, 50, 75, 100].map((percent) => (
              <Chip
                key={percent}
                narrow
                label={`${percent}%`}
                onPress={() => setTyped(plain(available.times(percent).div(100)))}
              />
            ))}
          </Row>
        )}
        <Label style={styles.hint}>{t('launchpool.stakeHint')}</Label>
      </Form>
    </DialogCard>
  )
}

const styles = StyleSheet.create({
  line: { gap: spacing.sm },
  hint: { lineHeight: 17 },
})
