/*
 * Shows the four steps of a token sale, from a fixed list of text keys, inside a card that folds
 * out.
 */
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { FoldOut } from '#/core/ui/FoldOut'
import { Card } from '#/core/ui/layout'
import { Steps } from '#/core/ui/Steps'

/**
 * Pairs of title and description, in the order they are shown. They are kept as keys and
 * translated while rendering, since `t` comes from a hook.
 */
const steps = [
  ['launchpad.step1TitleM', 'launchpad.step1DescM'],
  ['earn.launchpadDetail.subscribe', 'launchpad.step2DescM'],
  ['launchpad.step3TitleM', 'launchpad.step3DescM'],
  ['earn.launchpad.distributionDate', 'launchpad.step4DescM'],
] as const

export function HowItWorks() {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <FoldOut title={t('earn.launchpad.howItWorks')}>
        <View style={styles.steps}>
          <Steps steps={steps.map(([title, text]) => ({ title: t(title), text: t(text) }))} />
        </View>
      </FoldOut>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { paddingVertical: spacing.xs },
  steps: { paddingVertical: spacing.sm },
})
