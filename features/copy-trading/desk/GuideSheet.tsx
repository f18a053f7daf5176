/*
 * Shows the copy-trading guide in a bottom sheet: four steps, a risk note and a button. It keeps
 * no state, so the parent decides when it is visible, and the sheet's own close and the button
 * both end in the same onClose.
 */
import { StyleSheet, View } from 'react-native'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { GoldNote } from '#/core/ui/states'
import { Steps } from '#/core/ui/Steps'

export function GuideSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  // With `as const` each step has the type 1, 2, 3 or 4, so the keys are exact, such as
  // 'copyTrading.guide.s1Title'. A fifth step needs both a Title and a Body text.
  return (
    <BottomSheet firm="cross" visible={visible} title={t('copyTrading.guide.title')} onClose={onClose}>
      <View style={styles.steps}>
        <Steps
          steps={([1, 2, 3, 4] as const).map((step) => ({
            title: t(`copyTrading.guide.s${step}Title`),
            text: t(`copyTrading.guide.s${step}Body`),
          }))}
        />
        <GoldNote text={t('copyTrading.guide.risk')} />
        <Button title={t('common.gotIt')} onPress={onClose} />
      </View>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({ steps: { gap: spacing.lg } })
