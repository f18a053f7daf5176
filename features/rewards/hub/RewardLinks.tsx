/*
 * Shows a fixed set of links to other pages as bordered rows. Everything that differs between them
 * is data in one list, and a single template turns each entry into a row that pushes its route
 * when pressed. To add a link is to add an entry; the rows follow the order of the list.
 */
import { router, type Href } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { IconChevronRight, IconCrown, IconTrophy } from '#/core/icons/icons'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Disc } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label } from '#/core/ui/text'
import { GlyphShop } from './glyphs'

/**
 * The texts are keys, not words, so they are translated at each render and follow a change of
 * language.
 */
interface RewardLink {
  Glyph: typeof IconCrown
  color: string
  title: TextKey
  subtitle: TextKey
  href: Href
}

/**
 * Titles must differ from one another, as the title also serves as the React key of its row.
 */
const links: RewardLink[] = [
  {
    Glyph: GlyphShop,
    color: colors.gold,
    title: 'earn.rewardShop.title',
    subtitle: 'rewardShop.subtitle',
    href: '/reward-shop',
  },
  {
    Glyph: IconCrown,
    color: colors.gold,
    title: 'earn.rewards.vipBenefits',
    subtitle: 'rewards.vipBenefitsDesc',
    href: '/vip',
  },
  {
    Glyph: IconTrophy,
    color: colors.purple,
    title: 'earn.rewards.tradingCompetitions',
    subtitle: 'rewards.tradingCompetitionsDesc',
    href: '/competitions',
  },
]

/** Links to the reward shop, the VIP benefits and the competitions. */
export function RewardLinks() {
  const { t } = useTranslation()
  // A bare array with no view around it, so the parent's gap sets the space between rows. The
  // link's colour is used for both the border and the disc, with the icon black on top.
  return links.map(({ Glyph, color, title, subtitle, href }) => (
    <PressableRow
      key={title}
      role="link"
      onPress={() => router.push(href)}
      style={[styles.card, { borderColor: color }]}
    >
      <Disc size={42} color={color} style={styles.tile}>
        <Glyph size={24} color={colors.black} />
      </Disc>
      <View style={styles.words}>
        <Body style={styles.title}>{t(title)}</Body>
        <Label>{t(subtitle)}</Label>
      </View>
      <IconChevronRight />
    </PressableRow>
  ))
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    backgroundColor: colors.card,
  },
  tile: { borderRadius: radius.md },
  words: { flex: 1, minWidth: 0, gap: 2 },
  title: { fontFamily: type.sansBold },
})
