/*
 * Turns a bot's state into the row of things that can be done with it. Each button asks the rule
 * functions for itself, so several can stand together, and a state without start, restart or stop
 * gets an idle note instead. Presses go four ways: straight to the start action, to a sheet that
 * the caller passes in, to a question that must be confirmed, or to the create page. Start,
 * restart, stop and archive share one acting flag, so while this bot is busy all four show as
 * loading.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { useIsActing, useStartBot } from '#/features/bots/botActions'
import type { BotDetail } from '#/features/bots/botRecords'
import {
  archiveActionKind,
  canRestartBot,
  canStartBot,
  isTerminalState,
  STOPPABLE_STATES,
} from '#/features/bots/botRules'
import { CcButton } from '#/features/bots/console/CcButton'
import { cc, ccRadius, ccSpace } from '#/features/bots/console/palette'
import { Mono } from '#/features/bots/console/texts'
import { useArchiveQuestion, useStopQuestion } from '#/features/bots/questions'
import type { MonitorSheets } from './useMonitorSheets'

/** What can be done with this bot in its state. */
export function MonitorActions({ bot, sheets }: { bot: BotDetail; sheets: MonitorSheets }) {
  const { t } = useTranslation()
  const { instance, strategy } = bot
  const { id, state } = instance
  const acting = useIsActing(id)
  // Only a paused bot takes this path and resumes with an empty request. From the other startable
  // states the start button opens the limit sheet first.
  const resume = useStartBot(id, {
    failureTitle: () => t('bots.actions.startFailedTitle'),
  })
  const confirmStop = useStopQuestion(bot, t('bots.actions.stopBot'))
  const confirmArchive = useArchiveQuestion(instance, () => router.dismissTo('/bots'))
  // Without a kind the last removing button is hidden. Both kinds run the same question and differ
  // here only in the label.
  const kind = archiveActionKind(state)
  // Clone, archive and publish don't count here, so the idle note can stand above those buttons.
  const isIdle = !canStartBot(state) && !canRestartBot(state) && !STOPPABLE_STATES.has(state)

  return (
    <View style={styles.actions}>
      {canStartBot(state) && (
        <CcButton
          icon="▶"
          label={t('bots.actions.start')}
          loading={acting}
          onPress={() => (state === 'PAUSED' ? resume.run({}) : sheets.askLimit(bot, 'start'))}
        />
      )}
      {canRestartBot(state) && (
        <CcButton
          icon="↻"
          label={t('bots.actions.restartBot')}
          loading={acting}
          onPress={() => sheets.askLimit(bot, 'restart')}
        />
      )}
      {STOPPABLE_STATES.has(state) && (
        <CcButton
          variant="outline"
          tone="red"
          icon="■"
          label={t('bots.actions.stopBot')}
          loading={acting}
          onPress={confirmStop}
        />
      )}
      {isIdle && (
        <View style={styles.idle}>
          <Mono size={12} color={cc.faint} style={styles.capitals}>
            {t('bots.monitor.idle')}
          </Mono>
        </View>
      )}
      {strategy && isTerminalState(state) && (
        <CcButton
          variant="outline"
          tone="cyan"
          icon="⧉"
          label={t('bots.monitor.clone')}
          onPress={() => {
            // Both values go into a query string, so they must be encoded: BTC/USDT becomes
            // BTC%2FUSDT, and an & or # inside the params can't cut the address short. Empty
            // params become {}, which keeps the clone value readable as JSON.
            const [symbol, params] = [strategy.symbol, strategy.params || '{}'].map(encodeURIComponent)
            router.push(`/bots/create?type=${strategy.type}&symbol=${symbol}&clone=${params}`)
          }}
        />
      )}
      {kind && (
        <CcButton
          variant="outline"
          tone="dim"
          label={t(kind === 'delete' ? 'common.delete' : 'bots.actions.archive')}
          loading={acting}
          onPress={confirmArchive}
        />
      )}
      {strategy && strategy.id !== '' && (
        <CcButton
          variant="ghost"
          tone="cyan"
          icon="⇪"
          label={t('bots.monitor.publish')}
          onPress={sheets.askToPublish}
        />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  actions: { gap: ccSpace.md },
  idle: {
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ccRadius.md,
    borderWidth: 1,
    borderColor: cc.line,
  },
  capitals: { textTransform: 'uppercase' },
})
