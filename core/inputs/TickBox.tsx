import { Pressable, StyleSheet, View } from 'react-native'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Label, Text } from '#/core/ui/text'

/** Only the picture: the pressable around it has the role and the label. */
export function TickBox({ ticked }: { ticked: boolean }) {
  return (
    <View aria-hidden style={[styles.box, ticked && styles.ticked]}>
      {ticked && (
        <Text fixed style={styles.tick}>
          ✓
        </Text>
      )}
    </View>
  )
}

interface AgreementProps {
  text: string
  agreed: boolean
  onChange: (agreed: boolean) => void
}

/** What the user has to agree to, with its box. A press on the words ticks it, too. */
export const Agreement = ({ text, agreed, onChange }: AgreementProps) => (
  <Pressable
    role="checkbox"
    aria-checked={agreed}
    onPress={() => onChange(!agreed)}
    style={fades(styles.agreement)}
  >
    <TickBox ticked={agreed} />
    <Label style={styles.words}>{text}</Label>
  </Pressable>
)

const styles = StyleSheet.create({
  box: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: colors.textMuted,
  },
  ticked: { backgroundColor: colors.green, borderColor: colors.green },
  agreement: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 44 },
  words: { flex: 1, lineHeight: 18, letterSpacing: 0 },
  tick: { color: colors.onBrand, fontSize: 13, lineHeight: 17, fontWeight: '700' },
})
