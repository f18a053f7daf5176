/*
 * Shows a band of three badges, each a small line drawing beside a translated label, which wraps
 * when the width is too small. The drawings share one frame that sets size, colour and stroke, so
 * each of them supplies only path data.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { Path, Svg } from 'react-native-svg'
import { box, circle } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Row } from './layout'
import { Text } from './text'

/** Three reasons to trust the exchange. */
export function TrustBand({ style }: { style?: StyleProp<ViewStyle> }) {
  const { t } = useTranslation()
  return (
    <View style={[styles.band, style]}>
      <Badge icon={<Keys />} label={t('trust.mpc')} />
      <Badge icon={<Vault />} label={t('misc.download.stats.custodyValue')} />
      <Badge icon={<Lock />} label={t('trust.allowlist')} />
    </View>
  )
}

function Badge({ icon, label }: { icon: ReactNode; label: string }) {
  return (
    <Row style={styles.badge}>
      {icon}
      <Text style={styles.label}>{label}</Text>
    </Row>
  )
}

/**
 * Both paths inherit the green stroke, but only `shape` gets the translucent fill. `lines` falls
 * back to the frame's "none", so open strokes and inner circles stay unfilled. Coordinates must
 * fit the 16 by 16 view box.
 */
function Drawing({ shape, lines }: { shape: string; lines: string }) {
  return (
    <Svg
      width={16}
      height={16}
      viewBox="0 0 16 16"
      fill="none"
      stroke={colors.green}
      strokeWidth={1.2}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <Path d={shape} fill="rgba(0,214,143,0.16)" />
      <Path d={lines} />
    </Svg>
  )
}

/** A key in three shares. */
const Keys = () => (
  <Drawing
    shape={circle(8, 4, 2.2) + circle(4, 11.5, 2.2) + circle(12, 11.5, 2.2)}
    lines="M7 6.2L5 9.4M9 6.2l2 3.2M6.4 11.5h3.2"
  />
)
/**
 * The dial belongs to `lines` so that it isn't filled. Its hand runs from the rim, 7.75 - 2.4 =
 * 5.35, down to the centre at 7.75.
 */
const Vault = () => (
  <Drawing
    shape={box(2, 2, 12, 11.5, 2)}
    lines={`${circle(8, 7.75, 2.4)}M8 5.35V7.75M4.5 13.5v1M11.5 13.5v1`}
  />
)
/**
 * The shackle starts at x 5.3 and its arc spans twice the radius, 2 × 2.7 = 5.4, to end at 10.7:
 * centred on 8, the middle of the view box.
 */
const Lock = () => <Drawing shape={box(3, 7, 10, 7, 1.3)} lines="M5.3 7V4.7a2.7 2.7 0 0 1 5.4 0V7M8 10v1.2" />

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    // In English, all three fit on one line of a large phone.
    columnGap: 10,
    rowGap: 6,
    paddingVertical: 10,
    paddingHorizontal: spacing.md,
    backgroundColor: colors.surface,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
  },
  badge: { gap: 5 },
  label: { color: colors.textSecondary, fontSize: 11.5, fontFamily: type.sansRegular },
})
