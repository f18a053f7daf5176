/*
 * Draws the form for staking on an option and keeps no state of its own. What is typed, chosen,
 * sent or refused comes in with `ticket`, and edits and presses go back through its functions. A
 * press on a chip therefore changes the draft, and the next render marks the chip that matches it.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { TransferLink } from '#/core/balances/TransferLink'
import { fmtSpendable, maxAmount } from '#/core/format/amount'
import { sanitizeNum } from '#/core/format/text'
import { AmountField } from '#/core/inputs/AmountField'
import { Chips } from '#/core/inputs/Chips'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { FloatingOutcome } from '#/core/ui/FloatingOutcome'
import { Row } from '#/core/ui/layout'
import { Loading } from '#/core/ui/states'
import { Label, Num, Span } from '#/core/ui/text'
import { fmtDuration } from './ticketRules'
import type { OptionTicketForm } from './useTicket'

interface OptionTicketProps {
  ticket: OptionTicketForm
  /** While no durations have come yet. */
  loading: boolean
  amountLabel: string
  /**
   * In USDT. A chip is marked when the typed amount, passed through `sanitizeNum`, has the same
   * text as its sum.
   */
  presets: readonly number[]
  /** What the chosen duration pays, in percent; 0 shows none. */
  payout: number
  /** Shows the payout of every duration, and offers to stake all there is. */
  full?: boolean
  /** What the stake may bring, and from which price. */
  children: ReactNode
}

/** The value of the chip "Max". Its sum would not do, since that may be one of the presets. */
const MAX = 'max'

/** The form for an option: its duration, the stake, and the buttons "Up" and "Down". */
export function OptionTicket(props: OptionTicketProps) {
  const { ticket, loading, amountLabel, presets, payout, full = false, children } = props
  const { t } = useTranslation()
  const { balance, offer, typed } = ticket
  // Undefined when nothing matches and the exchange has named no durations.
  // `String(chosen?.seconds)` is then 'undefined', the value of no chip, so none is marked.
  const { chosen } = offer
  // Without `full`, while the balance is unknown, or below 1 USDT there is no "Max" chip: a
  // balance of 0.80 offers none.
  const most = full && balance?.gte(1) ? maxAmount(balance, 0) : undefined
  // Gives false without `full` or for a ratio of 0, which the usual durations carry until the
  // exchange names its own; the chips turn that into undefined, so no note is drawn. A ratio of 85
  // reads "+85%". The green is left off the chosen chip.
  const payoutOf = (ratio: number, isChosen: boolean) =>
    full && ratio > 0 && <Span style={!isChosen && styles.payout}>+{ratio.toFixed(0)}%</Span>
  return (
    <View style={styles.ticket}>
      <Row between style={styles.balance}>
        <Label fits style={styles.name}>
          {t('options.balance')}
        </Label>
        <Row style={styles.balance}>
          <Num size={13}>{`${fmtSpendable(balance, 2)} USDT`}</Num>
          <TransferLink to="options" coin="USDT" />
        </Row>
      </Row>
      <Row between>
        <Label>{t('earn.page.duration')}</Label>
        {payout > 0 && <Num size={13} tone="up">{`+${payout.toFixed(0)}%`}</Num>}
      </Row>
      {loading ? (
        <Loading pad={5} />
      ) : (
        <Chips
          look="gold"
          options={offer.durations.map(({ seconds, profitRatio }) => ({
            value: String(seconds),
            label: fmtDuration(seconds, t),
            note: payoutOf(profitRatio, seconds === chosen?.seconds) || undefined,
          }))}
          value={String(chosen?.seconds)}
          onChange={(seconds) => ticket.chooseDuration(Number(seconds))}
        />
      )}
      <AmountField
        label={amountLabel}
        unit="USDT"
        value={typed}
        onChangeText={ticket.type}
        isSent={ticket.sending !== undefined}
      />
      <Chips
        wraps
        options={[
          ...presets.map((sum) => ({ value: String(sum), label: String(sum) })),
          ...(most ? [{ value: MAX, label: t('common.max'), golden: true }] : []),
        ]}
        value={sanitizeNum(typed)}
        onChange={(sum) => ticket.type(sum === MAX ? (most ?? '') : sum)}
      />
      <View style={styles.figures}>{children}</View>
      <FloatingOutcome problem={ticket.problem} success={ticket.success} onClose={ticket.clear}>
        <Row style={styles.buttons}>
          <Direction ticket={ticket} isUp />
          <Direction ticket={ticket} isUp={false} />
        </Row>
      </FloatingOutcome>
    </View>
  )
}

/**
 * While either order is being sent both buttons are disabled, so a second stake can't start, but
 * only the pressed one shows that it is loading.
 */
function Direction({ ticket, isUp }: { ticket: OptionTicketForm; isUp: boolean }) {
  const { t } = useTranslation()
  // The same texts as `side` in `useTicket`, so the button and the question after it use one word.
  // `label` gets the name without the arrow.
  const name = t(isUp ? 'wallet.orders.side.up' : 'wallet.orders.side.down')
  return (
    <Button
      variant={isUp ? 'primary' : 'danger'}
      title={`${isUp ? '▲' : '▼'} ${name}`}
      label={name}
      loading={ticket.sending === (isUp ? 'up' : 'down')}
      disabled={ticket.sending !== undefined}
      onPress={() => ticket.onOptionPress(isUp)}
      style={styles.button}
    />
  )
}

/**
 * `flex: 1` on both buttons gives them equal widths, however long their words are.
 */
const styles = StyleSheet.create({
  ticket: { gap: spacing.sm },
  name: { flexShrink: 1 },
  balance: { gap: spacing.md },
  payout: { color: colors.green },
  figures: { gap: 4, padding: spacing.sm, borderRadius: radius.md, backgroundColor: colors.surface },
  buttons: { gap: spacing.sm },
  button: { flex: 1 },
})
