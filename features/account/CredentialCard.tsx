import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { IconShield } from '#/core/icons/icons'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Label, Title } from '#/core/ui/text'

interface CredentialCardProps {
  title: string
  intro?: string
  /** Shown at the end of the title's line, such as "Enabled". */
  status?: ReactNode
  children?: ReactNode
}

/** A card of the security settings: a title, an explanation and, below them, mostly a form. */
export function CredentialCard({ title, intro, status, children }: CredentialCardProps) {
  return (
    <Card style={styles.card}>
      <Row style={styles.heading}>
        <IconShield size={22} color={colors.green} />
        <Title style={styles.title}>{title}</Title>
        {status}
      </Row>
      {intro !== undefined && <Label style={styles.intro}>{intro}</Label>}
      {children}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  heading: { gap: spacing.sm },
  title: { flex: 1 },
  intro: { marginTop: -spacing.sm, fontSize: 13, lineHeight: 19, letterSpacing: 0 },
})
