import { Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native'
import { colors, type } from '#/core/theme/theme'
import { fades } from './fades'
import { Span, Text } from './text'

interface TextLinkProps {
  title: string
  onPress: () => void
  /** Words before the link that belong to it: "Don't have an account?" */
  lead?: string
  /** A link leads to another page; what acts on this one is a button. */
  role?: 'link' | 'button'
  disabled?: boolean
  /** Disabled, it keeps its colour and is dimmed. */
  dims?: boolean
  /** sm fits into a line of small text; its touch area is larger than its words. */
  size?: 'md' | 'sm'
  /** Removes or closes something: shown in red. */
  danger?: boolean
  gold?: boolean
  /** Its name for screen readers, when the title alone says too little. */
  'aria-label'?: string
  'aria-expanded'?: boolean
  style?: StyleProp<ViewStyle>
}

export function TextLink(props: TextLinkProps) {
  const {
    title,
    onPress,
    lead,
    role = 'link',
    disabled = false,
    dims = false,
    size = 'sm',
    danger,
    gold,
    style,
    ...states
  } = props
  const small = size === 'sm'
  return (
    <Pressable
      {...states}
      role={role}
      disabled={disabled}
      hitSlop={small ? { top: 12, bottom: 14, left: 8, right: 8 } : undefined}
      onPress={onPress}
      style={fades([!small && styles.link, disabled && dims && styles.dimmed, style])}
    >
      <Text style={small ? styles.small : styles.lead}>
        {lead ? `${lead} ` : ''}
        <Span
          style={[
            styles.title,
            danger && styles.danger,
            gold && styles.gold,
            disabled && !dims && styles.disabled,
          ]}
        >
          {title}
        </Span>
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  link: { minHeight: 44, justifyContent: 'center' },
  lead: { color: colors.textSecondary, fontSize: 14 },
  small: { color: colors.textSecondary, fontSize: 13 },
  title: { color: colors.green, fontFamily: type.sansBold },
  danger: { color: colors.red },
  gold: { color: colors.gold },
  disabled: { color: colors.textMuted },
  dimmed: { opacity: 0.4 },
})
