/*
 * Draws a bar with a scrolling row of section tabs and, outside the scrolling part, a home button
 * that stays in place. The caller tells which section is open; the bar holds no state of its own
 * for that. Tabs and home button share one way out, which reports the section being left before it
 * pushes the new route. A press on the open tab ends before that.
 */
import { router, type Href } from 'expo-router'
import { Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { IconHome } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from './fades'
import { leaveOpen } from './sections'
import { Text } from './text'
import { useChosenInSight } from './useChosenInSight'
import { useInsets } from './useInsets'

/**
 * `as const` keeps the literal keys, from which the type of `active` is built, while `satisfies`
 * still checks each `href` against the router's type. `key` is compared with `active` and `name`
 * only completes the text key; they can differ, as "futures" and "usdtM" do.
 */
const entries = [
  { key: 'spot', text: 'Spot', name: 'spot', href: '/trade' },
  { key: 'margin', text: 'Margin', name: 'margin', href: '/margin' },
  { key: 'futures', text: 'USDT-M', name: 'usdtM', href: '/futures' },
  { key: 'coinm', text: 'Coin-M', name: 'coinM', href: '/futures?coinM=1' },
  { key: 'forex', text: 'Forex', name: 'forex', href: '/forex' },
  { key: 'options', text: 'Options', name: 'options', href: '/options' },
  { key: 'p2p', text: 'P2P', name: 'p2p', href: '/p2p' },
] as const satisfies readonly { key: string; text: string; name: string; href: Href }[]

/**
 * The `string & {}` accepts other strings without swallowing the known keys, so editors still
 * suggest them.
 */
interface TradeNavProps {
  /** The section that is open; anything else leaves every tab inactive. */
  active?: (typeof entries)[number]['key'] | (string & {})
  /** Off where a header above already keeps clear of the status bar. */
  topInset?: boolean
}

/** Leads from one trading section to another, and home. */
export function TradeNav({ active, topInset = true }: TradeNavProps) {
  const { t } = useTranslation()
  const { top } = useInsets()
  const inSight = useChosenInSight(active)
  function leadTo(href: Href) {
    // This must come before the push, while `active` still names the section being left. Without
    // an open section there is nothing to report.
    if (active) leaveOpen(active)
    router.push(href)
  }
  return (
    <View style={[styles.bar, topInset && { paddingTop: top }]}>
      <ScrollView
        {...inSight.row}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
      >
        <View role="tablist" style={styles.tabs}>
          {entries.map(({ key, text, name, href }) => {
            // The comparison is exact: "coinm" selects the Coin-M tab, while "coinM", its text
            // name, selects none.
            const selected = key === active
            return (
              <Pressable
                key={key}
                role="tab"
                aria-selected={selected}
                {...inSight.item(key)}
                onPress={() => {
                  // Pushing the open section again would put a second copy of it on the stack, and
                  // going back would seem to do nothing.
                  if (!selected) leadTo(href)
                }}
                style={styles.tab}
              >
                <Text numberOfLines={1} style={[styles.text, selected && styles.selectedText]}>
                  {t(`tradeNav.${name}`, text)}
                </Text>
                {selected && <View style={styles.underline} />}
              </Pressable>
            )
          })}
        </View>
      </ScrollView>
      <Pressable
        role="button"
        aria-label={t('nav.bottomNav.home')}
        hitSlop={{ top: 8, bottom: 8 }}
        onPress={() => leadTo('/')}
        style={fades(styles.home)}
      >
        <IconHome size={20} color={colors.textSecondary} />
      </Pressable>
    </View>
  )
}

/**
 * The underline is positioned absolutely, so it doesn't move the label when a tab becomes
 * selected. With 12% free on either side, a tab 100 wide gets a line of 76.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'stretch',
    backgroundColor: colors.bg,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  scroll: { flex: 1 },
  tabs: { flexDirection: 'row', paddingHorizontal: spacing.xs },
  tab: { height: 40, justifyContent: 'center', paddingHorizontal: 11 },
  text: { color: colors.textMuted, fontSize: 12.5, fontWeight: '600' },
  selectedText: { color: colors.text, fontSize: 13, fontWeight: '700' },
  underline: {
    position: 'absolute',
    bottom: 0,
    left: '12%',
    right: '12%',
    height: 2.5,
    borderRadius: 2,
    backgroundColor: colors.green,
  },
  home: {
    width: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderLeftWidth: StyleSheet.hairlineWidth,
    borderLeftColor: colors.border,
  },
})
