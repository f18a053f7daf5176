/*
 * Draws a grid of icon links to other parts of the app, with a second grid behind a bar that opens
 * and closes it. Both grids come from constant tables, so a new destination takes one entry and no
 * markup. Grid turns entries into tiles, and Shortcuts holds nothing but whether the second grid
 * is open.
 */
import { router } from 'expo-router'
import type { Href } from 'expo-router'
import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import {
  IconChevronDown,
  IconChevronRight,
  IconCopy,
  IconCrown,
  IconEarn,
  IconFutures,
  IconGift,
  IconMedal,
  IconRocket,
  IconTransfer,
  IconTrophy,
  type IconProps,
} from '#/core/icons/icons'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Disc } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Text } from '#/core/ui/text'
import {
  GlyphCard,
  GlyphDeposit,
  GlyphInvite,
  GlyphLoan,
  GlyphPeople,
  GlyphPlant,
  GlyphRobot,
  GlyphScales,
  GlyphServices,
  GlyphTransfer,
  GlyphTrendUp,
  GlyphWave,
  GlyphWithdraw,
} from './glyphs'

interface Shortcut {
  /**
   * A key and not a text: Grid translates it while rendering, which lets the tables stand outside
   * any component. It is also the React key, so it must be unique within one table.
   */
  label: TextKey
  /**
   * Written with a capital because JSX takes a lower-case tag for a built-in element, and Grid
   * uses this field directly as a tag.
   */
  Glyph: (props: IconProps) => ReactNode
  href: Href & string
  /**
   * Shown as it stands, without translation.
   */
  tag?: string
}

/**
 * Eight entries fill two rows of four; a ninth would start a third row above the bar.
 */
const first: Shortcut[] = [
  { label: 'wallet.overview.deposit', Glyph: GlyphDeposit, href: '/wallet/deposit' },
  { label: 'wallet.overview.withdraw', Glyph: GlyphWithdraw, href: '/wallet/withdraw' },
  { label: 'wallet.overview.transfer', Glyph: GlyphTransfer, href: '/wallet/transfer' },
  { label: 'nav.header.menu.buyCrypto', Glyph: GlyphCard, href: '/fiat-deposit' },
  { label: 'nav.commandPalette.page.rewards', Glyph: IconTrophy, href: '/rewards' },
  { label: 'wallet.history.walletType.contract', Glyph: IconFutures, href: '/(tabs)/futures' },
  { label: 'home.default.quickActions.copyTrade', Glyph: IconCopy, href: '/copy-trading' },
  { label: 'account.profile.forex', Glyph: IconEarn, href: '/forex' },
]
/**
 * Fourteen entries make three full rows and one of two. Rewards stands in both tables without a
 * clash of keys, because each table is rendered by its own Grid.
 */
const more: Shortcut[] = [
  { label: 'nav.footer.convert', Glyph: IconTransfer, href: '/convert' },
  { label: 'nav.commandPalette.page.margin', Glyph: GlyphScales, href: '/margin' },
  { label: 'nav.commandPalette.page.p2p', Glyph: GlyphPeople, href: '/p2p' },
  { label: 'nav.header.menu.earn', Glyph: GlyphPlant, href: '/earn' },
  { label: 'nav.header.items.options', Glyph: GlyphWave, href: '/options' },
  { label: 'nav.header.items.stocks', Glyph: GlyphTrendUp, href: '/stocks' },
  { label: 'home.services.bots', Glyph: GlyphRobot, href: '/bots', tag: 'DEV' },
  { label: 'home.default.quickActions.launchpad', Glyph: IconRocket, href: '/launchpad' },
  { label: 'nav.dashboard.items.loans', Glyph: GlyphLoan, href: '/loans' },
  { label: 'nav.header.items.referral', Glyph: GlyphInvite, href: '/referral' },
  { label: 'nav.commandPalette.page.rewards', Glyph: IconTrophy, href: '/rewards' },
  { label: 'social.copyTrading.discover.vipBadge', Glyph: IconCrown, href: '/vip' },
  { label: 'nav.compete', Glyph: IconMedal, href: '/competitions' },
  { label: 'nav.header.items.giftCards', Glyph: IconGift, href: '/gift-cards' },
]

export function Shortcuts() {
  const { t } = useTranslation()
  // Kept in the component only, so the second grid is closed again after a fresh mount.
  const [open, setOpen] = useState(false)
  // The second grid is not rendered at all while closed. The bar stays between the two, so it does
  // not move under the finger when pressed.
  return (
    <View style={styles.column}>
      <Grid shortcuts={first} />
      <PressableRow role="button" aria-expanded={open} onPress={() => setOpen(!open)} style={styles.bar}>
        <GlyphServices size={18} color={colors.brand} />
        <Text tight numberOfLines={2} style={styles.barLabel}>
          {open ? t('home.services.hide') : t('home.services.more')}
        </Text>
        {open ? <IconChevronDown size={16} /> : <IconChevronRight size={16} />}
      </PressableRow>
      {open && <Grid shortcuts={more} />}
    </View>
  )
}

function Grid({ shortcuts }: { shortcuts: Shortcut[] }) {
  const { t } = useTranslation()
  // The tag sits inside the disc so that its offsets count from the disc's edges and not from the
  // wider tile with its label.
  return (
    <View style={styles.grid}>
      {shortcuts.map(({ label, Glyph, href, tag }) => (
        <Pressable key={label} role="link" onPress={() => router.push(href)} style={fades(styles.shortcut)}>
          <Disc size={48} color={colors.surface} style={styles.tile}>
            <Glyph size={22} color={colors.text} />
            {tag !== undefined && <Text style={styles.tag}>{tag}</Text>}
          </Disc>
          <Text tight fits style={styles.label}>
            {t(label)}
          </Text>
        </Pressable>
      ))}
    </View>
  )
}

/**
 * Tiles of 25% fill a row exactly, which is why the grid sets only a rowGap: a gap between columns
 * would push the fourth tile onto the next line. The tag's negative offsets let it hang over the
 * disc's corner without moving the glyph.
 */
const styles = StyleSheet.create({
  column: { gap: spacing.md },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.lg },
  shortcut: { width: '25%', alignItems: 'center', gap: 6 },
  tile: { borderRadius: radius.xl },
  tag: {
    position: 'absolute',
    top: -5,
    right: -9,
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderRadius: 5,
    overflow: 'hidden',
    backgroundColor: colors.gold,
    color: colors.black,
    fontFamily: type.sansBold,
    fontSize: 9,
  },
  label: { color: colors.textSecondary, fontFamily: type.sans, fontSize: 12, textAlign: 'center' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 44,
    paddingHorizontal: spacing.md,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  barLabel: { flex: 1, color: colors.textSecondary, fontSize: 12 },
})
