/*
 * Draws the bar at the top of the home screen: profile, search, scan or login, support and
 * notifications. It keeps no state; the caller passes the sign-in state and the unread count, and
 * a press pushes a route. Tool is the common frame of the icon buttons, while search and login
 * show text and are laid out on their own.
 */
import { router, type Href } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import { IconBell, IconScan, IconSearch, IconUser } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Row } from '#/core/ui/layout'
import { Text } from '#/core/ui/text'
import { GlyphHeadset } from './glyphs'

export function HomeHeader({ signedIn, unread }: { signedIn: boolean; unread: number }) {
  const { t } = useTranslation()
  const { width, fontScale } = useWindowDimensions()
  const hint = t('search.placeholder')
  // Large fonts count as less width, up to a factor of 1.2. At width 430 and scale 1 a signed-in
  // user gets the full hint (430 is at least 411) and a signed-out one the short word (430 is
  // under 440), since the login text takes the place of an icon there. At width 480 and scale 1.5
  // the result is 400, short for both.
  const hasRoom = width / Math.min(fontScale, 1.2) >= (signedIn ? 411 : 440)
  // The search field's aria-label keeps the full hint even when the visible text is shortened. The
  // badge is absent at 0, shows 99 as it is and turns to '99+' from 100.
  return (
    <Row style={styles.row}>
      <Tool href={signedIn ? '/profile' : '/(auth)/login'} label={t('nav.header.profile')} framed>
        <IconUser size={20} color={colors.text} />
      </Tool>
      <Pressable
        role="link"
        aria-label={hint}
        onPress={() => router.push('/search')}
        hitSlop={4}
        style={fades(styles.search)}
      >
        <IconSearch size={16} color={colors.textMuted} />
        <Text numberOfLines={1} tight fits style={styles.hint}>
          {hasRoom ? hint : t('common.search')}
        </Text>
      </Pressable>
      {signedIn ? (
        <Tool href="/qr-login" label={t('scan.loginTitle')}>
          <IconScan color={colors.text} />
        </Tool>
      ) : (
        <Pressable
          role="link"
          onPress={() => router.push('/(auth)/login')}
          hitSlop={8}
          style={fades(styles.login)}
        >
          <Text tight style={styles.loginLabel}>
            {t('common.login')}
          </Text>
        </Pressable>
      )}
      <Tool href="/support" label={t('nav.footer.support')}>
        <GlyphHeadset color={colors.text} />
      </Tool>
      <Tool href="/notifications" label={t('account.notifications.title')}>
        <IconBell color={colors.text} />
        {unread > 0 && (
          <View style={styles.badge}>
            <Text fixed style={styles.count}>
              {unread > 99 ? '99+' : unread}
            </Text>
          </View>
        )}
      </Tool>
    </Row>
  )
}

interface ToolProps {
  href: Href
  /**
   * Read out by screen readers, as the children are icons without a text of their own.
   */
  label: string
  framed?: boolean
  children: ReactNode
}

/**
 * The extra touch area makes the 36 by 36 box respond over 44 by 52. It is narrower at the sides,
 * where other tools stand close by.
 */
function Tool({ href, label, framed = false, children }: ToolProps) {
  return (
    <Pressable
      role="link"
      aria-label={label}
      onPress={() => router.push(href)}
      hitSlop={{ top: 8, bottom: 8, left: 4, right: 4 }}
      style={fades([styles.tool, framed && styles.framed])}
    >
      {children}
    </Pressable>
  )
}

/**
 * The badge is positioned absolutely inside its tool, so it does not push the bell aside. Its
 * minimum width keeps a single digit nearly round, while '99+' may widen it.
 */
const styles = StyleSheet.create({
  row: { gap: spacing.sm },
  tool: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  framed: { borderRadius: radius.full, backgroundColor: colors.surface },
  search: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    height: 38,
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    backgroundColor: colors.surface,
  },
  hint: { flex: 1, color: colors.textMuted, fontSize: 13 },
  login: {
    height: 34,
    paddingHorizontal: spacing.md,
    borderRadius: radius.full,
    borderWidth: 1,
    borderColor: colors.green,
    justifyContent: 'center',
  },
  loginLabel: { color: colors.green, fontFamily: type.sansBold, fontSize: 12 },
  badge: {
    position: 'absolute',
    top: 0,
    right: -3,
    minWidth: 17,
    height: 17,
    paddingHorizontal: 4,
    borderRadius: 9,
    backgroundColor: colors.red,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { color: colors.white, fontFamily: type.sansBold, fontSize: 10 },
})
