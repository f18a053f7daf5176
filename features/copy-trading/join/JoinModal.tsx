/*
 * Shows the sheet in which the user sets a budget and a limit per trade for copying one trader.
 * JoinModal chooses between a closed sheet, a notice for a paused trader and JoinForm, and keeps
 * the sheet open while the join runs. JoinForm mainly draws: the typed text, the checks and the
 * request come from useJoin, whose result is handed to Form as a whole. Submitting calls review,
 * which asks for confirmation before anything is sent.
 */
import { StyleSheet, View } from 'react-native'
import { useIsRunning } from '#/core/actions/running'
import { closedReason } from '#/core/api/failure'
import { TransferLink } from '#/core/balances/TransferLink'
import { fmtSpendable } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { radius, colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { GoldNote, LoadFailed } from '#/core/ui/states'
import { Body, Label, Num } from '#/core/ui/text'
import { nameOf } from '#/features/copy-trading/copyFigures'
import type { CopyTrader } from '#/features/copy-trading/copyRows'
import { perTradeHint } from './joinRules'
import { joinAction, useJoin } from './useJoin'

interface JoinModalProps {
  /** The trader to copy; without one the sheet is closed. */
  trader: CopyTrader | undefined
  /**
   * Has to clear the trader in the parent, since that is what hides the sheet. The join action
   * gets it too, as its clearForm.
   */
  onClose: () => void
}

/** Sets money of the futures wallet aside for a trader's positions. */
export function JoinModal({ trader, onClose }: JoinModalProps) {
  const { t } = useTranslation()
  // The sheet can't be closed while the request runs: a refusal shows in it.
  const busy = useIsRunning(joinAction(trader))
  const name = trader && nameOf(trader.nickname, trader.id, t)
  // JoinForm is mounted only for a trader who isn't paused, so useJoin and its queries don't run
  // behind the notice. The typed amounts live in that form: once the trader is cleared they are
  // gone, and the next opening starts with empty fields.
  return (
    <BottomSheet
      visible={trader !== undefined}
      title={t('social.copyTrading.followModal.title', { name })}
      onClose={() => {
        // The action itself lives further down in JoinForm, so busy is found by the name that
        // joinAction gives to both. If the names differed, the sheet could be closed in the middle
        // of a request.
        if (!busy) onClose()
      }}
    >
      {trader?.isPaused && (
        <View style={styles.form}>
          <GoldNote text={t('social.copyTrading.leadDetails.notAvailableBanner')} />
          <Button variant="outline" title={t('common.close')} onPress={onClose} />
        </View>
      )}
      {trader && !trader.isPaused && <JoinForm trader={trader} onClose={onClose} />}
    </BottomSheet>
  )
}

function JoinForm({ trader, onClose }: { trader: CopyTrader; onClose: () => void }) {
  const { t } = useTranslation()
  const form = useJoin(trader, onClose)
  const { balance, check, followed, unread } = form
  // Each note is also its own React key below, so no two of these texts may be the same.
  const notes = [
    t('social.copyTrading.followModal.proportionalNote'),
    t('copyTrading.join.mirrorNote'),
    t('copyTrading.join.unfollowNote'),
  ]
  // The hint for one trade is only a placeholder, rounded to whole coins: a budget of 333 shows
  // 67, but a field left empty sends the exact fifth, 66.6. When queries are unread, the message
  // gives the reason of the first one, while a retry refetches all of them.
  return (
    <Form
      of={form}
      button={followed ? t('copyTrading.followingState') : t('copyTrading.join.cta')}
      disabled={!form.ready}
      onSubmit={form.review}
    >
      <Body style={styles.lead}>{t('copyTrading.join.subtitle')}</Body>
      <View style={styles.field}>
        <AmountField
          label={t('social.copyTrading.followModal.totalBudget')}
          placeholder={t('social.copyTrading.followModal.totalBudgetPlaceholder')}
          {...form.budgetField}
          max={balance}
          decimals={2}
        />
        <Label style={styles.hint}>{t('copyTrading.join.totalBudgetHint')}</Label>
      </View>
      <View style={styles.field}>
        <AmountField
          label={t('social.copyTrading.followModal.perTradeAmount')}
          note={t('social.copyTrading.followModal.perTradeOptional')}
          placeholder={perTradeHint(check.budget)}
          {...form.perTradeField}
        />
        <Label style={styles.hint}>{t('social.copyTrading.followModal.perTradeHint')}</Label>
      </View>
      <Row between style={styles.balance}>
        <Label style={styles.balanceName}>{t('copyTrading.join.contractBalance')}</Label>
        <Row style={styles.balance}>
          <Num tone={check.over ? 'down' : 'plain'}>{fmtSpendable(balance, 2)} USDT</Num>
          <TransferLink to="futures" coin="USDT" />
        </Row>
      </Row>
      {unread.length > 0 && (
        <LoadFailed
          text={closedReason(unread[0]?.error)}
          retrying={unread.some(({ isFetching }) => isFetching)}
          onRetry={() => unread.forEach((query) => void query.refetch())}
        />
      )}
      <View style={styles.notes}>
        {notes.map((note) => (
          <Label key={note} style={styles.note}>
            • {note}
          </Label>
        ))}
      </View>
    </Form>
  )
}

/**
 * The balance style is used for the outer row and again for the amount with its link, so a new gap
 * moves both.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.md },
  lead: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
  field: { gap: 6 },
  hint: { color: colors.textMuted, letterSpacing: 0 },
  balance: { gap: spacing.md },
  balanceName: { flexShrink: 1 },
  notes: { gap: 6, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  note: { letterSpacing: 0, lineHeight: 17 },
})
