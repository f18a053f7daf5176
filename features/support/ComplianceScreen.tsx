/*
 * A static screen of translated texts: a subheading, the sections from the table below, and a card
 * for concerns. It keeps no state and loads nothing itself. The card's button starts
 * writeToSupport and doesn't wait for it.
 */
import { Stack } from 'expo-router'
import { ScrollView, StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { Body, Title } from '#/core/ui/text'
import { writeToSupport } from './writeToSupport'

/**
 * Pairs of text keys, title first, in the order shown. The title also serves as the React key, so
 * it must be unique. `as const` keeps the keys literal for `t`.
 */
const sections = [
  ['content.compliance.kycTitle', 'compliance.kycBody'],
  ['compliance.amlTitle', 'compliance.amlBody'],
  ['compliance.custodyTitle', 'compliance.custodyBody'],
  ['compliance.reportingTitle', 'compliance.reportingBody'],
] as const

export function ComplianceScreen() {
  const { t } = useTranslation()
  // Only the bottom edge is asked for here; the top has the stack's header, whose title is set
  // just below.
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('home.default.pageFooter.links.compliance') }} />
      <ScrollView contentContainerStyle={styles.content}>
        <Body style={styles.text}>{t('compliance.subheading')}</Body>
        {sections.map(([title, body]) => (
          <View key={title} style={styles.section}>
            <Title>{t(title)}</Title>
            <Body style={styles.text}>{t(body)}</Body>
          </View>
        ))}
        <Card style={styles.section}>
          <Title>{t('content.compliance.concernTitle')}</Title>
          <Body style={styles.text}>{t('compliance.concernBody')}</Body>
          <Button
            size="sm"
            variant="outline"
            title={t('compliance.contactButton')}
            onPress={() => void writeToSupport()}
          />
        </Card>
      </ScrollView>
    </Screen>
  )
}

/**
 * `gap` does the spacing between blocks, so a new section needs no margins of its own.
 */
const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.xl },
  section: { gap: spacing.sm },
  text: { color: colors.textSecondary, lineHeight: 21 },
})
