/*
 * Draws grey blocks in place of content that is loading, singly or put together as rows, lists and
 * cards. A block first learns its width from layout and then mounts a `Shimmer`, unless the system
 * asks for less motion. Every `Shimmer` moves by the same module-wide animated value, and a count
 * of those mounted starts the loop with the first and stops it with the last.
 */
import { LinearGradient } from 'expo-linear-gradient'
import { useEffect, useState } from 'react'
import { Animated, StyleSheet, View, type DimensionValue, type StyleProp, type ViewStyle } from 'react-native'
import { colors, isDark, radius, spacing } from '#/core/theme/theme'
import { Row } from './layout'
import { useNativeDriver } from './motion'
import { useReduceMotion } from './systemSettings'

interface SkeletonProps {
  width?: DimensionValue
  height?: number
  /**
   * Renamed to `corner` inside `Skeleton`, where the theme's `radius` is still needed for the
   * default.
   */
  radius?: number
  style?: StyleProp<ViewStyle>
}

/** A placeholder for content that is loading. */
export function Skeleton({ width = '100%', height = 14, radius: corner = radius.sm, style }: SkeletonProps) {
  // Zero until the first layout. A width such as '55%' is known in points only then, and the
  // shimmer needs points to travel.
  const [measured, setMeasured] = useState(0)
  const still = useReduceMotion()
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      onLayout={(event) => setMeasured(event.nativeEvent.layout.width)}
      style={[styles.block, { width, height, borderRadius: corner }, style]}
    >
      {measured > 0 && !still && <Shimmer width={measured} />}
    </View>
  )
}

/**
 * Clear at both ends, so the band of light has no visible edge as it passes.
 */
const glint = isDark
  ? (['rgba(255,255,255,0)', 'rgba(255,255,255,0.06)', 'rgba(255,255,255,0)'] as const)
  : (['rgba(0,0,0,0)', 'rgba(0,0,0,0.05)', 'rgba(0,0,0,0)'] as const)

/** All skeletons share one animation, so that a page full of them costs the phone no more than one. */
const sweep = new Animated.Value(0)
/**
 * How many shimmers are mounted. It must go up and down in pairs, or the loop would run on with
 * nobody watching or stop too early.
 */
let sweeping = 0
let animation: Animated.CompositeAnimation | undefined

/**
 * Joins the shared loop and returns the function that leaves it. With three shimmers the count
 * goes 1, 2, 3 and only the first starts the loop; on the way back 2, 1, 0, only the last stops
 * it.
 */
function joinSweep(): () => void {
  if (sweeping++ === 0) {
    // Without this, the native loop would repeat only the part that was left when it stopped.
    sweep.setValue(0)
    animation = Animated.loop(Animated.timing(sweep, { toValue: 1, duration: 1150, useNativeDriver }))
    animation.start()
  }
  return () => {
    if (--sweeping === 0) animation?.stop()
  }
}

function Shimmer({ width }: { width: number }) {
  // `joinSweep` is the effect itself, so what it returns runs as the cleanup on unmount.
  useEffect(joinSweep, [])
  // For a block 200 wide the band goes from -200, just outside the left edge, over 0 to 200, just
  // outside the right one. The block's hidden overflow cuts it off there.
  const translateX = sweep.interpolate({ inputRange: [0, 1], outputRange: [-width, width] })
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { transform: [{ translateX }] }]}>
      <LinearGradient
        colors={glint}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  )
}

interface RowParts {
  avatar?: boolean
  value?: boolean
}

export function SkeletonRow({ avatar = true, value = true }: RowParts) {
  return (
    <Row style={styles.row}>
      {avatar && <Skeleton width={36} height={36} radius={18} />}
      <View style={styles.bars}>
        <Skeleton width="55%" height={13} />
        <Skeleton width="35%" height={10} />
      </View>
      {value && (
        <View style={styles.valueBars}>
          <Skeleton width={64} height={13} />
          <Skeleton width={44} height={10} />
        </View>
      )}
    </Row>
  )
}

interface SkeletonListProps extends RowParts {
  rows?: number
  /** For a parent that has a margin already. */
  flush?: boolean
  style?: StyleProp<ViewStyle>
}

/**
 * `avatar` and `value` are passed on even when undefined, and then the defaults of `SkeletonRow`
 * apply.
 */
export function SkeletonList({ rows = 6, avatar, value, flush = false, style }: SkeletonListProps) {
  return (
    <View style={[styles.list, flush && styles.flush, style]}>
      {Array.from({ length: rows }, (_, row) => (
        <SkeletonRow key={row} avatar={avatar} value={value} />
      ))}
    </View>
  )
}

export function SkeletonCard({ height = 96, style }: { height?: number; style?: StyleProp<ViewStyle> }) {
  return <Skeleton height={height} radius={radius.lg} style={style} />
}

const styles = StyleSheet.create({
  block: { backgroundColor: colors.surface, overflow: 'hidden' },
  row: {
    gap: spacing.md,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  bars: { flex: 1, gap: 7 },
  valueBars: { alignItems: 'flex-end', gap: 7 },
  list: { paddingHorizontal: spacing.lg, paddingTop: spacing.sm },
  flush: { paddingHorizontal: 0 },
})
