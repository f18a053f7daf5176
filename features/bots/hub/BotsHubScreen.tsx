/*
 * Builds the screen that lists the user's bots. Signed out, it shows the header and a login panel;
 * signed in, Hub makes one query and feeds the header's counts, the list and the limit sheet from
 * it. A card's request to start or restart goes up through BotList, which adds the row, to
 * limit.ask, and the sheet is rendered beside the page's content. The archive switch changes the
 * query and doesn't filter rows that are already there.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { fades } from '#/core/ui/fades'
import { Gathered } from '#/core/ui/Gathered'
import { Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { useBotRealtime, useBots } from '#/features/bots/botQueries'
import type { BotListRow } from '#/features/bots/botRecords'
import { CcCanvas, CcScroll } from '#/features/bots/console/CcCanvas'
import { CommandHeader } from '#/features/bots/console/CommandHeader'
import { cc, ccSpace } from '#/features/bots/console/palette'
import { Reveal } from '#/features/bots/console/Reveal'
import {
  CcQuickLink,
  EmptyPanel,
  LoginRequiredPanel,
  SystemOfflinePanel,
} from '#/features/bots/console/statePanels'
import { Mono, Prose } from '#/features/bots/console/texts'
import { useLimitSheet } from '#/features/bots/limit/useLimitSheet'
import type { ReserveMode } from '#/features/bots/limit/useReserve'
import { BotCard } from './BotCard'

export function BotsHubScreen() {
  const { t } = useTranslation()
  // Called above the choice between the two views, so it runs signed out as well.
  useBotRealtime()
  // Shared by both views, so the title stays the same when the user signs in.
  const header = { title: t('bots.hubTitle'), subtitle: t('bots.hub.subtitle') }
  return (
    <CcCanvas>
      {useSignedIn() ? (
        <Hub header={header} />
      ) : (
        <CcScroll>
          <CommandHeader {...header} />
          <LoginRequiredPanel title={t('bots.hub.loginTitle')} body={t('bots.hub.loginDesc')} />
        </CcScroll>
      )}
    </CcCanvas>
  )
}

/**
 * Being a component of its own, it makes its query only while the user is signed in. Signing out
 * unmounts it, which also resets the archive switch.
 */
function Hub({ header }: { header: { title: string; subtitle: string } }) {
  const { t } = useTranslation()
  const [showArchived, setShowArchived] = useState(false)
  const bots = useBots(true, showArchived)
  const refreshControl = usePullToRefresh(bots.refetch)
  // Before data arrives this looks like an enabled system with no bots. Where the difference
  // matters, the code below asks bots.data itself.
  const { rows = [], disabled = false } = bots.data ?? {}
  // Takes the rows from bots.data and not the defaulted list, so that "not known yet" stays
  // undefined and isn't mistaken for "no bots". A disabled system passes undefined too.
  const limit = useLimitSheet({
    rows: disabled ? undefined : bots.data?.rows,
    // Falls back to the number for an empty symbol as well as for a missing strategy.
    titleOf: ({ instance, strategy }) => strategy?.symbol || `#${instance.id}`,
  })
  // Running and total are counted over the loaded rows, so they can change with the archive
  // switch. When the system is disabled, one panel replaces the list and its head, and the header
  // hides its counts, while the quick links and the disclaimer stay. The sheet stands outside
  // Gathered and so doesn't depend on what that shows while loading.
  return (
    <CcScroll refreshControl={refreshControl}>
      <Gathered queries={[bots]} loading={<SkeletonList flush rows={5} />}>
        <CommandHeader
          {...header}
          showTelemetry={bots.data !== undefined && !disabled}
          running={rows.filter(({ instance }) => instance.state === 'RUNNING').length}
          total={rows.length}
        />
        <View style={styles.row}>
          <CcQuickLink
            glyph="◫"
            label={t('bots.hub.marketplace')}
            onPress={() => router.push('/bots/marketplace')}
          />
          <CcQuickLink
            glyph="∿"
            label={t('bots.hub.backtest')}
            onPress={() => router.push('/bots/backtest')}
          />
        </View>
        {disabled ? (
          <SystemOfflinePanel />
        ) : (
          <>
            <ListHead
              count={bots.data && rows.length}
              showArchived={showArchived}
              onToggle={() => setShowArchived(!showArchived)}
            />
            <QueryView
              query={bots}
              loading={<SkeletonList flush rows={5} />}
              isEmpty={() => rows.length === 0}
              empty={
                <EmptyPanel
                  glyph="⊞"
                  tab={t('bots.hub.emptyTab')}
                  title={t('bots.hub.emptyTitle')}
                  body={t('bots.hub.emptyDesc')}
                  actionLabel={t('bots.hub.deployOne')}
                  onAction={() => router.push('/bots/create')}
                />
              }
            >
              {() => <BotList rows={rows} onReserve={limit.ask} />}
            </QueryView>
          </>
        )}
        <Prose size={11} color={cc.faint}>
          {t('bots.hub.disclaimer')}
        </Prose>
      </Gathered>
      {limit.sheet}
    </CcScroll>
  )
}

