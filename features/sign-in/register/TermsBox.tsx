import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { TickBox } from '#/core/inputs/TickBox'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Text } from '#/core/ui/text'

interface TermsBoxProps {
  accepted: boolean
  onChange: (accepted: boolean) => void
}

/** The two documents open from within the sentence; a press anywhere else ticks the box. */
export function TermsBox({ accepted, onChange }: TermsBoxProps) {
  const { t } = useTranslation()
  const agree = t('auth.register.agreePrefix')
  const and = t('auth.register.and')
  const flip = () => onChange(!accepted)
  const [terms, privacy] = [t('auth.register.termsOfService'), t('auth.register.privacyPolicy')]
  return (
    <View style={styles.row}>
      <Pressable aria-hidden tabIndex={-1} onPress={flip} style={StyleSheet.absoluteFill} />
      <Pressable
        role="checkbox"
        aria-checked={accepted}
        aria-label={`${agree} ${terms} ${and} ${privacy}`}
        onPress={flip}
        style={styles.press}
      >
        <TickBox ticked={accepted} />
      </Pressable>
      <View style={styles.sentence}>
        <Words text={agree} />
        <DocumentLink document="terms" title={terms} />
        <Words text={and} />
        <DocumentLink document="privacy" title={privacy} />
      </View>
    </View>
  )
}

function Words({ text }: { text: string }) {
  return (
    <View aria-hidden style={styles.words}>
      <Text style={styles.text}>{text}</Text>
    </View>
  )
}

function DocumentLink({ document, title }: { document: string; title: string }) {
  const open = () => router.push({ pathname: '/cms/[key]', params: { key: document, title } })
  return (
    <Pressable role="link" hitSlop={{ top: 10, bottom: 10 }} onPress={open}>
      <Text style={[styles.text, styles.link]}>{title}</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  press: { alignSelf: 'stretch', justifyContent: 'center', paddingEnd: spacing.md },
  sentence: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: 4,
    pointerEvents: 'box-none',
  },
  words: { pointerEvents: 'none' },
  text: { color: colors.textSecondary, fontSize: 13, lineHeight: 24 },
  link: { color: colors.green, fontWeight: '700', textDecorationLine: 'underline' },
})
