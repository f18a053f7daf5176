/*
 * Draws a position's result as a picture that can be captured and shared. The caller hands over
 * finished card data, switches for the optional parts, a width and the ref for the capture. The
 * sign of the profit picks colours, background and mascot, and the functions of cardRules turn the
 * data into texts. Nothing here keeps state, so the same props draw the same card.
 */
import { LinearGradient } from 'expo-linear-gradient'
import type { ReactNode, RefObject } from 'react'
import { Image, StyleSheet, View, type HostInstance } from 'react-native'
import appIcon from '#/assets/images/icon.png'
import bear from '#/assets/images/pnl-bear-mascot.png'
import bull from '#/assets/images/pnl-bull-mascot.png'
import { BRAND } from '#/core/api/config'
import { fmtExactPrice, fmtLev, fmtPct } from '#/core/format/numbers'
import { font, spacing, type } from '#/core/theme/theme'
import { Disc, Row } from '#/core/ui/layout'
import { QrCode } from '#/core/ui/QrCode'
import { Text } from '#/core/ui/text'
import { compactPair, displayName, profitAmount, registrationLink, type PnlCardData } from './cardRules'

/** Which parts of the picture are shown. */
export interface CardSwitches {
  /**
   * The row with entry and current price, which come and go together.
   */
  price: boolean
  /**
   * The initial in its disc and the masked name beside it.
   */
  user: boolean
  ratio: boolean
  amount: boolean
}

interface PnlCardProps {
  card: PnlCardData
  shows: CardSwitches
  /**
   * Mascot width and the size limit of the figures derive from it; the height follows from the
   * content.
   */
  width: number
  /** The view that is captured as the shared picture. */
  view: RefObject<HostInstance | null>
}

/** A picture for others: its colours are its own, and its texts keep their size, whatever is set on this phone. */
export function PnlCard({ card, shows, width, view }: PnlCardProps) {
  // A profit of exactly 0 counts as won and gets green and the bull.
  const won = card.pnl >= 0
  // The tint is the tone once more as red, green and blue numbers, so that rgba() can add an
  // opacity: #00d68f is 0, 214, 143. Change both together.
  const [tone, tint] = won ? [GREEN, '0, 214, 143'] : [RED, '245, 71, 93']
  const name = displayName(card)
  // At a width of 360 a figure has 180 - 18 = 162 points. Seven characters such as +12.50% would
  // allow 162 / (7 * 0.57) = 40.6 and stay at the limit of 40; nine characters come down to about
  // 31.6. The amount, limited to 18, shrinks from 16 characters on.
  const [ratio, amount] = [fmtPct(card.pnlPct), profitAmount(card)]
  // The mascot's head begins half-way across: long figures get smaller before they reach it.
  const sizeOf = (figure: string, largest: number) =>
    Math.min(largest, (width / 2 - PADDING) / (figure.length * DIGIT_WIDTH))
  // Later children cover earlier ones, so their order counts: background, glow, ring, mascot, the
  // darkening gradient, then the texts. collapsable={false} keeps Android from flattening this
  // view away, which would leave the ref without a native view to capture.
  return (
    <View ref={view} collapsable={false} style={[styles.card, { width, borderColor: `rgba(${tint}, 0.3)` }]}>
      <LinearGradient
        colors={won ? ['#0d2b22', '#0b1513', '#07100e'] : ['#30141a', '#180d10', '#0f090a']}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.glow, { backgroundColor: `rgba(${tint}, 0.13)` }]} />
      <View style={[styles.ring, { borderColor: `rgba(${tint}, 0.22)` }]} />
      <Image
        source={won ? bull : bear}
        resizeMode="contain"
        style={[styles.mascot, { width: width * 0.74 }]}
      />

      {/* Darkens the mascot behind the figures, which have the same colour. */}
      <LinearGradient
        colors={won ? ['#0b1a15f2', '#0b1a1500'] : ['#1c0f13f2', '#1c0f1300']}
        locations={[0.34, 0.66]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={StyleSheet.absoluteFill}
      />

      <Row between style={styles.top}>
        <Row style={styles.brand}>
          <Image source={appIcon} style={styles.icon} />
          <Line style={styles.brandName}>{BRAND.toUpperCase()}</Line>
        </Row>
        {shows.user && (
          <Row style={styles.user}>
            <Disc size={20} color={tone}>
              <Line style={styles.initial}>{name.charAt(0).toUpperCase()}</Line>
            </Disc>
            <Line style={styles.userName}>{name}</Line>
          </Row>
        )}
      </Row>

      <View>
        <Line style={styles.pair}>{compactPair(card)}</Line>
        <Line style={styles.kind}>
          Perp | <Text style={{ color: card.isLong ? GREEN : RED }}>{card.isLong ? 'Long' : 'Short'}</Text> |{' '}
          {fmtLev(card.leverage)}X
        </Line>
      </View>
      <View style={styles.result}>
        {shows.ratio && (
          <Line style={[styles.ratio, { color: tone, fontSize: sizeOf(ratio, 40) }]}>{ratio}</Line>
        )}
        {shows.amount && (
          <Line style={[styles.amount, { color: tone, fontSize: sizeOf(amount, 18) }]}>{amount}</Line>
        )}
      </View>
      {shows.price && (
        <Row
          style={[
            styles.prices,
            // The tint at 8 % over a dark ground, nearly opaque: the mascot must not show through the prices.
            { backgroundColor: won ? '#0b211bee' : '#23121aee', borderColor: `rgba(${tint}, 0.25)` },
          ]}
        >
          <Price label="Entry Price" price={card.entryPrice} />
          <Price label="Current Price" price={card.markPrice} />
        </Row>
      )}
      <Row style={styles.footer}>
        <View style={styles.invitation}>
          <View style={[styles.badge, { backgroundColor: `rgba(${tint}, 0.16)` }]}>
            <Line style={[styles.badgeText, { color: tone }]}>FUTURES</Line>
          </View>
          <Line style={styles.brandName}>{BRAND.toUpperCase()}</Line>
          {card.referralCode !== '' && (
            <Line style={styles.small}>
              Referral Code <Text style={[styles.code, { color: tone }]}>{card.referralCode}</Text>
            </Line>
          )}
        </View>
        <QrCode
          text={registrationLink(card)}
          size={56}
          room={5}
          logo={appIcon}
          label={registrationLink(card)}
        />
      </Row>
    </View>
  )
}

