/*
 * Draws a shield icon beside a title, a text and an optional detail line. The tone affects nothing
 * but the icon colour, and the wording comes finished from the caller.
 */
import { StyleSheet, View } from 'react-native'
import { IconShield } from '#/core/icons/icons'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Title } from '#/core/ui/text'

interface StatusCardProps {
  tone: 'up' | 'gold' | 'down' | 'muted'
  title: string
  text: string
  detail?: string
}

/**
 * Needs one entry for each tone in StatusCardProps; a tone without one would fail to compile at
 * the lookup.
 */
const inks = { up: colors.green, gold: colors.gold, down: colors.red, muted: colors.textMuted }

/** A notice about becoming a merchant or being one. */
export function StatusCard({ tone, title, text, detail }: StatusCardProps) {
  // Only undefined hides the detail, so callers leave it out when there is nothing to add.
  return (
    <Card>
      <Row style={styles.row}>
        <IconShield size={24} color={inks[tone]} />
        <View style={styles.words}>
          <Title style={styles.title}>{title}</Title>
          <Body style={styles.text}>{text}</Body>
          {detail !== undefined && <Label>{detail}</Label>}
        </View>
      </Row>
    </Card>
  )
}

const styles = StyleSheet.create({
  row: { alignItems: 'flex-start', gap: spacing.md },
  words: { flex: 1, gap: 6 },
  title: { fontSize: 15 },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
})
