import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { Form } from '#/core/inputs/Form'
import { DialogCard } from '#/core/overlays/DialogCard'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Label, Num, Title } from '#/core/ui/text'
import { styleName, styleOf, type GiftCardStyle } from '#/features/gift-cards/giftCardDesigns'
import type { CreateForm } from './useCreateCard'

export function CreateSummary({ form, design }: { form: CreateForm; design: GiftCardStyle }) {
  const { t } = useTranslation()
  const { coin, typed, quantity, price } = form
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('giftCards.create.summary')}</Title>
      <LabelValueTable
        rows={[
          ...cardRows(design, typed || '0', coin, t),
          {
            label: t('common.quantity'),
            value:
              quantity > 1
                ? t('earn.giftCards.create.cardPlural', { quantity })
                : t('earn.giftCards.create.cardSingular', { quantity }),
          },
          {
            label: t('earn.giftCards.create.source'),
            value: t('earn.loans.spotWallet'),
            tone: 'gold',
          },
        ]}
      />
      <Total total={price.total} coin={coin} />
    </Card>
  )
}

const cardRows = (design: GiftCardStyle, amount: string, coin: string, t: TFunction) => [
  { label: t('earn.giftCards.create.design'), value: `${design.emoji} ${styleName(design, t)}` },
  { label: t('markets.forex.coin'), value: coin },
  { label: t('earn.giftCards.create.amountPerCardSummary'), value: `${amount} ${coin}` },
]

function Total({ total, coin }: { total: string; coin: string }) {
  const { t } = useTranslation()
  return (
    <>
      <Divider />
      <Row between style={styles.total}>
        <Label style={styles.totalName}>{t('common.total')}</Label>
        <Num fits tone="gold" size={17} weight="700" style={styles.shrinks}>
          {fmtAmount(total)} {coin}
        </Num>
      </Row>
    </>
  )
}

/** Asks for confirmation: what is listed is what is sent. */
export function CreateConfirmation({ form }: { form: CreateForm }) {
  const { t } = useTranslation()
  const { order } = form
  const design = styleOf(order?.style ?? '', 'birthday')
  return (
    <DialogCard
      visible={order !== undefined}
      onClose={form.callOff}
      title={t('giftCards.create.confirmTitle')}
    >
      {order && (
        <Form
          of={{ busy: form.busy }}
          button={t('earn.giftCards.tabCreate')}
          onSubmit={form.doCreate}
          onCancel={form.callOff}
        >
          <LabelValueTable
            rows={[
              ...cardRows(design, order.amount, order.coin, t),
              { label: t('common.quantity'), value: String(order.quantity) },
              ...(order.message
                ? [{ label: t('social.partnership.form.message'), value: order.message }]
                : []),
            ]}
          />
          <Total total={order.total} coin={order.coin} />
          <Label style={styles.note}>{t('giftCards.create.confirmDesc')}</Label>
        </Form>
      )}
    </DialogCard>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  title: { fontSize: 15 },
  total: { gap: spacing.md },
  totalName: { color: colors.text, fontSize: 14 },
  shrinks: { flexShrink: 1 },
  note: { lineHeight: 17 },
})