interface ListHeadProps {
  /**
   * Undefined until the bots have loaded, which hides the number; a real zero is shown as (0).
   */
  count: number | undefined
  showArchived: boolean
  onToggle: () => void
}

function ListHead({ count, showArchived, onToggle }: ListHeadProps) {
  const { t } = useTranslation()
  // Colours the circle and its text together, so the switch shows its state by sign and colour;
  // aria-checked tells it to screen readers.
  const ink = showArchived ? cc.cyan : cc.dim
  return (
    <Row style={styles.head}>
      <View style={styles.diamond} />
      <Mono weight="bold">{t('bots.hub.mine')}</Mono>
      {count !== undefined && <Mono color={cc.dim}>({count})</Mono>}
      <View style={styles.headActions}>
        <Pressable
          role="switch"
          aria-label={t('bots.hub.showArchived')}
          aria-checked={showArchived}
          onPress={onToggle}
          style={fades(styles.headAction)}
        >
          <Mono size={12} color={ink}>
            {showArchived ? '◉' : '○'}
          </Mono>
          <Mono size={12} color={ink}>
            {t('bots.hub.showArchived')}
          </Mono>
        </Pressable>
        <Pressable
          role="link"
          aria-label={t('bots.hub.deploy')}
          onPress={() => router.push('/bots/create')}
          style={fades(styles.headAction)}
        >
          <Mono size={13} weight="bold" color={cc.lime}>
            + {t('bots.hub.deploy')}
          </Mono>
        </Pressable>
      </View>
    </Row>
  )
}

interface BotListProps {
  rows: readonly BotListRow[]
  /**
   * Needs the row, as one sheet serves all cards; a card itself only knows to pass the mode.
   */
  onReserve: (row: BotListRow, mode: ReserveMode) => void
}

/**
 * Keyed by the bot's id and not by its place, so that a card keeps its state when the order
 * changes. The place only goes to Reveal as its index.
 */
function BotList({ rows, onReserve }: BotListProps) {
  return (
    <FirstRows items={rows}>
      {(bot, place) => (
        <Reveal key={bot.instance.id} index={place}>
          <BotCard row={bot} onReserve={(mode) => onReserve(bot, mode)} />
        </Reveal>
      )}
    </FirstRows>
  )
}

/**
 * headActions grows to fill the rest of the line and aligns its content to the end, so the two
 * actions stay at that side even when the head wraps on a narrow screen. The diamond is a plain
 * square turned by 45 degrees.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: ccSpace.md },
  head: { flexWrap: 'wrap', gap: 6 },
  diamond: { width: 8, height: 8, marginEnd: 4, backgroundColor: cc.lime, transform: [{ rotate: '45deg' }] },
  headActions: { flexGrow: 1, flexDirection: 'row', justifyContent: 'flex-end', gap: ccSpace.md },
  headAction: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 5 },
})
