/*
 * Draws the form for buying a coin with fiat money: the sum and its currency, the coin, the price
 * and the button. It holds no state of its own; the typed sum, the quote, the estimate and the
 * submit handler come from the form object, and the currency, coin and mode from the gateway
 * inside it. A change made here goes through their setters and comes back as new props. The mode
 * decides the wording and whether the partner's badge is shown.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { sanitizeNum } from '#/core/format/text'
import { Chips } from '#/core/inputs/Chips'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Labelled, Row, useNameId } from '#/core/ui/layout'
import { isFirstRead, isUnread } from '#/core/ui/QueryView'
import { Label, Pill, Title } from '#/core/ui/text'
import { rateText } from '#/features/wallet/fiat/fiatRules'
import { FiatSelector } from '#/features/wallet/fiat/FiatSelector'
import { RateBox } from '#/features/wallet/fiat/RateBox'
import { PRESETS } from './buyRules'
import type { BuyForm } from './useBuy'

export function BuyCard({ form }: { form: BuyForm }) {
  const { t } = useTranslation()
  const nameId = useNameId()
  const { gateway, typed, problem } = form
  const { mode, fiat, coins, coin, setCoin } = gateway
  const viaBanxa = mode === 'banxa'
  // The first match wins, so a problem with the sum is named before a missing price. The missing
  // price is mentioned here just for the manual mode. With neither, the note says where the button
  // will lead, which depends on the mode.
  const note = () => {
    if (problem === 'invalid') return t('wallet.fiatDeposit.enterAmountToContinue')
    if (problem === 'belowMinimum') return t('wallet.fiatDeposit.minAmount', { fiat })
    if (!viaBanxa && isUnread(form.quote)) return t('trading.orderForm.noMarketPrice')
    return t(viaBanxa ? 'wallet.fiatDeposit.redirectBanxaNote' : 'wallet.fiatDeposit.redirectGatewayNote')
  }
  // Presets are matched as text: a preset of 100 would have the value "100", compared with the
  // cleaned form of what was typed. So a sum entered by hand can light up its chip too, and
  // pressing a chip simply fills the input.
  return (
    <Card style={styles.card}>
      <Row between>
        <Title style={styles.title}>{t('wallet.fiatDeposit.buyOrder')}</Title>
        {viaBanxa && <Pill tone="up" text={t('wallet.fiatDeposit.viaBanxa')} style={styles.badge} />}
      </Row>
      <Form
        of={{ busy: form.busy, problem: form.error, success: form.success }}
        button={t(viaBanxa ? 'wallet.fiatDeposit.buyCoinViaBanxa' : 'wallet.fiatDeposit.buyCoin', {
          crypto: coin,
        })}
        disabled={!form.ready}
        onSubmit={form.handleBuy}
      >
        <View style={styles.field}>
          <Label id={nameId} style={styles.capitals}>
            {t('wallet.fiatDeposit.iWantToPay')}
          </Label>
          <Row style={styles.money}>
            <FiatSelector gateway={gateway} />
            <View style={styles.amount}>
              <Input
                value={typed}
                onChangeText={form.setTyped}
                placeholder="0.00"
                aria-label={t('wallet.fiatDeposit.amount')}
                aria-labelledby={nameId}
                keyboardType="decimal-pad"
              />
            </View>
          </Row>
          <Chips
            options={PRESETS.map((sum) => ({ value: `${sum}`, label: fmtAmount(sum) }))}
            value={sanitizeNum(typed)}
            onChange={form.setTyped}
          />
        </View>
        <Labelled label={t('wallet.fiatDeposit.iWillReceive')}>
          <Chips options={coins.map((value) => ({ value, label: value }))} value={coin} onChange={setCoin} />
        </Labelled>
        <Price form={form} />
      </Form>
      <Label style={styles.note}>{note()}</Label>
    </Card>
  )
}

/**
 * Works out the texts for the price box. The figures for fee and coins are taken from the form's
 * estimate and are not computed again here.
 */
function Price({ form }: { form: BuyForm }) {
  const { t } = useTranslation()
  const { quote, estimate, gateway } = form
  const { mode, fiat, coin: crypto } = gateway
  // The dots stand for the first read alone; during a later refetch the earlier rate stays
  // visible. A missing quote or a rate of zero or less counts as not available, so that no price
  // of 0 is shown.
  const rate = () => {
    if (isFirstRead(quote)) return '…'
    if (!quote.data || quote.data.rate <= 0) return t('wallet.fiatDeposit.na')
    return t('wallet.fiatDeposit.rateLine', { crypto, rate: rateText(quote.data.rate), fiat })
  }
  // The test is for undefined, so an estimate of zero coins would still be shown as a number.
  // While any fetch runs, the result line shows dots in place of this text, so that an amount from
  // the earlier price is not taken for the current one.
  const received = estimate.coins === undefined ? t('wallet.fiatDeposit.na') : `${estimate.coins} ${crypto}`
  return (
    <RateBox
      query={quote}
      lines={[
        { label: t('wallet.fiatDeposit.exchangeRate'), value: rate() },
        {
          label: t('wallet.fiatDeposit.feeWithPercent', { percent: estimate.feePercent }),
          value: `${estimate.fee} ${fiat}`,
        },
      ]}
      result={{
        label: t('wallet.fiatDeposit.youWillReceive'),
        value: quote.isFetching ? '…' : received,
      }}
      note={mode === 'banxa' && t('wallet.fiatDeposit.finalRateBanxa')}
    />
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  title: { flexShrink: 1, fontSize: 15 },
  badge: { alignSelf: 'center' },
  field: { gap: spacing.md },
  capitals: { textTransform: 'uppercase' },
  money: { alignItems: 'flex-start', gap: spacing.sm },
  amount: { flex: 1, minWidth: 0 },
  note: { color: colors.textMuted, textAlign: 'center', lineHeight: 17 },
})
