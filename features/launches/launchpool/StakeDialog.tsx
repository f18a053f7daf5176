import { StyleSheet } from 'react-native'
import { fmtSpendable, plain, positive } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Chip } from '#/core/inputs/Chip'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Label } from '#/core/ui/text'
import { CoinRoute } from './CoinRoute'
import type { StakeForm } from './useStake'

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
      <AmountField
        label={t('launchpool.amount')}
        note={`${t('launchpool.available')}: ${fmtSpendable(available)} ${pool?.stakeCoin ?? ''}`}
        value={typed}
        onChangeText={setTyped}
        max={available}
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
      <ErrorBox text={form.problem} />
      <Row style={styles.line}>
        <Button variant="outline" title={t('common.cancel')} onPress={form.close} style={styles.button} />
        <Button
          title={t('launchpool.stakeConfirm')}
          loading={form.busy}
          disabled={!positive(typed)}
          onPress={form.confirmPoolStake}
          style={styles.button}
        />
      </Row>
    </DialogCard>
  )
}

const styles = StyleSheet.create({
  line: { gap: spacing.sm },
  hint: { lineHeight: 17 },
  button: { flex: 1 },
})
