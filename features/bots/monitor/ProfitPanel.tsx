/*
 * Shows what a bot has earned, as figures above and as a curve below. The figures need both a
 * readable profit and at least one fill; otherwise a short text says which of the two is lacking.
 * The curve comes from its own query, so it can appear without the figures. Numbers are read from
 * the bot's analytics, turned into returns and texts by the monitor rules, and then laid out in
 * pairs of cells. A clock feeds the running time, on which the yearly return depends.
 */
import type { ReactNode } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { exactNumber } from '#/core/answers/readAnswer'
import { fmtAmount } from '#/core/format/numbers'
import { useTranslation } from '#/core/texts/i18n'
import { useClock } from '#/core/ui/useClock'
import { useBotAnalyticsHistory } from '#/features/bots/botQueries'
import type { BotDetail } from '#/features/bots/botRecords'
import { readPnl } from '#/features/bots/botRules'
import { CcSparkline } from '#/features/bots/console/CcSparkline'
import { cc, ccRadius, ccSpace, ccToneColor, toneOf } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { MicroLabel, Mono, Prose } from '#/features/bots/console/texts'
import { elapsedOf, percentText, plainText, pnlText, returnsOf, runtimeText } from './monitorRules'

/** How wide the charts of this screen are drawn. */
export const usePictureWidth = (): number => Math.max(200, useWindowDimensions().width - 72)

export function ProfitPanel({ bot }: { bot: BotDetail }) {
  const { t } = useTranslation()
  const pnl = readPnl(bot.analytics)
  // Zero counts as known; only null stands for a missing figure. One known figure of the three is
  // enough.
  const isKnown = Object.values(pnl).some((value) => value !== null)
  // A missing or unreadable fill count is taken as 0, so the figures stay hidden until a fill is
  // reported.
  const hasFills = (exactNumber(bot.analytics?.fillCount) ?? 0) > 0
  return (
    <BracketPanel tabLabel={t('bots.monitor.pnl')}>
      {isKnown && hasFills ? (
        <Figures bot={bot} />
      ) : (
        <View style={styles.nothing}>
          <Mono size={20} color={cc.faint}>
            — · — · —
          </Mono>
          <Prose size={12} color={cc.faint} style={styles.centred}>
            {t(isKnown ? 'bots.monitor.awaitingFirstFill' : 'bots.monitor.noPnl')}
          </Prose>
        </View>
      )}
      <MicroLabel>{t('bots.monitor.curve')}</MicroLabel>
      <PnlCurve botId={bot.instance.id} />
    </BracketPanel>
  )
}

/**
 * Each pair of cells is built from values that may be missing, and the text helpers turn those
 * into dashes, so one absent figure doesn't hide the rest.
 */
