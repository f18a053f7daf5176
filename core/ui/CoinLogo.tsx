import { focusManager, onlineManager } from '@tanstack/react-query'
import { memo } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { create } from 'zustand'
import { urlOf } from '#/core/api/config'
import { colors } from '#/core/theme/theme'
import { Text } from './text'

interface CoinLogoProps {
  /** A coin or a pair: "BTC" or "BTC/USDT". */
  coin?: string | null
  /** An address, or a path on our own server. */
  logo?: string | null
  size?: number
}

/** Addresses without a picture. Remembered for all rows and screens, so that each is requested only once. */
const useMissing = create<ReadonlySet<string>>(() => new Set<string>())
// Back online, or back in the app, they may load after all.
for (const presence of [onlineManager, focusManager])
  presence.subscribe((isBack) => isBack && useMissing.setState(new Set(), true))

/**
 * Android keeps a picture for good, under its whole address. With the week behind "#", which no server sees, it asks again
 * after some days, and a coin's new logo arrives.
 */
const week = Math.floor(Date.now() / (7 * 24 * 3_600_000))

export const CoinLogo = memo(function CoinLogo({ coin, logo, size = 34 }: CoinLogoProps) {
  const base = baseCoin(coin)
  const address = logoAddress(base, logo)
  const isMissing = useMissing((missing) => missing.has(address))
  const circle = { width: size, height: size, borderRadius: size / 2 }

  if (!isMissing)
    return (
      <Image
        // A reused row must not show the previous coin's picture until the new one has loaded.
        key={address}
        aria-hidden
        // Android would fade it in anew each time its row comes back into sight.
        fadeDuration={0}
        source={{ uri: `${address}#${week}` }}
        onError={() => useMissing.setState((missing) => new Set(missing).add(address), true)}
        style={{ ...circle, backgroundColor: colors.surface }}
      />
    )
  const [ground, ink] = badgeColors(base)
  return (
    <View aria-hidden style={[circle, styles.badge, { backgroundColor: ground }]}>
      <Text fixed style={[styles.letter, { color: ink, fontSize: size * 0.4 }]}>
        {base.slice(0, 1)}
      </Text>
    </View>
  )
})

export function baseCoin(coin: string | null | undefined): string {
  return (coin || '?').split('/', 1)[0]?.toUpperCase() ?? ''
}

export function logoAddress(base: string, logo: string | null | undefined): string {
  return urlOf(logo || `/images/coins/${base.toLowerCase()}.png`)
}

const badges = [
  ['rgba(0,214,143,0.15)', colors.green],
  ['rgba(240,185,11,0.15)', colors.gold],
  ['rgba(99,102,241,0.15)', colors.blue],
  ['rgba(168,85,247,0.15)', colors.purple],
  ['rgba(245,71,93,0.13)', colors.red],
] as const

/** Spreads names over colours, each name always on the same one. */
export function tintOf<Tint>(name: string, tints: readonly Tint[]): Tint {
  let hash = 0
  for (let at = 0; at < name.length; at++) hash = (Math.imul(hash, 31) + name.charCodeAt(at)) >>> 0
  return tints[hash % tints.length]!
}
export const badgeColors = (base: string): (typeof badges)[number] => tintOf(base, badges)

const styles = StyleSheet.create({
  badge: { alignItems: 'center', justifyContent: 'center' },
  letter: { fontWeight: '800' },
})
