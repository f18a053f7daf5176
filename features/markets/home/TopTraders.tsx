/*
 * Shows the traders it is given as a row of cards, under a heading with a link beside it. The list
 * arrives finished: fetchTopTraders has already mapped, filtered and cut it, so an empty list
 * simply leaves the heading above an empty row. The link and the cards share one handler, and the
 * route it opens carries no trader id.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { fmtPct } from '#/core/format/numbers'
import { IconChevronRight, IconUsers } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Num, Text, Title } from '#/core/ui/text'
import type { HomeTrader } from './homeQueries'

const openCopyTrading = () => router.push('/copy-trading')

/**
 * publicId is the key of each card, so it has to be unique within the list; fetchTopTraders drops
 * rows that have none.
 */
export function TopTraders({ traders }: { traders: HomeTrader[] }) {
  const { t } = useTranslation()
  return (
    <View style={styles.column}>
      <Row between>
        <Row style={styles.title}>
          <IconUsers size={18} color={colors.brand} />
          <Title style={styles.heading}>{t('home.traders.title')}</Title>
        </Row>
        <Pressable role="link" hitSlop={14} onPress={openCopyTrading} style={fades(styles.all)}>
          <Label>{t('p2p.dashboard.viewAll')}</Label>
          <IconChevronRight size={14} />
        </Pressable>
      </Row>
      <View style={styles.cards}>
        {traders.map((trader) => (
          <TraderCard key={trader.publicId} trader={trader} onPress={openCopyTrading} />
        ))}
      </View>
    </View>
  )
}

/**
 * The fixed "up" tone fits because fetchTopTraders lets through only returns above 0. The return
 * is in percent already and goes to fmtPct unscaled, whereas a pair's chg is multiplied by 100
 * first.
 */
function TraderCard({ trader, onPress }: { trader: HomeTrader; onPress: () => void }) {
  const { t } = useTranslation()
  return (
    <Pressable role="link" onPress={onPress} style={fades(styles.grows)}>
      <Card style={styles.card}>
        <Row style={styles.trader}>
          <Body numberOfLines={1} style={styles.name}>
            {trader.nickname}
          </Body>
          {trader.verified && <Text style={styles.tick}>✓</Text>}
        </Row>
        <Num fits size={17} tone="up">
          {fmtPct(trader.thirtyDayReturn)}
        </Num>
        <Label fits style={styles.small}>
          {t('home.traders.return')}
        </Label>
        <Row style={styles.followers}>
          <IconUsers size={13} color={colors.textSecondary} />
          <Label fits style={[styles.small, styles.grows]}>
            {t('home.traders.copying', { count: trader.followersCount })}
          </Label>
        </Row>
      </Card>
    </Pressable>
  )
}

/**
 * The flexShrink on title, heading and name makes long texts give way, so that the link and the
 * tick keep their room. Through grows the cards share the width evenly, be it one or three.
 */
const styles = StyleSheet.create({
  column: { gap: spacing.md },
  title: { flexShrink: 1, gap: spacing.sm },
  heading: { flexShrink: 1, fontSize: 16 },
  all: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  cards: { flexDirection: 'row', gap: spacing.sm },
  grows: { flex: 1 },
  card: { gap: 4, padding: 10 },
  trader: { gap: 4 },
  name: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 13 },
  tick: { color: colors.brand, fontSize: 13 },
  small: { fontSize: 11 },
  followers: { gap: 4 },
})
