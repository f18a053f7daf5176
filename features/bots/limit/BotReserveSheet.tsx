/*
 * Draws the sheet in which a spending limit is typed before a bot starts or restarts. The outer
 * component supplies the frame and its kicker and passes its other props on to the inner form,
 * which leaves the typed values and the submission to `useReserve`. Submitting runs
 * `confirmStartOrRestart`, while cancelling and dismissing both end in the caller's `onClose`, so
 * the caller owns the visibility.
 */
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import type { BotListRow } from '#/features/bots/botRecords'
import { CcForm } from '#/features/bots/console/CcForm'
import { cc } from '#/features/bots/console/palette'
import { TerminalField } from '#/features/bots/console/TerminalField'
import { MicroLabel, Prose } from '#/features/bots/console/texts'
import { useReserve, type ReserveMode } from './useReserve'

interface ReserveFormProps {
  row: BotListRow
  mode: ReserveMode
  onClose: () => void
  /** Gets the id of the bot that runs after a restart, which may be a new one. */
  onRestarted: ((botId: string) => void) | undefined
}

interface BotReserveSheetProps extends ReserveFormProps {
  visible: boolean
  title: string
}

/** Asks for a spending limit before a bot starts or restarts. */
export function BotReserveSheet({ visible, title, ...form }: BotReserveSheetProps) {
  const { t } = useTranslation()
  const deed = t(form.mode === 'restart' ? 'bots.actions.restartBot' : 'bots.actions.startBot')
  return (
    <BottomSheet
      visible={visible}
      onClose={form.onClose}
      title={title}
      kicker={<MicroLabel color={cc.lime}>{ofSubject(deed, `#${form.row.instance.id}`, t)}</MicroLabel>}
    >
      <ReserveForm {...form} />
    </BottomSheet>
  )
}

function ReserveForm({ row, mode, onClose, onRestarted }: ReserveFormProps) {
  const { t } = useTranslation()
  // The hook takes its first coin and amount from the row once, when this form mounts. Another bot
  // therefore needs a fresh mount, which the key on the sheet in `useLimitSheet` gives.
  const form = useReserve(row, mode, onClose, onRestarted)
  // Changes the texts alone: a recurring buy is told that it needs a limit and sees 100 as a
  // sample amount, while other types, and a row without a strategy, get the optional wording.
  // Whether the input passes is up to `checkSpendingLimit` on submit.
  const isNeeded = row.strategy?.type === 'RECURRING_BUY'
  return (
    <CcForm
      of={form}
      button={t(mode === 'restart' ? 'bots.hub.restart' : 'bots.actions.start')}
      onSubmit={form.confirmStartOrRestart}
      onCancel={onClose}
    >
      <Prose color={cc.dim}>{t(isNeeded ? 'bots.reserve.needed' : 'bots.reserve.optional')}</Prose>
      <TerminalField
        label={t('bots.create.fieldReserveCoin')}
        placeholder="USDT"
        autoCapitalize="characters"
        autoCorrect={false}
        value={form.coin}
        onChangeText={form.setCoin}
      />
      <TerminalField
        label={t('bots.create.fieldReserveAmount')}
        placeholder={isNeeded ? '100' : t('bots.reserve.optionalHint')}
        keyboardType="decimal-pad"
        value={form.amount}
        onChangeText={form.setAmount}
      />
    </CcForm>
  )
}
