/*
 * Lists the questions about dual products as rows that fold out, with at most one answer open at a
 * time.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { FoldOut } from '#/core/ui/FoldOut'
import { Card, Divider } from '#/core/ui/layout'
import { Label, Title } from '#/core/ui/text'

/**
 * These numbers form the text keys, so each one needs both a faqQ and a faqA text.
 */
const questions = [1, 2, 3, 4, 5, 6, 7, 8] as const

export function DualFaq() {
  const { t } = useTranslation()
  // The number of the open question, or 0 for none, which is free because the questions start at
  // 1. Pressing 3 while 2 is open switches to 3, and pressing 3 again returns to 0.
  const [open, setOpen] = useState(0)
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>{t('dual.faqTitle')}</Title>
      {questions.map((number) => (
        <View key={number}>
          <Divider />
          <FoldOut
            title={t(`dual.faqQ${number}`)}
            open={open === number}
            onToggle={() => setOpen(open === number ? 0 : number)}
          >
            <Label style={styles.answer}>{t(`dual.faqA${number}`)}</Label>
          </FoldOut>
        </View>
      ))}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { paddingBottom: spacing.sm },
  title: { paddingBottom: spacing.md },
  answer: { paddingBottom: spacing.md, fontSize: 13, lineHeight: 20 },
})
