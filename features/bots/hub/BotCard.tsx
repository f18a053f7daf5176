/*
 * Shows one bot as a card that opens the bot's page when pressed and offers buttons for what its
 * state allows. The link is a layer of its own beneath the content, and touches on the head fall
 * through to it. CardActions builds the buttons from the rules for the state; pressing one asks a
 * question, asks for a limit through onReserve, or resumes a paused bot directly. One busy flag
 * for the bot disables its buttons together.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { useIsActing, useStartBot } from '#/features/bots/botActions'
import type { BotListRow } from '#/features/bots/botRecords'
import { archiveActionKind, canRestartBot, canStartBot, STOPPABLE_STATES } from '#/features/bots/botRules'
import {
  cc,
  ccRadius,
  ccSpace,
  ccStateTone,
  ccToneColor,
  ccTypeGlyph,
  tint,
} from '#/features/bots/console/palette'
import { BracketPanel, StatusChip } from '#/features/bots/console/panels'
import { MicroLabel, Mono } from '#/features/bots/console/texts'
import type { ReserveMode } from '#/features/bots/limit/useReserve'
import { useArchiveQuestion, useStopQuestion } from '#/features/bots/questions'
import { useBotNames } from '#/features/bots/useBotNames'

interface BotCardProps {
  row: BotListRow
  /** Asks the user for a spending limit before the bot starts or restarts. */
  onReserve: (mode: ReserveMode) => void
}

/** One bot, and what can be done with it now. */
export function BotCard({ row, onReserve }: BotCardProps) {
  const { t } = useTranslation()
  const { titleOf, stateName } = useBotNames()
  // The strategy may be missing, hence the optional reads below and "--" in place of a symbol.
  const { instance, strategy } = row
  const { id, state } = instance
  // One tone, taken from the state, colours the panel, the glyph and the chip alike.
  const tone = ccStateTone(state)
  const number = t('bots.list.idLabel', { id })
  // The link is rendered first, so that what follows lies above it. It has no content of its own,
  // so its label gathers title, symbol, number and state for screen readers, leaving out what is
  // empty.
  return (
    <BracketPanel tone={tone}>
      <PressableRow
        role="link"
        aria-label={[titleOf(row), strategy?.symbol, number, stateName(state)].filter(Boolean).join(' ')}
        onPress={() => router.push(`/bots/${id}`)}
        style={styles.whole}
        lit={cc.press}
      />
      <Row style={styles.head}>
        <View style={styles.glyph}>
          <Mono size={18} weight="bold" color={ccToneColor(tone)}>
            {ccTypeGlyph(strategy?.type)}
          </Mono>
        </View>
        <View style={styles.names}>
          <View style={styles.title}>
            <Mono weight="bold" fits style={styles.shrinks}>
              {titleOf(row)}
            </Mono>
            <Mono size={12} color={cc.dim} numberOfLines={1}>
              {strategy?.symbol || '--'}
            </Mono>
          </View>
          <MicroLabel>{number}</MicroLabel>
        </View>
        <StatusChip label={stateName(state)} tone={tone} live={state === 'RUNNING'} />
      </Row>
      <CardActions row={row} onReserve={onReserve} />
    </BracketPanel>
  )
}

/**
 * The hooks run for each bot whatever its state, since they can't be called conditionally. Which
 * of their results gets a button is decided afterwards in the list of actions.
 */
function CardActions({ row, onReserve }: BotCardProps) {
  const { t } = useTranslation()
  const { instance } = row
  const { id, state } = instance
  // While this holds, the start, restart and stop labels change to their running form, and no
  // button of this card can be pressed.
  const acting = useIsActing(id)
  // Without a kind there is no such button; "delete" and the other kinds differ here only in the
  // label, as both open the same question.
  const kind = archiveActionKind(state)
  const resume = useStartBot(id, {
    failureTitle: () => t('bots.actions.startFailedTitle'),
  })
  const confirmStop = useStopQuestion(row, t('bots.list.stop'))
  const confirmArchive = useArchiveQuestion(instance)

  // Each entry is a button or a false or undefined value that the filter drops; their order is the
  // order on screen. Comparing with both values lets TypeScript narrow the type, which
  // filter(Boolean) wouldn't do. The labels also serve as React keys, so the ones shown together
  // must differ.
  const actions = [
    canStartBot(state) && {
      glyph: '▶',
      label: t(acting ? 'bots.hub.executing' : 'bots.hub.execute'),
      color: cc.lime,
      // A paused bot resumes without a new limit being given. From the other states that can
      // start, the user is asked for one first.
      act: () => (state === 'PAUSED' ? resume.run({}) : onReserve('start')),
    },
    canRestartBot(state) && {
      glyph: '↻',
      label: t(acting ? 'bots.hub.restarting' : 'bots.hub.restart'),
      color: cc.lime,
      // Restarting goes through the limit in each case, with no shortcut such as a paused bot has.
      act: () => onReserve('restart'),
    },
    STOPPABLE_STATES.has(state) && {
      glyph: '■',
      label: t(acting ? 'bots.hub.halting' : 'bots.hub.halt'),
      color: cc.red,
      act: confirmStop,
    },
    kind && {
      glyph: undefined,
      label: t(kind === 'delete' ? 'common.delete' : 'bots.actions.archive'),
      color: cc.dim,
      act: confirmArchive,
    },
  ].filter((action) => action !== false && action !== undefined)
  // Keeps an empty row of actions from being rendered under the head.
  if (actions.length === 0) return null
  return (
    <View style={styles.actions}>
      {actions.map(({ glyph, label, color, act }) => (
        <Pressable
          key={label}
          role="button"
          aria-label={`${label} #${id}`}
          aria-busy={acting}
          disabled={acting}
          onPress={act}
          style={fades([
            styles.action,
            { borderColor: tint(color, 0x55), backgroundColor: tint(color, 0x12) },
            acting && styles.acting,
          ])}
        >
          {glyph !== undefined && (
            <Mono size={10} color={color}>
              {glyph}
            </Mono>
          )}
          <Mono size={12} weight="semi" color={color}>
            {label}
          </Mono>
        </Pressable>
      ))}
    </View>
  )
}

/**
 * Touches depend on three styles together: whole covers the card, head ignores touches so that
 * they reach the link, and actions with "box-none" lets the gaps between buttons through while the
 * buttons still respond. Taking pointerEvents from head would leave much of the card dead to
 * presses. The minHeight of 44 keeps the buttons large enough for a finger.
 */
const styles = StyleSheet.create({
  // Makes the whole card a link, below its buttons, which keep their touches.
  whole: { ...StyleSheet.absoluteFill, borderRadius: ccRadius.lg },
  head: { gap: ccSpace.md, pointerEvents: 'none' },
  glyph: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ccRadius.sm,
    borderWidth: 1,
    borderColor: cc.lineStrong,
    backgroundColor: cc.raised,
  },
  names: { flex: 1, gap: 3 },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 6 },
  shrinks: { flexShrink: 1 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: ccSpace.sm,
    pointerEvents: 'box-none',
  },
  action: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: ccSpace.md,
    borderRadius: ccRadius.sm,
    borderWidth: 1,
  },
  acting: { opacity: 0.5 },
})
