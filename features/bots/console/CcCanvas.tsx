/*
 * Frames the bot screens and gives them a common way to scroll. CcCanvas stacks the banner, the
 * screen's own content and the footer. CcScroll belongs inside it, as part of that content, so the
 * banner and the footer don't move when the content scrolls.
 */
import type { ComponentProps, ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { IconCandles, IconCopy, IconHome, IconMarkets, IconTrade } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { SectionFooter } from '#/core/ui/SectionFooter'
import { useInsets } from '#/core/ui/useInsets'
import { cc, ccSpace, tint } from './palette'
import { MicroLabel, Mono, Prose } from './texts'

/** The frame of every bot screen: the warning at the top, and the links between the screens at the bottom. */
export function CcCanvas({ children }: { children: ReactNode }) {
  // Screen gets an empty list of edges, because the banner adds the top inset to its own padding.
  // A child placed above the banner would have to do this itself.
  return (
    <View style={styles.canvas}>
      <Screen edges={[]}>
        <DevWarningBanner />
        {children}
      </Screen>
      <BotsFooter />
    </View>
  )
}

/** The scrolling part of a bot screen. Buttons in it take taps while the keyboard is open. */
export function CcScroll({
  children,
  refreshControl,
}: Pick<ComponentProps<typeof ScrollView>, 'refreshControl'> & { children: ReactNode }) {
  // With "handled", the first tap on a button counts even while the keyboard is open, instead of
  // just closing it. The content may grow to the full height, so a short screen can still fill the
  // space.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      refreshControl={refreshControl}
      contentContainerStyle={styles.content}
    >
      {children}
    </ScrollView>
  )
}

/**
 * The top inset is padding and not margin, so the amber ground also fills the strip behind the
 * status bar: an inset of 47 gives 53. The sign is hidden from screen readers, which get the tag
 * and the words.
 */
export function DevWarningBanner() {
  const { t } = useTranslation()
  const { top } = useInsets()
  return (
    <Row style={[styles.banner, { paddingTop: top + 6 }]}>
      <Mono aria-hidden weight="bold" size={12} color={cc.amber}>
        ⚠
      </Mono>
      <MicroLabel color={cc.amber}>{t('bots.devBanner.tag')}</MicroLabel>
      <Prose size={12} color={cc.dim} numberOfLines={1} fits style={styles.words}>
        {t('bots.devBannerShort')}
      </Prose>
    </Row>
  )
}

/**
 * '/bots' is also the beginning of '/bots/create' and the other bot addresses, so the hub asks for
 * an exact match. A template's address doesn't begin with '/bots/marketplace', so that place has
 * to name it under covers.
 */
export function BotsFooter() {
  const { t } = useTranslation()
  return (
    <SectionFooter
      places={[
        { label: t('bots.footer.hub', 'Bots'), Icon: IconMarkets, href: '/bots', exact: true },
        { label: t('bots.footer.create', 'Create'), Icon: IconTrade, href: '/bots/create' },
        {
          label: t('bots.footer.market', 'Marketplace'),
          Icon: IconCopy,
          href: '/bots/marketplace',
          covers: ['/bots/template'],
        },
        { label: t('bots.footer.backtest', 'Backtest'), Icon: IconCandles, href: '/bots/backtest' },
        { label: t('bots.footer.home', 'Home'), Icon: IconHome, href: '/' },
      ]}
    />
  )
}

const styles = StyleSheet.create({
  canvas: { flex: 1, backgroundColor: cc.bg },
  content: { flexGrow: 1, gap: ccSpace.lg, padding: ccSpace.lg },
  banner: {
    gap: ccSpace.sm,
    paddingBottom: 6,
    paddingHorizontal: ccSpace.md,
    borderLeftWidth: 3,
    borderLeftColor: cc.amber,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: tint(cc.amber, 0x55),
    backgroundColor: cc.amberDim,
  },
  words: { flex: 1 },
})
