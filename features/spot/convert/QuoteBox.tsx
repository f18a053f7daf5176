/*
 * Explains the convert form to the user: the current quote, what would be paid and received, and
 * why the button is closed. These components keep no state of their own. They draw what the
 * useConvert hook worked out, and a refresh tap goes back to it.
 */
import { StyleSheet, View } from 'react-native'
import { plain } from '#/core/format/amount'
import { writingProblem } from '#/core/inputs/amountReason'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { eightDecimals, rateText, type Conversion } from './convertRules'
import type { useConvert } from './useConvert'

/**
 * Taken from the hook's return value, so a renamed or removed field shows up here as a type error.
 */
type Form = ReturnType<typeof useConvert>

/**
 * The rate is undefined before the first quote and again once a quote is a minute old; the failure
 * text then takes its place, or the loading text if nothing failed. The countdown is compared with
 * undefined because 0 seconds is a value to show, and a plain truth test would drop that line.
 */
export function QuoteBox({ form }: { form: Form }) {
  const { t } = useTranslation()
  const { from, to, rate, seconds } = form
  return (
    <View style={[styles.box, styles.quote]}>
      <Row between style={styles.line}>
        <Label>{t('wallet.convert.rate')}</Label>
        {rate ? (
          <Num size={13} style={styles.figure}>
            {t('wallet.convert.rateLine', { from, rate: rateText(rate), to })}
          </Num>
        ) : (
          <Label style={styles.figure}>{form.quoteFailure ?? t('wallet.convert.loadingRate')}</Label>
        )}
      </Row>
      <Row between style={styles.line}>
        <Label>{t('wallet.convert.fee')}</Label>
        <Num size={13} tone="up">
          {t('wallet.convert.zeroFeeValue', { coin: from })}
        </Num>
      </Row>
      {seconds !== undefined && (
        <Row between style={styles.line}>
          <Label style={styles.name}>{t('wallet.convert.refreshLabel')}</Label>
          <Row style={styles.line}>
            <Label>{t('wallet.convert.refreshIn', { seconds })}</Label>
            <TextLink role="button" title={t('common.refresh')} onPress={form.refreshQuote} />
          </Row>
        </Row>
      )}
    </View>
  )
}

/**
 * The estimate is 0 while there is no good quote. It is shown as "--" so that nobody reads it as
 * receiving nothing.
 */
export function ConvertPreview({ conversion }: { conversion: Conversion }) {
  const { t } = useTranslation()
  const { from, to, amount, estimate } = conversion
  return (
    <View style={styles.box}>
      <Row between style={styles.line}>
        <Label>{t('p2p.orderNew.youPay')}</Label>
        <Num style={styles.figure}>
          {plain(amount)} {from}
        </Num>
      </Row>
      <Row between style={styles.line}>
        <Label>{t('wallet.withdraw.youReceive')}</Label>
        <Num tone="up" style={styles.figure}>
          {estimate.gt(0) ? `≈ ${eightDecimals(estimate)} ${to}` : '--'}
        </Num>
      </Row>
    </View>
  )
}

/** Tells why the button is disabled. */
export function ConvertHint({ form }: { form: Form }) {
  const { t } = useTranslation()
  // An "overBalance" problem arises only with a known balance, so the figure is there when that
  // hint needs it.
  const { from: coin, typed, available } = form
  const { problem } = form.check
  if (problem === 'sameCoin')
    return <Label style={styles.hint}>{t('wallet.convert.helperSameCoin', { coin })}</Label>
  // The balance is cut to eight decimals, as in the line above the amount field, so that both show
  // the same figure.
  if (problem === 'overBalance')
    return (
      <Label style={[styles.hint, styles.over]}>
        {t('wallet.convert.helperOverBalance', { coin, balance: available?.round(8, 0).toFixed() })}
      </Label>
    )
  // The field itself explains an amount that is written in a wrong way.
  if (problem === 'invalid' && typed !== '' && writingProblem(typed, t) === undefined)
    return <Label style={styles.hint}>{t('wallet.convert.helperEnterAmount')}</Label>
  // An empty field gets no hint, and neither does "unknown": the missing balance or rate is
  // already told where it would stand.
  return null
}

const styles = StyleSheet.create({
  box: { gap: spacing.sm, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  // Leaves room for the box's last line, which comes with the first quote.
  quote: { minHeight: 91 },
  line: { gap: spacing.sm },
  name: { flexShrink: 1 },
  figure: { flexShrink: 1, textAlign: 'right' },
  hint: { textAlign: 'center' },
  over: { color: colors.red },
})
