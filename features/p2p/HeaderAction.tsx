import { StyleSheet } from 'react-native'
import { spacing } from '#/core/theme/theme'
import { TextLink } from '#/core/ui/TextLink'

/** The one thing to do that stands at the end of a screen's own bar. */
export const HeaderAction = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <TextLink size="md" role="button" title={title} onPress={onPress} style={styles.action} />
)

const styles = StyleSheet.create({ action: { paddingHorizontal: spacing.lg } })
