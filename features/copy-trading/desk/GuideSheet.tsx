import { StyleSheet, Text, View } from 'react-native'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Disc, Row } from '#/core/ui/layout'
import { GoldNote } from '#/core/ui/states'
import { Body } from '#/core/ui/text'

export function GuideSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  return (
    <BottomSheet firm="cross" visible={visible} title={t('copyTrading.guide.title')} onClose={onClose}>
      <View style={styles.steps}>
        {[1, 2, 3, 4].map((step) => (
          <Row key={step} style={styles.step}>
            <Disc size={26}>
              <Text allowFontScaling={false} style={styles.number}>
                {step}
              </Text>
            </Disc>
            <View style={styles.words}>
              <Body style={styles.title}>{t(`copyTrading.guide.s${step}Title`)}</Body>
              <Body style={styles.text}>{t(`copyTrading.guide.s${step}Body`)}</Body>
            </View>
          </Row>
        ))}
        <GoldNote text={t('copyTrading.guide.risk')} />
        <Button title={t('common.gotIt')} onPress={onClose} />
      </View>
    </BottomSheet>
  )
}

const styles = StyleSheet.create({
  steps: { gap: spacing.lg },
  step: { alignItems: 'flex-start', gap: spacing.md },
  number: { color: colors.brand, fontFamily: type.display, fontSize: 13 },
  words: { flex: 1, gap: 3 },
  title: { fontFamily: type.sansBold },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
})
