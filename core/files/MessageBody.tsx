import { I18nManager, Image, Pressable, StyleSheet, View, type StyleProp, type TextStyle } from 'react-native'
import { openLink } from '#/core/platform/links'
import { colors, radius } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Body, Text } from '#/core/ui/text'
import { attachmentName, cutMessage, isPictureAddress, resolveAttachment } from './messageRules'

/**
 * Whether messages can be selected, so that people can copy account numbers. Not where one reads from the right: there
 * invisible signs keep "4401 7782" in order, and would be copied with it.
 */
export const canBeSelected = !I18nManager.isRTL

interface MessageBodyProps {
  content: string
  /** The word for an attachment. */
  attachmentLabel: string
  textStyle?: StyleProp<TextStyle>
  /** What a screen reader says of a text. */
  spoken?: ((text: string) => string) | undefined
}

/** A message whose text may carry attachments. */
export function MessageBody({ content, attachmentLabel, textStyle, spoken }: MessageBodyProps) {
  return (
    <View style={styles.pieces}>
      {cutMessage(content).map((piece, index) =>
        'text' in piece ? (
          <Body
            key={index}
            role={spoken && 'article'}
            selectable={canBeSelected}
            aria-label={spoken?.(piece.text)}
            style={[styles.text, textStyle]}
          >
            {piece.text}
          </Body>
        ) : (
          <Attachment key={index} address={piece.attachment} label={attachmentLabel} />
        ),
      )}
    </View>
  )
}

function Attachment({ address, label }: { address: string; label: string }) {
  const target = resolveAttachment(address)
  if (!target) return <Body style={styles.refused}>[{label}]</Body>
  const name = attachmentName(address) || label
  return (
    <Pressable
      role="link"
      aria-label={name}
      hitSlop={12}
      onPress={() => void openLink(target).catch(() => undefined)}
      style={fades(styles.link)}
    >
      {isPictureAddress(target) ? (
        <Image source={{ uri: target }} resizeMode="contain" style={styles.picture} />
      ) : (
        <Text style={styles.linkText}>📎 {name}</Text>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  pieces: { gap: 6 },
  text: { color: colors.text, lineHeight: 20 },
  refused: { color: colors.textMuted },
  link: { alignSelf: 'flex-start' },
  linkText: { color: colors.green, fontSize: 14 },
  picture: { width: 180, height: 140, borderRadius: radius.md, backgroundColor: colors.bg },
})
