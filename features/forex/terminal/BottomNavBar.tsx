/*
 * Draws the terminal's bottom bar, with one way out of the screen and three tabs. The chosen tab
 * lives in the terminal's shared state: the bar reads it to mark the current place and writes it
 * on a press, and the screen swaps its content in response. The trade tab also carries a badge fed
 * by two account queries.
 */
import type { ComponentType } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { circle, icon, IconHome, IconMarkets, IconTransfer, type IconProps } from '#/core/icons/icons'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { fades } from '#/core/ui/fades'
import { leaveScreen } from '#/core/ui/leaveScreen'
import { useInsets } from '#/core/ui/useInsets'
import { pendingOrdersQuery, positionsQuery } from '#/features/forex/forexQueries'
import { ink } from './ink'
import { Words } from './InkParts'
import { useTerminal, type Terminal, type TerminalTab } from './terminalState'

const IconClock = icon({ tinted: circle(12, 12, 8.5), lines: 'M12 7v5.2l3.4 2' })

export function BottomNavBar({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const { bottom } = useInsets()
  const tab = useTerminal(terminal, (state) => state.tab)
  // Counts as 0 while unread, so the badge shows what is known so far and stays hidden when
  // nothing is.
  const open = useAccountQuery(positionsQuery).data?.length ?? 0
  const waiting = useAccountQuery(pendingOrdersQuery).data?.length ?? 0
  // A place without a `tab` leaves the terminal when pressed. The badge adds open positions and
  // pending orders, so two positions and one order show 3.
  const places: { name: string; Icon: ComponentType<IconProps>; tab?: TerminalTab; count?: number }[] = [
    { name: t('nav.home'), Icon: IconHome },
    { name: t('markets.forex.chartTab'), Icon: IconMarkets, tab: 'chart' },
    { name: t('markets.forexAccount.trade'), Icon: IconTransfer, tab: 'trade', count: open + waiting },
    { name: t('markets.forex.history'), Icon: IconClock, tab: 'history' },
  ]
  // The padding follows the device's inset but never falls below 10: an inset of 34 gives 34, and
  // an inset of 0 gives 10.
  return (
    <View role="tablist" style={[styles.bar, { paddingBottom: Math.max(bottom, 10) }]}>
      {places.map(({ name, Icon, tab: place, count = 0 }) => {
        // Home has no tab to compare, so it is not marked while one of the terminal's tabs is
        // chosen.
        const here = place === tab
        const color = here ? ink.up : ink.textSecondary
        // The label speaks the count together with the name, as in "Trade (3)", because an
        // explicit label replaces the texts inside the button, badge included.
        return (
          <Pressable
            key={name}
            role="tab"
            aria-label={count > 0 ? `${name} (${count})` : name}
            aria-selected={here}
            onPress={() => (place ? terminal.setState({ tab: place }) : leaveScreen())}
            style={fades(styles.place)}
          >
            <Icon size={22} color={color} />
            <Words size={10} bold={here} numberOfLines={1} color={color}>
              {name}
            </Words>
            {count > 0 && (
              <View style={styles.count}>
                <Words bold size={10} color={ink.bg}>
                  {count}
                </Words>
              </View>
            )}
          </Pressable>
        )
      })}
    </View>
  )
}

/**
 * The badge is positioned absolutely, so it does not move the icon or the name when it comes and
 * goes. Its start offset of 58% puts it just past the middle in either reading direction.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    paddingTop: 6,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: ink.line,
    backgroundColor: ink.panel,
  },
  place: { flex: 1, height: 48, alignItems: 'center', justifyContent: 'center', gap: 3 },
  count: {
    position: 'absolute',
    top: 0,
    start: '58%',
    minWidth: 16,
    alignItems: 'center',
    paddingHorizontal: 4,
    borderRadius: 8,
    backgroundColor: ink.up,
  },
})
