/*
 * Tells in a dialog how a settled option ended, with its profit or loss, stake and prices. The
 * result picks the sign, title and colours from one table, and the figures are shown as the order
 * carries them. It keeps no state of its own: the parent decides on `visible`, and the shade, the
 * button and the overlay's close request all lead to the same `onClose`.
 */
import { StyleSheet, View } from 'react-native'
import { fmtExactPrice, fmtPrice, fmtSignedPnl } from '#/core/format/numbers'
import { usdtPair } from '#/core/format/text'
import { Overlay } from '#/core/overlays/Overlay'
import { Shade } from '#/core/overlays/Shade'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Divider, Row } from '#/core/ui/layout'
import { Body, Label, Num, Text, Title } from '#/core/ui/text'
import { useInsets } from '#/core/ui/useInsets'
import type { OptionOrder, OptionResult } from '#/features/options/optionRecords'
import { DirectionPill } from '#/features/options/orders/OrderLine'

/**
 * `satisfies` makes the type checker demand an entry for each result, while `as const` keeps
 * titles and tones as literal types, not plain strings.
 */
const looks = {
  TIE: { sign: '⚖️', title: 'options.tied', ink: colors.textSecondary, tone: 'muted' },
  WIN: { sign: '🎉', title: 'options.won', ink: colors.green, tone: 'up' },
  LOSE: { sign: '💔', title: 'options.lost', ink: colors.red, tone: 'down' },
} as const satisfies Record<OptionResult, object>

/**
 * The order is needed even while the dialog is hidden. SettledOrders therefore keeps the last
 * result after closing and changes only `visible`.
 */
interface OptionResultModalProps {
  order: OptionOrder
  visible: boolean
  onClose: () => void
}

export function OptionResultModal({ order, visible, onClose }: OptionResultModalProps) {
  const { t } = useTranslation()
  const { top, bottom } = useInsets()
  // The type leaves `result` open because running orders have none. Settled orders from mapOrder
  // carry one, so the neutral look of a tie is just the fallback.
  const { result = 'TIE', direction, amount, openPrice, closePrice, pnl } = order
  const { sign, title, ink, tone } = looks[result]
  // The centring view lies over the shade and fills the screen. With `box-none` it takes no
  // touches itself, so a tap beside the card still reaches the shade and closes the dialog. The
  // tone of the closing price follows the result, not the movement: a SELL that goes from 64000 to
  // 63900 wins and shows the lower price in the 'up' tone.
  return (
    <Overlay visible={visible} onRequestClose={onClose} label={t(title)}>
      <Shade onPress={onClose} />
      <View
        pointerEvents="box-none"
        style={[styles.centre, { paddingTop: top + spacing.lg, paddingBottom: bottom + spacing.lg }]}
      >
        <View style={styles.card}>
          <Text aria-hidden fixed style={styles.sign}>
            {sign}
          </Text>
          <Title style={[styles.centred, { color: ink }]}>{t(title)}</Title>
          <Num fits size={26} tone={tone} style={styles.centred}>
            {`${fmtSignedPnl(pnl).text} USDT`}
          </Num>
          <Divider />
          <Row between style={styles.line}>
            <Body style={styles.bold}>{usdtPair(order.symbol)}</Body>
            <DirectionPill isUp={direction === 'BUY'} />
          </Row>
          <Row between style={styles.line}>
            <Label>{t('options.investment')}</Label>
            <Num size={13}>{`${fmtPrice(amount, 2)} USDT`}</Num>
          </Row>
          <Row between style={styles.line}>
            <Label>{t('markets.forexPositions.openToClose')}</Label>
            <Row style={styles.prices}>
              <Num size={13}>{fmtExactPrice(openPrice)}</Num>
              <Num size={13}>→</Num>
              <Num size={13} tone={result === 'WIN' ? 'up' : 'down'}>
                {fmtExactPrice(closePrice)}
              </Num>
            </Row>
          </Row>
          <Button title={t('nav.onboarding.done')} onPress={onClose} style={styles.done} />
        </View>
      </View>
    </Overlay>
  )
}

/**
 * The card takes the full width within the side padding, but at most 360, so it stays compact on
 * wide screens.
 */
const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: spacing.xl },
  card: {
    width: '100%',
    maxWidth: 360,
    gap: spacing.md,
    padding: spacing.xl,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.xl,
    backgroundColor: colors.card,
  },
  sign: { fontSize: 44, textAlign: 'center' },
  centred: { textAlign: 'center' },
  line: { flexWrap: 'wrap', columnGap: spacing.md },
  bold: { fontFamily: type.sansBold },
  prices: { gap: 4 },
  done: { marginTop: spacing.sm },
})
