/*
 * Shows the explanation of one futures figure in a bottom sheet. The topic id is looked up in the
 * topics table, and the entry found there fills the title, the badge line and the body. Formula
 * and tips each get a box, but only for topics that have them. No state is kept here: the parent
 * holds both the topic and the visibility, and onClose goes to the sheet as well as to the "Got
 * It" button.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { circle, icon } from '#/core/icons/icons'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { colors, isDark, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import { topics, type TopicId } from './topics'

interface MetricExplainerModalProps {
  visible: boolean
  onClose: () => void
  /**
   * While this is undefined the sheet stays closed, even if visible is true.
   */
  topic: TopicId | undefined
}

export function MetricExplainerModal({ visible, onClose, topic }: MetricExplainerModalProps) {
  // Undefined without a topic, and everything below checks for it, so no empty sheet can open.
  const found = topic && topics[topic]
  return (
    <BottomSheet
      visible={visible && found !== undefined}
      onClose={onClose}
      title={found?.title}
      kicker={
        found && (
          <Row style={styles.kicker}>
            <View style={styles.badge}>
              <Label style={styles.badgeText}>{found.badge}</Label>
            </View>
            <Label style={styles.subtitle}>{found.subtitle}</Label>
          </Row>
        )
      }
    >
      {found && (
        <View style={styles.content}>
          <Body style={styles.prose}>{found.description}</Body>
          {found.formula !== undefined && (
            <Box icon={<IconLines size={16} color={colors.brand} />} title="Calculation Method">
              <Body style={styles.formula}>{found.formula}</Body>
            </Box>
          )}
          {found.tips !== undefined && (
            <Box golden icon={<IconNotice size={16} color={colors.gold} />} title="Pro Tip & Risk Guidance">
              <Body style={styles.prose}>{found.tips}</Body>
            </Box>
          )}
          <Button title="Got It" onPress={onClose} />
        </View>
      )}
    </BottomSheet>
  )
}

const IconLines = icon({ lines: 'M4 6.5h16M4 12h16M4 17.5h10', lineWidth: 2 })
/**
 * The circle comes first in the path and the two strokes are appended, so one line width applies
 * to all.
 */
const IconNotice = icon({ lines: `${circle(12, 12, 9)}M12 7.5V13M12 16.3h.01`, lineWidth: 2 })

interface BoxProps {
  /**
   * Arrives sized and coloured by the caller: golden changes only the border, fill and title of
   * the box.
   */
  icon: ReactNode
  title: string
  golden?: boolean
  children: ReactNode
}

/**
 * The icon prop is renamed to sign because icon is already the imported function that builds the
 * icons above.
 */
function Box({ icon: sign, title, golden = false, children }: BoxProps) {
  return (
    <View style={[styles.box, golden && styles.golden]}>
      <Row style={styles.kicker}>
        {sign}
        <Label style={[styles.boxTitle, golden && styles.goldenTitle]}>{title}</Label>
      </Row>
      {children}
    </View>
  )
}

/**
 * Red, green and blue without alpha, so that one tone serves twice: in the dark theme the border
 * becomes rgba(240, 185, 11, 0.25) and the fill rgba(240, 185, 11, 0.08). It is worked out once,
 * when the module loads.
 */
const gold = isDark ? '240, 185, 11' : '168, 121, 0'
const styles = StyleSheet.create({
  kicker: { gap: spacing.sm },
  badge: {
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: radius.sm,
    backgroundColor: colors.brandMuted,
  },
  badgeText: { color: colors.brand, fontFamily: type.sansBold, fontSize: 11 },
  subtitle: { flexShrink: 1 },
  content: { gap: spacing.md, paddingTop: spacing.xs },
  prose: { color: colors.textSecondary, lineHeight: 21 },
  box: { gap: spacing.sm, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.surface },
  boxTitle: { color: colors.brand, fontFamily: type.sansBold },
  formula: { fontFamily: type.displayMedium, lineHeight: 21 },
  golden: {
    borderWidth: 1,
    borderColor: `rgba(${gold}, 0.25)`,
    backgroundColor: `rgba(${gold}, 0.08)`,
  },
  goldenTitle: { color: colors.gold },
})