function Figures({ bot: { instance, strategy, analytics, budgetCapMeaning } }: { bot: BotDetail }) {
  const { t } = useTranslation()
  const { realized, unrealized, net } = readPnl(analytics)
  // An unknown runtime becomes -1, which both users of it understand: runtimeText writes a dash
  // for anything up to 0, and returnsOf gives no yearly return below one day.
  const elapsed = useClock((now) => elapsedOf(instance, now) ?? -1)
  const deployed = exactNumber(analytics?.deployedCapital)
  // With a net profit of 5 on 100 deployed over two days, the gain is 5 % and the yearly return 5
  // * 365.25 / 2, about 913 %. Without deployed capital both are undefined.
  const { gain, apr } = returnsOf(net, deployed, elapsed)
  const excess = exactNumber(analytics?.excessVsHodl)
  // A missing cap counts as 0, and then the row with costs and reserve is left out together with
  // its explanation.
  const cap = exactNumber(instance.budgetCap) ?? 0
  // Zero and undefined are both falsy, so they keep the plain text colour and only a real gain or
  // loss is tinted.
  const colorOf = (value: number | undefined) => (value ? ccToneColor(toneOf(value)) : cc.text)
  return (
    <>
      <Cells>
        <PnlCell
          label={t('bots.monitor.realized')}
          value={realized}
          text={pnlText(realized, strategy?.symbol)}
          hint={t('bots.monitor.realizedHint')}
        />
        <PnlCell
          label={t('bots.monitor.unrealized')}
          value={unrealized}
          text={pnlText(unrealized, strategy?.symbol)}
          hint={t('bots.monitor.unrealizedHint')}
        />
      </Cells>
      <Cells>
        <StatCell label={t('bots.monitor.return')} value={percentText(gain)} color={colorOf(gain)} />
        <StatCell label={t('bots.monitor.apr')} value={percentText(apr)} color={colorOf(apr)} />
      </Cells>
      <Cells>
        <StatCell label={t('bots.monitor.runningFor')} value={runtimeText(elapsed)} />
        <StatCell label={t('bots.monitor.versusHold')} value={plainText(excess)} color={colorOf(excess)} />
      </Cells>
      {cap > 0 && (
        <>
          <Cells>
            <StatCell
              label={t('bots.monitor.coinsCost')}
              value={deployed === undefined ? '—' : fmtAmount(deployed)}
            />
            <StatCell label={t('bots.create.fieldReserveAmount')} value={fmtAmount(cap)} />
          </Cells>
          {budgetCapMeaning !== '' && (
            <Prose size={12} color={cc.dim}>
              {budgetCapMeaning}
            </Prose>
          )}
        </>
      )}
    </>
  )
}

const Cells = ({ children }: { children: ReactNode }) => <View style={styles.cells}>{children}</View>

/**
 * The text arrives fully formatted; the raw value serves only to choose the colour, so both must
 * come from the same figure.
 */
interface PnlCellProps {
  label: string
  value: number | null
  text: string
  hint: string
}

function PnlCell({ label, value, text, hint }: PnlCellProps) {
  return (
    <View style={styles.cell}>
      <MicroLabel>{label}</MicroLabel>
      <Mono size={18} weight="bold" numberOfLines={1} fits color={ccToneColor(toneOf(value))}>
        {text}
      </Mono>
      <Prose size={11} color={cc.faint}>
        {hint}
      </Prose>
    </View>
  )
}

function StatCell({ label, value, color }: { label: string; value: string; color?: string }) {
  return (
    <View style={styles.cell}>
      <MicroLabel>{label}</MicroLabel>
      <Mono weight="semi" color={color} numberOfLines={1}>
        {value}
      </Mono>
    </View>
  )
}

/**
 * Draws the history only if it has at least two different values. The check for equality is also
 * true of an empty list and of a single value, so loading, no history and a level line all end in
 * the same text.
 */
function PnlCurve({ botId }: { botId: string }) {
  const { t } = useTranslation()
  const width = usePictureWidth()
  const { data = [] } = useBotAnalyticsHistory(botId)
  const isFlat = data.every((value) => value === data[0])
  if (isFlat)
    return (
      <Prose size={11} color={cc.faint}>
        {t('bots.monitor.noCurve')}
      </Prose>
    )
  // The list can't be empty here, so a last value exists. The tone follows its sign and not the
  // direction of the curve: 5 then 2 is lime although it falls, and -5 then -1 is red although it
  // rises.
  return <CcSparkline data={data} width={width} height={64} tone={data.at(-1)! >= 0 ? 'lime' : 'red'} />
}

const styles = StyleSheet.create({
  nothing: { alignItems: 'center', gap: ccSpace.sm, paddingVertical: ccSpace.sm },
  centred: { textAlign: 'center' },
  cells: { flexDirection: 'row', gap: ccSpace.sm },
  cell: {
    flex: 1,
    gap: 4,
    padding: ccSpace.md,
    borderRadius: ccRadius.md,
    backgroundColor: cc.raisedAlt,
  },
})
