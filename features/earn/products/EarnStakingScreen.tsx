/*
 * Builds the staking page: the shared product list narrowed by `isStaking`, with a hero and links
 * to two other ways of earning on top. All of this goes in as the list's `header`, so it scrolls
 * with the cards and takes no fixed room above them. The links only navigate; loading, filtering
 * and staking are left to the list.
 */
import { router } from 'expo-router'
import type { ComponentType } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconBolt, IconChevronRight, IconStar, type IconProps } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Disc, Divider } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label } from '#/core/ui/text'
import { EarnHero, EarnPage, EarnSectionLabel } from '#/features/earn/EarnPage'
import { isStaking } from '#/features/earn/earnRecords'
import { EarnProductList } from './EarnProductList'

/**
 * The header's last label comes right before the filter controls, since the list draws them after
 * the header it is given.
 */
export function EarnStakingScreen() {
  const { t } = useTranslation()
  return (
    <EarnPage title={t('nav.header.menu.earn')}>
      <EarnProductList
        filter={isStaking}
        persistKey="staking"
        emptyText={t('earn.noStakingProducts')}
        header={
          <>
            <EarnHero title={t('nav.header.items.staking')} subtitle={t('earn.stakingHeroSubtitle2')} />
            <EarnSectionLabel>{t('earn.moreWays')}</EarnSectionLabel>
            <Card style={styles.ways}>
              <Way
                Icon={IconStar}
                title={t('launchpool.title')}
                subtitle={t('launchpool.subtitle')}
                onPress={() => router.push('/launchpool')}
              />
              <Divider />
              <Way
                Icon={IconBolt}
                title={t('dual.title')}
                subtitle={t('earn.dualTeaser')}
                onPress={() => router.push('/dual')}
              />
            </Card>
            <EarnSectionLabel>{t('earn.stakingProducts')}</EarnSectionLabel>
          </>
        }
      />
    </EarnPage>
  )
}

interface WayProps {
  Icon: ComponentType<IconProps>
  title: string
  subtitle: string
  onPress: () => void
}

/**
 * The words take the free width, which pushes the chevron to the far edge and makes a long
 * subtitle wrap.
 */
function Way({ Icon, title, subtitle, onPress }: WayProps) {
  return (
    <PressableRow role="link" onPress={onPress} style={styles.way}>
      <Disc size={36} style={styles.icon}>
        <Icon size={18} color={colors.green} />
      </Disc>
      <View style={styles.words}>
        <Body style={styles.title}>{title}</Body>
        <Label>{subtitle}</Label>
      </View>
      <IconChevronRight />
    </PressableRow>
  )
}

/**
 * The vertical padding sits on each way and not on the card, so it belongs to the area that can be
 * pressed.
 */
const styles = StyleSheet.create({
  ways: { paddingVertical: 0 },
  way: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, paddingVertical: spacing.md },
  icon: { borderRadius: radius.md },
  words: { flex: 1, gap: 2 },
  title: { fontFamily: type.sansBold },
})
