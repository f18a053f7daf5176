import { StyleSheet } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'

interface SectionHeaderProps {
  title: string
  action: string
  onAction: () => void
}

/** The title of a card, with a link to the screen that shows more. */
export function SectionHeader({ title, action, onAction }: SectionHeaderProps) {
  return (
    <Row between style={styles.row}>
      <Title style={styles.title}>{title}</Title>
      <TextLink title={action} onPress={onAction} />
    </Row>
  )
}

const styles = StyleSheet.create({
  row: { gap: spacing.md },
  title: { flex: 1, fontSize: 15 },
})
