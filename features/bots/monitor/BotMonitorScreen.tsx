/*
 * Shows the page of one bot: header, profit, grid map, orders and actions. The route's id goes to
 * `Monitor`, which loads the detail and holds the sheets, and `BotPage` lays the loaded bot out in
 * blocks. The sheets are drawn beside the scrolling content and only handed down to the actions,
 * so they don't depend on what the query view shows at the moment.
 */
import { useLocalSearchParams } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { exactNumber } from '#/core/answers/readAnswer'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { Gathered } from '#/core/ui/Gathered'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { useBotBandState, useBotDetail, useBotRealtime } from '#/features/bots/botQueries'
import type { BotDetail } from '#/features/bots/botRecords'
import { CcCanvas, CcScroll } from '#/features/bots/console/CcCanvas'
import { cc } from '#/features/bots/console/palette'
import { BracketPanel } from '#/features/bots/console/panels'
import { Reveal } from '#/features/bots/console/Reveal'
import { EmptyPanel, LoginRequiredPanel, SystemOfflinePanel } from '#/features/bots/console/statePanels'
import { Mono, Prose } from '#/features/bots/console/texts'
import { GridChart } from '#/features/bots/grid/GridChart'
import { HeaderPanel } from './HeaderPanel'
import { MonitorActions } from './MonitorActions'
import { hasBand, parseGridConfig, type GridConfig } from './monitorRules'
import { OrderLog } from './OrderLog'
import { ProfitPanel, usePictureWidth } from './ProfitPanel'
import { useMonitorSheets, type MonitorSheets } from './useMonitorSheets'

export function BotMonitorScreen() {
  const { t } = useTranslation()
  // Also the key of `Monitor`: another id mounts a fresh one, so no open sheet or other state
  // carries over from the last bot.
  const botId = String(useLocalSearchParams().id)
  useBotRealtime()
  return (
    <CcCanvas>
      {useSignedIn() ? (
        <Monitor key={botId} botId={botId} />
      ) : (
        <CcScroll>
          <LoginRequiredPanel title={t('bots.hub.loginTitle')} body={t('bots.hub.loginDesc')} />
        </CcScroll>
      )}
    </CcCanvas>
  )
}

/**
 * An answer without a bot has two meanings. If it is marked as disabled it doesn't count as empty,
 * so it reaches the children and shows the offline panel; otherwise the bot wasn't found.
 */
function Monitor({ botId }: { botId: string }) {
  const { t } = useTranslation()
  const detail = useBotDetail(botId)
  const refreshControl = usePullToRefresh(detail.refetch)
  // Held here and not in `BotPage`, which exists only while there is a bot to draw. Until the
  // detail has arrived, the hook gets undefined.
  const sheets = useMonitorSheets(detail.data?.bot)
  return (
    <>
      <CcScroll refreshControl={refreshControl}>
        <QueryView
          query={detail}
          loading={
            <View style={styles.loading}>
              <Mono color={cc.dim}>{t('bots.monitor.loading')}</Mono>
            </View>
          }
          reasonOr={t('common.loadError')}
          isEmpty={({ bot, disabled }) => !bot && !disabled}
          empty={
            <EmptyPanel
              tab={t('bots.console.notFound')}
              title={t('bots.monitor.notFound')}
              body={t('bots.monitor.notFoundDesc')}
            />
          }
        >
          {({ bot }) => (bot ? <BotPage bot={bot} sheets={sheets} /> : <SystemOfflinePanel />)}
        </QueryView>
      </CcScroll>
      {sheets.shown}
    </>
  )
}

function BotPage({ bot, sheets }: { bot: BotDetail; sheets: MonitorSheets }) {
  const { instance, strategy } = bot
  // `HeaderPanel` makes the same call and draws the answer, while here the query is only handed to
  // `Gathered`. Keep the two conditions alike, or the page would gather a query that the header
  // doesn't use, or miss one that it does.
  const band = useBotBandState(instance.id, hasBand(strategy?.type, instance.state))
  const grid = parseGridConfig(strategy)
  // Built as a list so that the grid map can drop out without leaving a gap in the reveal order:
  // without a grid, the orders move from place 3 to place 2. A missing grid makes its entry
  // undefined, which the filter removes. Each block's key is used again for its `Reveal`, so a new
  // block needs one.
  const blocks = [
    <HeaderPanel key="header" bot={bot} />,
    <ProfitPanel key="profit" bot={bot} />,
    grid && <GridMap key="grid" grid={grid} bot={bot} />,
    <OrderLog key="orders" orders={bot.orders} />,
    <MonitorActions key="actions" bot={bot} sheets={sheets} />,
  ].filter((block) => block !== undefined)
  return (
    <Gathered queries={[band]}>
      {blocks.map((block, place) => (
        <Reveal key={block.key} index={place}>
          {block}
        </Reveal>
      ))}
    </Gathered>
  )
}

/**
 * The chart gets the mark as it is, even undefined. For the note below, a missing mark counts as
 * 0, so both it and a mark of 0 choose `gridNoMark`.
 */
function GridMap({ grid, bot }: { grid: GridConfig; bot: BotDetail }) {
  const { t } = useTranslation()
  const width = usePictureWidth()
  const mark = exactNumber(bot.analytics?.mark)
  const tone = bot.strategy?.type === 'FUTURES_GRID' ? 'amber' : 'lime'
  return (
    <BracketPanel tabLabel={t('bots.monitor.gridTab')} tone={tone}>
      <GridChart {...grid} currentPrice={mark} width={width} tone={tone} />
      <Prose size={11} color={cc.faint}>
        {t((mark ?? 0) > 0 ? 'bots.monitor.gridMark' : 'bots.monitor.gridNoMark')}
      </Prose>
    </BracketPanel>
  )
}

const styles = StyleSheet.create({ loading: { flex: 1, alignItems: 'center', justifyContent: 'center' } })
