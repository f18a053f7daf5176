import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Divider } from '#/core/ui/layout'
import { Body, Label, Title } from '#/core/ui/text'

const questions = [1, 2, 3, 4, 5, 6, 7, 8]

export function DualFaq() {
  const { t } = useTranslation()
  const [open, setOpen] = useState(0)
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('dual.faqTitle')}</Title>
      {questions.map((number) => (
        <View key={number}>
          <Divider />
          <Pressable
            role="button"
            aria-expanded={open === number}
            onPress={() => setOpen(open === number ? 0 : number)}
            style={fades(styles.question)}
          >
            <Body style={styles.words}>{t(`dual.faqQ${number}`)}</Body>
            <Body style={styles.sign}>{open === number ? '−' : '+'}</Body>
          </Pressable>
          {open === number && <Label style={styles.answer}>{t(`dual.faqA${number}`)}</Label>}
        </View>
      ))}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { paddingBottom: spacing.sm },
  title: { paddingBottom: spacing.md },
  question: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 48,
    paddingVertical: spacing.sm,
  },
  words: { flex: 1, fontFamily: type.sans },
  sign: { color: colors.textSecondary, fontSize: 18 },
  answer: { paddingBottom: spacing.md, fontSize: 13, lineHeight: 20 },
})
