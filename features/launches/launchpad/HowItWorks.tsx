import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Disc, Row } from '#/core/ui/layout'
import { Body, Label, Num, Title } from '#/core/ui/text'

const steps = [
  ['launchpad.step1TitleM', 'launchpad.step1DescM'],
  ['earn.launchpadDetail.subscribe', 'launchpad.step2DescM'],
  ['launchpad.step3TitleM', 'launchpad.step3DescM'],
  ['earn.launchpad.distributionDate', 'launchpad.step4DescM'],
] as const

export function HowItWorks() {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  return (
    <Card style={styles.card}>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={() => setOpen(!isOpen)}
        style={fades(styles.head)}
      >
        <Title style={styles.title}>{t('earn.launchpad.howItWorks')}</Title>
        <Label>{isOpen ? '▲' : '▾'}</Label>
      </Pressable>
      {isOpen &&
        steps.map(([title, text], index) => (
          <Row key={title} style={styles.step}>
            <Disc size={24}>
              <Num size={12} tone="up">
                {index + 1}
              </Num>
            </Disc>
            <View style={styles.words}>
              <Body style={styles.stepTitle}>{t(title)}</Body>
              <Label style={styles.text}>{t(text)}</Label>
            </View>
          </Row>
        ))}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, paddingVertical: spacing.sm },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  title: { fontSize: 15 },
  step: { alignItems: 'flex-start', gap: spacing.md, paddingBottom: spacing.sm },
  words: { flex: 1, gap: 2 },
  stepTitle: { fontFamily: type.sansBold },
  text: { lineHeight: 17 },
})