function Price({ label, price }: { label: string; price: number }) {
  return (
    <View style={styles.price}>
      <Line style={styles.small}>{label}</Line>
      <Line style={styles.priceFigure}>${fmtExactPrice(price)}</Line>
    </View>
  )
}

/**
 * The card's texts pass through here or are nested inside a Line, as the side and the referral
 * code are. numberOfLines holds a long name or code to one row, so it can't make the card higher.
 */
function Line({ children, style }: { children: ReactNode; style: object }) {
  return (
    <Text fixed numberOfLines={1} fits style={style}>
      {children}
    </Text>
  )
}

/**
 * Also part of the size rule in PnlCard. It has to stand above the styles, which read it while the
 * module loads; the components read it later, on rendering.
 */
const PADDING = 18
/** Relative to the font size. */
const DIGIT_WIDTH = 0.57
/**
 * Green and red mark two separate things, the result and the side: a short position in profit has
 * green figures and a red Short.
 */
const GREEN = '#00d68f'
const RED = '#f5475d'
const WHITE = '#ffffff'
const GREY = '#a9b4b0'

/**
 * The card clips its content, since glow and ring reach 60 and 80 points past the right edge.
 * ratio and amount get their font size from PnlCard; ratio's line height stays 46 while its font
 * shrinks. fontFamily follows the spread of font.mono so that it wins.
 */
const styles = StyleSheet.create({
  card: {
    alignSelf: 'center',
    gap: spacing.md,
    padding: PADDING,
    overflow: 'hidden',
    borderRadius: 22,
    borderWidth: 1,
    backgroundColor: '#0b1513',
  },
  glow: { position: 'absolute', top: 40, right: -60, width: 260, height: 260, borderRadius: 130 },
  ring: {
    position: 'absolute',
    top: 20,
    right: -80,
    width: 300,
    height: 300,
    borderRadius: 150,
    borderWidth: 1,
  },
  mascot: { position: 'absolute', top: 58, right: 0, height: 270, opacity: 0.95 },
  top: { gap: spacing.md },
  brand: { gap: spacing.sm },
  icon: { width: 26, height: 26, borderRadius: 7 },
  brandName: { color: WHITE, fontFamily: type.display, fontSize: 13, letterSpacing: 1.2 },
  user: {
    flexShrink: 1,
    gap: 6,
    paddingVertical: 4,
    paddingLeft: 4,
    paddingRight: 10,
    borderRadius: 14,
    backgroundColor: 'rgba(255, 255, 255, 0.1)',
  },
  initial: { color: '#0a0a0a', fontFamily: type.display, fontSize: 11 },
  userName: { flexShrink: 1, color: WHITE, fontFamily: type.sans, fontSize: 12 },
  pair: { color: WHITE, fontFamily: type.display, fontSize: 26 },
  kind: { color: GREY, fontFamily: type.displayMedium, fontSize: 13 },
  result: { gap: 2 },
  ratio: { ...font.mono, fontFamily: type.display, lineHeight: 46 },
  amount: { ...font.mono, fontFamily: type.display },
  prices: { gap: spacing.xl, alignSelf: 'flex-start', padding: spacing.md, borderRadius: 12, borderWidth: 1 },
  price: { gap: 2 },
  priceFigure: { ...font.mono, color: WHITE, fontFamily: type.display, fontSize: 15 },
  footer: {
    gap: spacing.md,
    paddingTop: spacing.md,
    borderTopWidth: 1,
    borderTopColor: 'rgba(255, 255, 255, 0.12)',
  },
  invitation: { flex: 1, alignItems: 'flex-start', gap: 4 },
  badge: { paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4 },
  badgeText: { fontFamily: type.display, fontSize: 9, letterSpacing: 1 },
  small: { color: GREY, fontFamily: type.sans, fontSize: 11 },
  code: { fontFamily: type.display },
})
