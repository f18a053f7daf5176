import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native'
import { colors } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'
import type { TopicId } from '#/features/futures/explain/topics'
import { showInTab } from '#/features/futures/tabState'

interface MetricLabelProps {
  text: string
  /** What a tap explains; a plain caption without it. */
  topic?: TopicId | undefined
  align?: ViewStyle['alignItems']
}

/** The caption of a figure. Dashes below it say that a tap explains it. */
export function MetricLabel({ text, topic, align = 'flex-start' }: MetricLabelProps) {
  const words = (
    <Text tight fits style={styles.text}>
      {text}
    </Text>
  )
  if (!topic) return <View style={{ alignItems: align }}>{words}</View>
  return (
    <Pressable
      role="button"
      hitSlop={{ top: 6, bottom: 6, left: 4, right: 4 }}
      onPress={() => showInTab({ explainer: topic })}
      style={{ alignItems: align }}
    >
      <View>
        {words}
        <View style={styles.rule} />
      </View>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  text: { color: colors.textSecondary, fontSize: 11 },
  rule: { height: 1, borderBottomWidth: 1, borderStyle: 'dashed', borderColor: colors.textMuted },
})
