/*
 * Lays out the app's pictures for viewing: every exported icon, some coin logos, the brand on its
 * backdrop, and the drawings for signed-out pages. The icons are collected from their module, so a
 * new one appears here by itself, while coins and gate variants are listed by hand. Nothing here
 * has state.
 */
import type { ComponentType } from 'react'
import { StyleSheet, View } from 'react-native'
import { GateIllustration, type GateVariant } from '#/core/gates/GateIllustration'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import * as icons from '#/core/icons/icons'
import { colors, spacing } from '#/core/theme/theme'
import { Backdrop } from '#/core/ui/Backdrop'
import { BrandLogo } from '#/core/ui/BrandMark'
import { CoinLogo } from '#/core/ui/CoinLogo'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { TrustBand } from '#/core/ui/TrustBand'
import { Section } from './Section'

/**
 * Exports whose names do not start with 'Icon' are left out, and the cast tells the compiler that
 * the rest are components. The length goes into the heading; the eye drawn once more with `off` is
 * not counted there.
 */
const all = Object.entries(icons).filter(([name]) => name.startsWith('Icon')) as [
  string,
  ComponentType<icons.IconProps>,
][]
/**
 * The type refuses an unknown variant but does not notice one that is absent, so a new variant has
 * to be added by hand.
 */
const variants: GateVariant[] = ['secure', 'wallet', 'orders', 'trade', 'rewards', 'profile', 'p2p']

export function KitPictures() {
  return (
    <>
      <Section name={`${all.length} icons`}>
        <View style={styles.icons}>
          {all.map(([name, Icon]) => (
            <View key={name} style={styles.icon}>
              <Icon size={28} color={colors.text} />
              <Label numberOfLines={1} style={styles.iconName}>
                {name.replace('Icon', '')}
              </Label>
            </View>
          ))}
          <icons.IconEye off size={28} color={colors.text} />
        </View>
      </Section>
      <Section name="Coins and brand">
        <Row style={styles.wrap}>
          {['BTC', 'ETH', 'SOL', 'TRX', 'DOGE', '?'].map((coin) => (
            <CoinLogo key={coin} coin={coin} />
          ))}
        </Row>
        <View style={styles.welcome}>
          <Backdrop height={200} />
          <BrandLogo size={64} />
          <TrustBand />
        </View>
      </Section>
      <Section name="Signed out">
        <View style={styles.gates}>
          {variants.map((variant) => (
            <GateIllustration key={variant} variant={variant} />
          ))}
        </View>
        <View style={styles.gate}>
          <SignedOutGate
            edges={[]}
            variant="wallet"
            title="Your wallet is waiting"
            message="Log in to see your balances and move your funds."
          />
        </View>
      </Section>
    </>
  )
}

/**
 * Icons take a fifth of the width, five to a row. The gap is for rows alone: a gap between columns
 * would exceed 100% and push the fifth icon down. `welcome` is as high as the backdrop inside it,
 * 200.
 */
const styles = StyleSheet.create({
  icons: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.lg },
  icon: { width: '20%', alignItems: 'center', gap: 4 },
  iconName: { fontSize: 10 },
  wrap: { flexWrap: 'wrap', gap: spacing.sm },
  welcome: { height: 200, justifyContent: 'center', alignItems: 'center', gap: spacing.xl },
  gates: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  gate: { height: 480 },
})
