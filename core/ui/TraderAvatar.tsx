import { useState } from 'react'
import { Image, StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'
import { API_BASE } from '#/core/api/config'
import { colors, type } from '#/core/theme/theme'
import { Text } from './text'

const PUBLIC_PATH = /^(?:\/upload\/(?!private\/)|\/avatars\/)[\w./-]+$/

/** The address of a picture that anybody may see. Any other path, or a foreign address, would be no avatar. */
export function traderAvatarUri(avatar: string | null | undefined): string | undefined {
  const path = (avatar ?? '').trim()
  return PUBLIC_PATH.test(path) && !/\.\.|\/\//.test(path) ? API_BASE + path : undefined
}

/** A name may begin with an emoji, which is two characters to JavaScript. */
const initialOf = (nickname: string | undefined) =>
  String.fromCodePoint((nickname || 'T').codePointAt(0)!).toUpperCase()

interface TraderAvatarProps {
  avatar?: string | undefined
  /**
   * A complete URL, used instead of the path in `avatar`. Only for the user's own picture: that of a stranger, loaded from
   * anywhere, would tell its owner who looks.
   */
  address?: string | undefined
  nickname?: string | undefined
  size: number
  /** Border and background. */
  style?: StyleProp<ViewStyle>
  /** The style of the letter that stands in for a picture. */
  textStyle?: StyleProp<TextStyle>
}

/** A trader's picture, or the first letter of the name. */
export function TraderAvatar({ avatar, address, nickname, size, style, textStyle }: TraderAvatarProps) {
  const uri = address ?? traderAvatarUri(avatar)
  const [failed, setFailed] = useState<string>()
  return (
    <View aria-hidden style={[styles.circle, { width: size, height: size, borderRadius: size / 2 }, style]}>
      {uri !== undefined && uri !== failed ? (
        <Image
          key={uri}
          source={{ uri }}
          // Android would hold a photo in its full size: 12 MB for each face.
          resizeMethod="resize"
          resizeMultiplier={2}
          onError={() => setFailed(uri)}
          style={styles.picture}
        />
      ) : (
        <Text fixed style={[styles.letter, { fontSize: size * 0.4 }, textStyle]}>
          {initialOf(nickname)}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: colors.greenMuted,
  },
  picture: { width: '100%', height: '100%' },
  letter: { color: colors.green, fontFamily: type.display },
})
