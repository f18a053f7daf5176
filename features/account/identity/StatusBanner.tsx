/*
 * Shows the state of the verification as a coloured symbol, a heading and an explanation. The
 * status number selects a look from a table, and anything the table lacks falls back to the
 * unverified look. Two texts come from the details instead: the reason for a rejection and the
 * verified name.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Disc } from '#/core/ui/layout'
import { Body, Text, Title } from '#/core/ui/text'
import { IN_REVIEW, REJECTED, VERIFIED } from '#/features/account/kycState'
import type { KycDetail } from './identityQueries'

/**
 * The color is shared by the glyph and the heading; ground fills the disc behind the glyph.
 */
interface Look {
  color: string
  ground: string
  glyph: string
  label: TextKey
  text: TextKey
}

const unverified: Look = {
  color: colors.textMuted,
  ground: colors.muted,
  glyph: '○',
  label: 'account.kyc.statusUnverified',
  text: 'account.kyc.unverifiedDesc',
}
/**
 * The values may be undefined by type, so that a lookup has to deal with a status that has no
 * entry.
 */
const looks: Record<number, Look | undefined> = {
  [VERIFIED]: {
    color: colors.green,
    ground: colors.greenMuted,
    glyph: '✓',
    label: 'account.profile.verified',
    text: 'account.kyc.verifiedDesc',
  },
  [IN_REVIEW]: {
    color: colors.gold,
    ground: colors.goldMuted,
    glyph: '⏳',
    label: 'p2p.paymentMethods.status.pending',
    text: 'account.kyc.pendingDesc',
  },
  [REJECTED]: {
    color: colors.red,
    ground: colors.redMuted,
    glyph: '!',
    label: 'auth.kyc.statusRejected',
    text: 'account.kyc.rejectedDesc',
  },
}

/** How far the review of the user's documents has come. */
export function StatusBanner({ status, detail }: { status: unknown; detail: KycDetail | undefined }) {
  const { t } = useTranslation()
  // The status is of unknown type, so just a number is looked up: a string such as '2' gives the
  // unverified look, as does undefined. Further down, an empty or missing rejectReason gives way
  // to the general text in the same manner.
  const { color, ground, glyph, label, text } = (typeof status === 'number' && looks[status]) || unverified
  return (
    <Card style={styles.banner}>
      <Disc aria-hidden size={40} color={ground}>
        <Text fixed style={[styles.glyph, { color }]}>
          {glyph}
        </Text>
      </Disc>
      <View style={styles.words}>
        <Title style={{ color }}>{t(label)}</Title>
        <Body style={styles.text}>{(status === REJECTED && detail?.rejectReason) || t(text)}</Body>
        {status === VERIFIED && detail !== undefined && detail.realName !== '' && (
          <Body>
            {t('p2p.orderDetail.name')}: {detail.realName}
          </Body>
        )}
      </View>
    </Card>
  )
}

const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
  glyph: { fontSize: 18, fontWeight: '700' },
  words: { flex: 1, minWidth: 0, gap: 4 },
  text: { color: colors.textSecondary, lineHeight: 20 },
})
