/*
 * Draws the fixed advice under the list of keys: tips, a request to copy and links to the
 * documentation. Tips and links come from lists of names that are turned into text keys, so a new
 * entry needs texts but no markup. All links open the same address. `CardHeader` and `DocsLink`
 * also serve the other cards of the keys screen.
 */
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { API_BASE } from '#/core/api/config'
import { IconChevronRight } from '#/core/icons/icons'
import { openLink } from '#/core/platform/links'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Text, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'

/**
 * Nobody waits for the result, so a link that fails to open is dropped here instead of ending as
 * an unhandled rejection.
 */
const openDocs = () => void openLink(`${API_BASE}/api`).catch(() => {})

export function DocsLink() {
  const { t } = useTranslation()
  return <TextLink title={t('account.apiKeys.apiDocs')} onPress={openDocs} />
}

/** The title of a card, with a link that takes a line of its own where long words leave no room. */
export const CardHeader = ({ title, children }: { title: string; children: ReactNode }) => (
  <Row between style={styles.header}>
    <Title style={styles.title}>{title}</Title>
    {children}
  </Row>
)

/**
 * Each name needs two texts: 'rotate' reads `tips.rotateTitle` and `tips.rotateDesc`.
 */
const tips = ['restrictIp', 'minimalPerms', 'neverShare', 'rotate', 'monitor', 'envVars'] as const
/**
 * Here the bare name is the title: 'restApi' reads `cards.restApi` and `cards.restApiDesc`.
 */
const pages = ['restApi', 'websocketApi', 'authentication'] as const

/** How to keep keys safe, and where to read on. */
export function KeyGuide() {
  const { t } = useTranslation()
  const comment = t('account.apiKeys.quickStartComment')
  // The translated comment may come with or without its "#", and the shell needs one. The doubled
  // backslash prints as one, which continues the command on the next line, and `$TOKEN` is printed
  // as it stands for the reader to fill in.
  const example = [
    comment.startsWith('#') ? comment : `# ${comment}`,
    'curl -H "Authorization: $TOKEN" \\',
    `  "${API_BASE}/uc/asset/spot-wallets"`,
  ]
  // The example is a single text, so that one selection can span its lines, and it scrolls
  // sideways because a wrapped command is hard to read. The ticks are hidden from screen readers,
  // as they add nothing to the tips.
  return (
    <>
      <Card style={styles.card}>
        <Title>{t('account.apiKeys.securityTitle')}</Title>
        {tips.map((tip) => (
          <Row key={tip} style={styles.tip}>
            <Text aria-hidden style={styles.tick}>
              ✓
            </Text>
            <View style={styles.words}>
              <Body style={styles.name}>{t(`account.apiKeys.tips.${tip}Title`)}</Body>
              <Label style={styles.text}>{t(`account.apiKeys.tips.${tip}Desc`)}</Label>
            </View>
          </Row>
        ))}
      </Card>
      <Card style={styles.card}>
        <CardHeader title={t('account.apiKeys.quickStart')}>
          <DocsLink />
        </CardHeader>
        <ScrollView horizontal tabIndex={0} style={styles.example} contentContainerStyle={styles.inside}>
          <Text selectable style={styles.code}>
            {example.join('\n')}
          </Text>
        </ScrollView>
      </Card>
      {pages.map((page) => (
        <PressableRow key={page} role="link" onPress={openDocs}>
          <Card style={styles.page}>
            <View style={styles.words}>
              <Body style={styles.name}>{t(`account.apiKeys.cards.${page}`)}</Body>
              <Label>{t(`account.apiKeys.cards.${page}Desc`)}</Label>
            </View>
            <IconChevronRight />
          </Card>
        </PressableRow>
      ))}
    </>
  )
}

/**
 * `words` takes the room that is left and may shrink below its content, so long texts wrap instead
 * of pushing the arrow out of the card.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  header: { flexWrap: 'wrap', columnGap: spacing.md },
  title: { flexShrink: 1 },
  tip: { alignItems: 'flex-start', gap: spacing.md },
  tick: { color: colors.green, fontSize: 14, lineHeight: 20 },
  words: { flex: 1, minWidth: 0, gap: 4 },
  name: { fontFamily: type.sansBold },
  text: { lineHeight: 17, letterSpacing: 0 },
  example: { borderRadius: radius.md, backgroundColor: colors.surface },
  inside: { padding: spacing.md },
  code: { color: colors.textSecondary, fontFamily: 'monospace', fontSize: 12, lineHeight: 19 },
  page: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
})
