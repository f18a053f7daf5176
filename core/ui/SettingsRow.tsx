import { router, type Href } from 'expo-router'
import { Children, type ComponentType, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { IconChevronRight, type IconProps } from '#/core/icons/icons'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Divider, Row } from './layout'
import { PressableRow } from './PressableRow'
import { Body, Label, Pill, type NumTone } from './text'

type Icon = ComponentType<IconProps>

interface SettingsGroupProps {
  title?: string
  icon?: Icon
  /** At the end of the title's line: a link to the rest. */
  action?: ReactNode
  /** Rows; one that is hidden leaves no gap. */
  children: ReactNode
}

/** Rows that belong together, in one card below their name. */
export function SettingsGroup({ title, icon: Icon, action, children }: SettingsGroupProps) {
  const rows = Children.toArray(children)
  return (
    <View style={styles.group}>
      {title !== undefined && (
        <Row style={styles.heading}>
          {Icon && <Icon size={16} color={colors.textSecondary} />}
          <Label style={styles.title}>{title}</Label>
          {action}
        </Row>
      )}
      <View style={styles.box}>
        {rows.map((row, index) => (
          <View key={index}>
            {index > 0 && <Divider />}
            {row}
          </View>
        ))}
      </View>
    </View>
  )
}

interface SettingsRowProps {
  label: string
  icon?: Icon
  /** A second line, smaller. */
  sub?: string
  /** How things stand, in a pill at the end. */
  status?: string
  tone?: NumTone
  /** For ending something, such as the session or the account: all in red, without an arrow. */
  danger?: boolean
  /** When left out, the row can't be pressed, and has no arrow. */
  onPress?: () => void
}

export function SettingsRow(props: SettingsRowProps) {
  const { label, icon: Icon, sub, status, tone, danger = false, onPress } = props
  const content = (
    <>
      {Icon && <Icon size={20} color={danger ? colors.red : colors.textSecondary} />}
      <View style={styles.words}>
        <Body fits style={[styles.label, danger && styles.danger]}>
          {label}
        </Body>
        {sub ? <Label style={styles.sub}>{sub}</Label> : null}
      </View>
      {status ? <Pill text={status} tone={tone} style={styles.pill} /> : null}
      {onPress && !danger && <IconChevronRight />}
    </>
  )
  if (!onPress) return <View style={styles.row}>{content}</View>
  return (
    <PressableRow role="button" onPress={onPress} style={styles.row} lit={colors.hover}>
      {content}
    </PressableRow>
  )
}

/** Leads to another screen; its status says how things stand there. */
export const MenuRow = ({ href, ...row }: Omit<SettingsRowProps, 'onPress'> & { href: Href }) => (
  <SettingsRow {...row} onPress={() => router.push(href)} />
)

const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  heading: { gap: spacing.sm, paddingHorizontal: spacing.xs },
  title: { flex: 1, textTransform: 'uppercase', letterSpacing: 0.6 },
  box: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.card,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 52,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
  words: { flex: 1, minWidth: 0, gap: 2 },
  label: { fontFamily: type.sansBold, fontSize: 14 },
  danger: { color: colors.red },
  sub: { color: colors.textMuted, letterSpacing: 0 },
  // A long user name gives way to the label.
  pill: { alignSelf: 'center', flexShrink: 1, maxWidth: '40%' },
})
