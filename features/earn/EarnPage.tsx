/*
 * Supplies the common frame of the Earn screens and the small pieces they share: a hero, a section
 * label, the plan tabs and list spacing. A screen hands its title and content to EarnPage, which
 * puts them behind the sign-in gate and above a footer that links the Earn screens. The pieces
 * keep no state of their own, so a screen that uses the tabs has to hold the chosen plan itself.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconConvert, IconEarn, IconHome, IconTrade, IconWallet } from '#/core/icons/icons'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Disc, Row } from '#/core/ui/layout'
import { SectionFooter, SectionPage } from '#/core/ui/SectionFooter'
import { Label, Text, Title } from '#/core/ui/text'
import { MINING, STAKING, type PlanType } from './earnRecords'

/** The frame of the four Earn screens that the footer leads to. */
export function EarnPage({ title, children }: { title: string; children: ReactNode }) {
  // The title is given to the gate as well as to the page, so the screen can carry the same name
  // whichever of the two is drawn.
  const { t } = useTranslation()
  return (
    <SignedOutGate
      variant="rewards"
      headerTitle={title}
      title={t('earn.loginTitle')}
      message={t('earn.loginSubtitle')}
    >
      <SectionPage title={title} footer={<EarnFooter />}>
        {children}
      </SectionPage>
    </SignedOutGate>
  )
}

/**
 * Only the first place is marked exact: its path '/earn' is also the beginning of the three paths
 * after it. Each Earn label passes an English text along with its key.
 */
function EarnFooter() {
  const { t } = useTranslation()
  return (
    <SectionFooter
      places={[
        { label: t('earn.footer.staking', 'Staking'), href: '/earn', Icon: IconEarn, exact: true },
        { label: t('earn.footer.mining', 'Mining'), href: '/earn/mining', Icon: IconConvert },
        { label: t('earn.footer.investments', 'My Earn'), href: '/earn/investments', Icon: IconWallet },
        { label: t('earn.footer.history', 'History'), href: '/earn/history', Icon: IconTrade },
        { label: t('earn.footer.home', 'Home'), href: '/', Icon: IconHome },
      ]}
    />
  )
}

/**
 * The words take all the width beside the icon, so a long subtitle wraps there and doesn't push
 * the icon aside.
 */
export function EarnHero({ title, subtitle }: { title: string; subtitle: string }) {
  return (
    <Row style={styles.hero}>
      <Disc size={48} color={colors.goldMuted} style={styles.tile}>
        <IconEarn size={26} color={colors.gold} />
      </Disc>
      <View style={styles.heroWords}>
        <Title style={styles.heroTitle}>{title}</Title>
        <Label style={styles.heroSubtitle}>{subtitle}</Label>
      </View>
    </Row>
  )
}

/**
 * Accepts only a string, which keeps the heading plain text that the style can turn into capitals.
 */
export function EarnSectionLabel({ children }: { children: string }) {
  return (
    <Text role="heading" style={styles.section}>
      {children}
    </Text>
  )
}

interface EarnPlanTabsProps {
  value: PlanType
  onChange: (plan: PlanType) => void
}

/**
 * Controlled by the caller: a press only reports the plan through onChange, and the marked tab
 * moves once value comes back changed. The type argument limits the options to the known plans.
 */
export function EarnPlanTabs({ value, onChange }: EarnPlanTabsProps) {
  const { t } = useTranslation()
  return (
    <Segmented<PlanType>
      value={value}
      onChange={onChange}
      options={[
        { value: STAKING, label: t('nav.header.items.staking') },
        { value: MINING, label: t('earn.page.planMining') },
      ]}
    />
  )
}

/** For the lists of cards on these pages. */
export const listStyles = StyleSheet.create({
  content: { padding: spacing.lg, paddingBottom: spacing.xl },
  header: { gap: spacing.md, paddingBottom: spacing.md },
  card: { paddingBottom: spacing.md },
})

const styles = StyleSheet.create({
  hero: { gap: spacing.md },
  tile: { borderRadius: radius.lg },
  heroWords: { flex: 1, gap: 2 },
  heroTitle: { fontSize: 20 },
  heroSubtitle: { fontSize: 13, lineHeight: 18 },
  section: {
    color: colors.textMuted,
    fontFamily: type.sansBold,
    fontSize: 11,
    letterSpacing: 1,
    textTransform: 'uppercase',
  },
})
