/*
 * Takes the collateral, the loan in USDT and the term for one offer. `useBorrow` holds the entries
 * and supplies the quote and the liquidation price; the component shows them and hands every edit
 * back through `change`. The quote feeds the table, the loan field's placeholder and its maximum.
 * Signed out, the button reads as a login but still calls `form.submit`.
 */
import type { Big } from 'big.js'
import { StyleSheet, View } from 'react-native'
import { fmtSpendable, plain } from '#/core/format/amount'
import { fmtPrice } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Divider } from '#/core/ui/layout'
import type { LoanConfig } from '#/features/loans/loanRecords'
import { longestTerm } from './borrowRules'
import { useBorrow } from './useBorrow'

interface BorrowFormProps {
  config: LoanConfig
  /** The spot wallet's balance of the coin, once that is known. */
  available: Big | undefined
  onClose: () => void
}

/**
 * A maximum is offered only when there is something to fill in: the collateral needs a known
 * balance above zero, the loan needs a quote. The loan's maximum is written with two places, so
 * 1234.5 goes in as `1234.50`.
 */
export function BorrowForm({ config, available, onClose }: BorrowFormProps) {
  const { t } = useTranslation()
  const form = useBorrow(config, onClose)
  // Each field passes only its own key, such as `{ term: '45' }`, and counts on `change` to keep
  // the others. While `isWaiting` is set without a quote, the table already stands, with `…` for
  // both values. `liquidation` is a text, and an empty one hides its box.
  const { entries, change, quote, isWaiting, liquidation } = form
  const coin = config.coinName
  const termLabel = t('loans.termLabel', { max: longestTerm(config) })
  return (
    <Form
      of={form}
      button={form.signedIn ? t('earn.loans.borrow') : t('common.login')}
      onSubmit={form.submit}
      onCancel={onClose}
    >
      <Divider />
      <AmountField
        label={t('loans.collateralLabel', { coin })}
        note={`${t('common.available')}: ${fmtSpendable(available)} ${coin}`}
        unit={coin}
        value={entries.collateral}
        onChangeText={(collateral) => change({ collateral })}
        onMax={available?.gt(0) ? () => change({ collateral: plain(available) }) : undefined}
        maxLabel={t('common.max')}
      />
      {(quote || isWaiting) && (
        <View style={styles.box}>
          <LabelValueTable
            rows={[
              { label: t('loans.priceLabel'), value: quote ? `$${fmtPrice(quote.price)}` : '…' },
              {
                label: t('loans.maxBorrowable'),
                value: quote ? `$${quote.max.toFixed(2)}` : '…',
                tone: 'up',
              },
            ]}
          />
        </View>
      )}
      <AmountField
        label={t('loans.borrowLabel')}
        unit="USDT"
        placeholder={quote?.max.toFixed(2) ?? '0.00'}
        value={entries.borrow}
        onChangeText={(borrow) => change({ borrow })}
        onMax={quote && (() => change({ borrow: quote.max.toFixed(2) }))}
        maxLabel={t('common.max')}
      />
      <TextField
        label={termLabel}
        value={entries.term}
        onChangeText={(term) => change({ term })}
        placeholder="30"
        keyboardType="number-pad"
      />
      {liquidation !== '' && (
        <View style={styles.box}>
          <LabelValueTable
            rows={[{ label: t('loans.liquidationPrice'), value: `$${liquidation}`, tone: 'down' }]}
          />
        </View>
      )}
    </Form>
  )
}

const styles = StyleSheet.create({
  box: {
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
})
