/*
 * Tells how many of a grid's levels can be placed at the moment and whether that stands in the way
 * of a start. The state is derived once from the band and the tone from that state, so frame, dot
 * and text agree. Beneath them come the band's own message, its price range and a warning about
 * starting, each only when it applies.
 */
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import type { BandState } from '#/features/bots/botRecords'
import { cc, ccSpace, ccToneColor } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { StatusDot } from '#/features/bots/console/StatusDot'
import { Mono, Prose } from '#/features/bots/console/texts'
import { bandPercent, bandStateOf, bandTone } from './monitorRules'

interface BandStatusPanelProps {
  band: BandState
  /** Whether the bot can be started. */
  startable: boolean
}

/** How much of a grid the exchange takes orders for at the moment. */
export function BandStatusPanel({ band, startable }: BandStatusPanelProps) {
  // The red warning needs both `startable` and `startWouldBeRefused`: a bot that can't be started
  // anyway isn't told that a start would fail.
  const { t } = useTranslation()
  const state = bandStateOf(band)
  const tone = bandTone(state)
  // The state's text is handed both counts in every case. The separate count beside it is left out
  // for `PARTIAL` and `UNKNOWN`, and when the total is 0.
  const { totalLevels: total, placeableLevels: placeable, message } = band
  const range = rangeOf(band, t)
  return (
    <BracketPanel tabLabel={t('bots.monitor.bandTitle')} tone={tone}>
      <Row style={styles.row}>
        <StatusDot tone={tone} />
        <Mono size={13} weight="semi" color={ccToneColor(tone)} style={styles.state}>
          {t(`bots.monitor.bandState.${state}`, state, { placeable, total })}
        </Mono>
        {total > 0 && state !== 'PARTIAL' && state !== 'UNKNOWN' && (
          <Mono size={12} color={cc.dim}>
            {t('bots.monitor.bandLevels', { placeable, total })}
          </Mono>
        )}
      </Row>
      {message !== '' && <Prose color={cc.dim}>{message}</Prose>}
      {range !== undefined && (
        <Prose size={11} color={cc.faint}>
          {range}
        </Prose>
      )}
      {startable && band.startWouldBeRefused && (
        <Prose size={12} color={cc.red}>
          {t(
            state === 'NO_REFERENCE'
              ? 'bots.monitor.bandStartRefusedNoPrice'
              : 'bots.monitor.bandStartRefused',
          )}
        </Prose>
      )}
    </BracketPanel>
  )
}

/**
 * Both ends of the band are needed, or there is no line at all. They are compared with
 * `undefined`, so an end of 0 still counts. With 90, 110 and no reference the line is the range
 * alone; a reference of 100 adds a dot and a second text with that price, chosen by
 * `referenceIsOwnLastTrade`.
 */
function rangeOf(band: BandState, t: TFunction): string | undefined {
  const { bandLow, bandHigh, reference, referenceIsOwnLastTrade } = band
  if (bandLow === undefined || bandHigh === undefined) return undefined
  const range = t('bots.monitor.bandRange', {
    pct: bandPercent(band.band),
    low: fmtAmount(bandLow),
    high: fmtAmount(bandHigh),
  })
  if (reference === undefined) return range
  const price = fmtAmount(reference)
  const centre = t(referenceIsOwnLastTrade ? 'bots.monitor.bandRefOwn' : 'bots.monitor.bandRefExternal', {
    price,
  })
  return `${range} · ${centre}`
}

const styles = StyleSheet.create({
  row: { gap: ccSpace.sm },
  state: { flex: 1 },
})
