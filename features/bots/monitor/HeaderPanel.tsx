/*
 * Heads a bot's page with its type, title, symbol, state and three moments, and adds the band
 * panel beneath when one applies. The bot's state drives much of it: it sets the tone shared by
 * frame, glyph and chip, helps decide whether the band is asked for, and settles whether the band
 * panel may warn about starting.
 */
import { StyleSheet, View } from 'react-native'
import { shortMoment, writeMoment } from '#/core/format/time'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { useBotBandState } from '#/features/bots/botQueries'
import type { BotDetail } from '#/features/bots/botRecords'
import { STARTABLE_STATES } from '#/features/bots/botRules'
import { cc, ccRadius, ccSpace, ccStateTone, ccToneColor, ccTypeGlyph } from '#/features/bots/console/palette'
import { BracketPanel, StatusChip } from '#/features/bots/console/panels'
import { Heading, MicroLabel, Mono } from '#/features/bots/console/texts'
import { useBotNames } from '#/features/bots/useBotNames'
import { BandStatusPanel } from './BandStatusPanel'
import { hasBand } from './monitorRules'

export function HeaderPanel({ bot }: { bot: BotDetail }) {
  const { t } = useTranslation()
  const { titleOf, stateName } = useBotNames()
  // The strategy may be missing: the symbol then reads `--`, and the glyph and the band check are
  // given an undefined type.
  const { instance, strategy } = bot
  const { id, state } = instance
  const tone = ccStateTone(state)
  // Tested again before the panel is drawn, so that a band answered for an earlier state doesn't
  // stay on the page once the bot has left that state. The answer must also call itself
  // `applicable`.
  const isAsked = hasBand(strategy?.type, state)
  const band = useBotBandState(id, isAsked).data
  return (
    <View style={styles.block}>
      <BracketPanel tabLabel={t('bots.list.idLabel', { id })} tone={tone}>
        <Row style={styles.row}>
          <View aria-hidden style={styles.glyph}>
            <Mono size={22} weight="bold" color={ccToneColor(tone)}>
              {ccTypeGlyph(strategy?.type)}
            </Mono>
          </View>
          <View style={styles.names}>
            <Heading size={20}>{titleOf(bot)}</Heading>
            <Mono color={cc.dim}>{strategy?.symbol || '--'}</Mono>
          </View>
          <StatusChip label={stateName(state)} tone={tone} live={state === 'RUNNING'} />
        </Row>
        <Row style={styles.row}>
          <TsCell label={t('bots.monitor.created')} time={instance.createdAt} />
          <TsCell label={t('bots.monitor.started')} time={instance.startedAt} />
          <TsCell label={t('bots.monitor.stopped')} time={instance.stoppedAt} />
        </Row>
      </BracketPanel>
      {isAsked && band?.applicable && <BandStatusPanel band={band} startable={STARTABLE_STATES.has(state)} />}
    </View>
  )
}

/**
 * The moment comes as `unknown`, so its type is checked before it is written. Any number passes, 0
 * included, and so does text that isn't empty; null, undefined and other types give `--`. A bot
 * without a `stoppedAt` thus keeps its third cell, with dashes in it.
 */
function TsCell({ label, time }: { label: string; time: unknown }) {
  const isTime = typeof time === 'number' || (typeof time === 'string' && time !== '')
  return (
    <View style={styles.time}>
      <MicroLabel>{label}</MicroLabel>
      <Mono size={11} color={cc.dim} numberOfLines={2}>
        {isTime ? writeMoment(time, shortMoment) : '--'}
      </Mono>
    </View>
  )
}

/**
 * `flex: 1` gives the three time cells equal widths whatever they hold, so the row keeps its shape
 * when some show only dashes.
 */
const styles = StyleSheet.create({
  block: { gap: ccSpace.lg },
  row: { gap: ccSpace.md },
  glyph: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: ccRadius.md,
    borderWidth: 1,
    borderColor: cc.lineStrong,
    backgroundColor: cc.raised,
  },
  names: { flex: 1, gap: 2 },
  time: { flex: 1, gap: 3 },
})
