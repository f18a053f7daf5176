import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { fmtSpendable } from '#/core/format/amount'
import { IconInfo, IconWallet } from '#/core/icons/icons'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Chips } from '#/core/inputs/Chips'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { QuantityStepper } from '#/core/inputs/QuantityStepper'
import { OutflowStepUpFields } from '#/core/step-up/OutflowStepUpFields'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { Label, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { useSettled } from '#/core/ui/useSettled'
import { styleOf } from '#/features/gift-cards/giftCardDesigns'
import { GiftCardPreview } from '#/features/gift-cards/GiftCardPreview'
import { GIFT_CARD_COINS, isNoAmount, LONGEST_MESSAGE, MOST_AT_ONCE, QUICK_AMOUNTS } from './createRules'
import { CreateSummary } from './CreateSummary'
import { DesignPicker } from './DesignPicker'
import type { CreateForm } from './useCreateCard'

export function CreateTab({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  const { coin, typed, quantity, message, balance, price } = form
  const design = styleOf(form.style, 'birthday')
  return (
    <>
      <GiftCardPreview design={design} coin={coin} amount={typed} message={message} quantity={quantity} />
      <Form
        of={form}
        button={t('giftCards.create.createGiftCard')}
        disabled={!form.ready}
        onSubmit={form.submitCreate}
      >
        <Card style={styles.form}>
          <Labelled label={t('giftCards.create.cardDesign')}>
            <DesignPicker value={form.style} onChange={form.setStyle} />
          </Labelled>
          <Labelled label={t('markets.forex.coin')}>
            <Chips
              look="pale"
              wraps
              options={GIFT_CARD_COINS.map((one) => ({ value: one, label: one }))}
              value={coin}
              onChange={form.pickCoin}
            />
          </Labelled>
          <AmountPart form={form} />
          <Row between style={styles.quantity}>
            <View style={styles.grows}>
              <Label>{t('common.quantity')}</Label>
              <Label style={styles.hint}>{t('giftCards.create.quantityHint')}</Label>
            </View>
            <QuantityStepper value={quantity} onChange={form.setQuantity} least={1} most={MOST_AT_ONCE} />
          </Row>
          <MessagePart form={form} />
          <Row style={styles.info}>
            <IconInfo size={16} color={colors.textSecondary} />
            <Label style={styles.infoText}>{t('giftCards.create.secretKeyInfo')}</Label>
          </Row>
        </Card>
        <Card style={styles.balance}>
          <Row between style={styles.balanceRow}>
            <Row style={styles.balanceName}>
              <IconWallet size={18} color={colors.green} />
              <Label style={styles.shrinks}>{t('giftCards.create.spotWalletBalance')}</Label>
            </Row>
            <Num fits tone={price.insufficient ? 'down' : 'plain'} style={styles.shrinks}>
              {balance ? `${fmtSpendable(balance)} ${coin}` : '—'}
            </Num>
          </Row>
          <TextLink title={t('giftCards.create.manageSpotWallet')} onPress={() => router.push('/wallet')} />
        </Card>
        <CreateSummary form={form} design={design} />
        <OutflowStepUpFields su={form.stepUp} testPrefix="giftcard" />
      </Form>
    </>
  )
}

function AmountPart({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  const { typed, quantity, coin } = form
  // No error while the user is typing: a lone "." may become ".5".
  const settled = useSettled(typed, 800)
  const isWrong = settled === typed && isNoAmount(typed)
  return (
    <View style={styles.amount}>
      <AmountField
        label={quantity > 1 ? t('earn.giftCards.create.amountPerCardSummary') : t('common.sum')}
        value={typed}
        onChangeText={form.type}
        unit={coin}
        error={isWrong ? amountReason(typed, t('markets.margin.toasts.enterValidAmount'), t) : null}
      />
      <Chips
        look="pale"
        wraps
        options={QUICK_AMOUNTS.map((one) => ({ value: one, label: one }))}
        value={typed}
        onChange={form.type}
      />
    </View>
  )
}

function MessagePart({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  const label = t('earn.giftCards.create.messageOptional')
  return (
    <Labelled
      label={label}
      note={
        <Label>
          {form.message.length}/{LONGEST_MESSAGE}
        </Label>
      }
    >
      <Input
        aria-label={label}
        value={form.message}
        onChangeText={form.setMessage}
        maxLength={LONGEST_MESSAGE}
        autoCapitalize="sentences"
        placeholder={t('giftCards.create.messagePlaceholder')}
      />
    </Labelled>
  )
}

const styles = StyleSheet.create({
  form: { gap: spacing.lg },
  amount: { gap: spacing.sm },
  quantity: { gap: spacing.md },
  grows: { flex: 1, gap: 2 },
  hint: { fontSize: 11 },
  info: { gap: spacing.sm, alignItems: 'flex-start' },
  infoText: { flex: 1, lineHeight: 17 },
  balance: { gap: spacing.sm },
  balanceRow: { gap: spacing.md },
  balanceName: { gap: spacing.sm, flexShrink: 1 },
  shrinks: { flexShrink: 1 },
})
