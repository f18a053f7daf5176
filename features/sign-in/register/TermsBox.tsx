/*
 * Draws the consent row: a tick box beside a translated sentence that holds two links. The
 * sentence is split into tagged runs; the `terms` and `privacy` runs become links and the rest
 * single words. Touches work in layers: a pressable fills the row at the back, the words let
 * touches fall through to it, and the links catch their own. The ticked state belongs to the
 * parent.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { TickBox } from '#/core/inputs/TickBox'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row } from '#/core/ui/layout'
import { taggedRuns } from '#/core/ui/renderTagged'
import { Text } from '#/core/ui/text'

interface TermsBoxProps {
  accepted: boolean
  onChange: (accepted: boolean) => void
}

/** The two documents open from within the sentence; a press anywhere else ticks the box. */
export function TermsBox({ accepted, onChange }: TermsBoxProps) {
  const { t } = useTranslation()
  // Only reports the opposite of `accepted`; the tick changes once the parent renders with the new
  // value.
  const flip = () => onChange(!accepted)
  const titles = { terms: t('auth.register.termsOfService'), privacy: t('auth.register.privacyPolicy') }
  const sentence = taggedRuns(t('auth.register.agreeTo', titles))
  return (
    <Row style={styles.row}>
      <Pressable aria-hidden tabIndex={-1} onPress={flip} style={StyleSheet.absoluteFill} />
      <Pressable
        role="checkbox"
        aria-checked={accepted}
        aria-label={sentence.map(({ text }) => text).join('')}
        onPress={flip}
        style={styles.press}
      >
        <TickBox ticked={accepted} />
      </Pressable>
      <View style={styles.sentence}>
        {sentence.map(({ tag, text }) =>
          tag === 'terms' || tag === 'privacy' ? (
            <DocumentLink key={tag} document={tag} title={text} />
          ) : (
            text.split(' ').map((word, index) => word !== '' && <Word key={index} text={word} />)
          ),
        )}
      </View>
    </Row>
  )
}

/** Each word is a view of its own, so that lines can break between any two. */
function Word({ text }: { text: string }) {
  return (
    <View aria-hidden style={styles.words}>
      <Text style={styles.text}>{text}</Text>
    </View>
  )
}

/**
 * The tag doubles as the key of the page to open, and the link's text travels along as its `title`
 * parameter.
 */
function DocumentLink({ document, title }: { document: string; title: string }) {
  const open = () => router.push({ pathname: '/cms/[key]', params: { key: document, title } })
  return (
    <Pressable role="link" onPress={open}>
      <Text style={[styles.text, styles.link]}>{title}</Text>
    </Pressable>
  )
}

/**
 * `box-none` lets the links inside the sentence be pressed while its gaps pass touches on; `none`
 * does the same for the words. Without them, the sentence would cover the pressable behind it.
 */
const styles = StyleSheet.create({
  row: { minHeight: 44 },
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
