/*
 * Shows who a trader is at the head of a profile: avatar with an online dot, name, badges, level
 * and account age, with a button below that blocks or unblocks them. The card itself only lays out
 * the record it is given. The button alone reads the session and gets its state and its action
 * from `useBlocking`. It receives both the record and the URL's reference, since either can be
 * what identifies the trader.
 */
import { StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { useSession, useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import { TraderAvatar } from '#/core/ui/TraderAvatar'
import { MerchantBadge } from './MerchantBadge'
import type { P2PTraderProfile } from './traderRecord'
import { useBlocking } from './useBlocking'

interface IdentityCardProps {
  /** Names the trader in the URL of the profile. */
  reference: string
  trader: P2PTraderProfile
}

export function IdentityCard({ reference, trader }: IdentityCardProps) {
  const { t } = useTranslation()
  // The name may be empty, so the title falls back to a translated word. Zero `registeredDays` and
  // an empty level name leave their signs out. The avatar gains a slash only before a first
  // character that isn't one: `a.png` becomes `/a.png`, while an empty path stays empty.
  const { name, avatar, isOnline, registeredDays, merchantLevelName } = trader
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <View>
          {/* Some paths lack their first slash. */}
          <TraderAvatar avatar={avatar.replace(/^(?=[^/])/, '/')} nickname={name.trim()} size={56} />
          <View style={[styles.dot, isOnline && styles.online]} />
        </View>
        <View style={styles.who}>
          <Row style={styles.line}>
            <Body numberOfLines={1} style={styles.name}>
              {name || t('p2p.trader.traderFallback')}
            </Body>
            <MerchantBadge fields={trader.badges} size={20} />
            {trader.isVerified && <Pill text={t('p2p.trader.verified')} tone="up" />}
          </Row>
          <Row style={styles.line}>
            {merchantLevelName !== '' && <Pill text={merchantLevelName} tone="gold" />}
            <Label style={isOnline && { color: colors.green }}>
              {t(isOnline ? 'p2p.trader.online' : 'p2p.trader.offline')}
            </Label>
            {registeredDays > 0 && <Label>{t('p2p.trader.registeredAgo', { days: registeredDays })}</Label>}
          </Row>
        </View>
      </Row>
      <BlockButton reference={reference} trader={trader} />
    </Card>
  )
}

function BlockButton({ reference, trader }: IdentityCardProps) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const user = useSession((session) => session.user)
  // An empty uid in the record falls back to the one the profile was opened with.
  const uid = trader.uid || reference
  const { busy, isBlocked, confirmBlockToggle } = useBlocking({ uid, name: trader.name })
  // Empty ids must go, or a trader with an empty uid would match a user who lacks one of the two
  // ids and lose the button.
  const own = [readText(user?.id), readText(user?.publicId)].filter(Boolean)
  // Nobody gets a button to block themselves, whichever of their ids the record or the URL
  // carries. This return has to stay below the hooks, which must run in the same order on each
  // render.
  if (!signedIn || own.includes(trader.uid) || own.includes(reference)) return null
  return (
    <Button
      size="sm"
      variant={isBlocked ? 'outline' : 'danger'}
      title={t(isBlocked ? 'p2p.trader.unblock' : 'p2p.trader.block')}
      loading={busy}
      onPress={confirmBlockToggle}
      style={styles.block}
    />
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  head: { gap: spacing.lg },
  block: { alignSelf: 'flex-start', minWidth: 120 },
  dot: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 2,
    borderColor: colors.card,
    backgroundColor: colors.textMuted,
  },
  online: { backgroundColor: colors.green },
  who: { flex: 1, minWidth: 0, gap: 6 },
  line: { flexWrap: 'wrap', gap: spacing.sm },
  name: { flexShrink: 1, fontFamily: type.sansBold, fontSize: 17 },
})
