import { StyleSheet } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { TextLink } from '#/core/ui/TextLink'

/** A text button for the end of the navigation bar. */
export const HeaderAction = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <TextLink size="md" role="button" title={title} onPress={onPress} style={styles.action} />
)

const styles = StyleSheet.create({ action: { paddingHorizontal: spacing.lg } })
