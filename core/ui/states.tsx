/*
 * Shows what stands in for content or reports on it: loading, nothing there, a failure, a success
 * or a hint. The error and success boxes draw nothing without a text, so callers can pass their
 * message on unconditionally. `LoadFailed` and `Outcome` are built from these boxes. Only
 * `LoadFailed` has state of its own, to keep its message steady during a retry.
 */
import { useState, type ReactNode } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { IconCheckCircle } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Announced } from './Announced'
import { Button } from './Button'
import { Text } from './text'

/**
 * `pad` is added above and below the spinner, so the default takes 80 units of height besides the
 * spinner itself. The label gives screen readers words where the screen shows none.
 */
export function Loading({ pad = 40 }: { pad?: number }) {
  const { t } = useTranslation()
  return (
    <View style={[styles.loading, { paddingVertical: pad }]}>
      <ActivityIndicator accessibilityLabel={t('common.loading')} color={colors.green} />
    </View>
  )
}

interface EmptyProps {
  text: string
  title?: string
  icon?: ReactNode
  /**
   * The button appears only when this and `onAction` are both given; one alone draws nothing.
   */
  actionLabel?: string
  onAction?: () => void
}

/**
 * Without an `icon` a grey dot takes its place. An empty `title` is left out like a missing one,
 * so it leaves no gap.
 */
export function Empty({ text, title, icon, actionLabel, onAction }: EmptyProps) {
  return (
    <View style={styles.empty}>
      {icon ?? <View style={styles.emptyDot} />}
      {title ? <Text style={styles.emptyTitle}>{title}</Text> : null}
      <Text style={styles.emptyText}>{text}</Text>
      {actionLabel && onAction ? (
        <Button
          variant="outline"
          size="sm"
          title={actionLabel}
          onPress={onAction}
          style={styles.emptyAction}
        />
      ) : null}
    </View>
  )
}

/** Without a text there is no box. A frame is for what must not be overlooked. */
export function ErrorBox({ text, framed = false }: { text: string | undefined; framed?: boolean }) {
  // An empty string counts as no text, just like undefined.
  if (!text) return null
  return (
    <Announced role="alert" style={[styles.box, styles.error, framed && styles.errorFrame]}>
      <Text style={[styles.boxText, { color: colors.red }]}>{text}</Text>
    </Announced>
  )
}

interface LoadFailedProps {
  text?: string | undefined
  /**
   * Set by the caller while `onRetry` is at work: it turns the button to loading and holds the
   * message as it was.
   */
  retrying?: boolean
  onRetry: () => void
  /** On a screen that has nothing else, and so no margin of its own. */
  alone?: boolean | undefined
}

/** Shown in a card or section whose data could not be loaded. */
export function LoadFailed({ text, retrying = false, onRetry, alone = false }: LoadFailedProps) {
  const { t } = useTranslation()
  // A read that is tried again no longer knows why it failed.
  const [said, setSaid] = useState(text)
  // Setting state while rendering makes React render again at once, before anything is shown; the
  // comparison ends this after one round. Say the text was "Timeout" and becomes undefined during
  // a retry: "Timeout" stays. If the retry ends with "Offline", that replaces it; if it ends
  // without a text, the general message appears.
  if (!retrying && said !== text) setSaid(text)
  return (
    <View style={[styles.failed, alone && styles.alone]}>
      <ErrorBox text={said ?? t('common.loadError')} />
      <Button variant="outline" size="sm" title={t('common.retry')} loading={retrying} onPress={onRetry} />
    </View>
  )
}

/** Without a text there is no box. */
export function SuccessBox({ text }: { text: string | undefined }) {
  // `Outcome` relies on this: before any press, with `problem` and `success` both empty, it ends
  // up here and shows nothing.
  if (!text) return null
  return (
    <Announced role="status" style={[styles.box, styles.successBox]}>
      <IconCheckCircle size={15} color={colors.green} />
      <Text style={[styles.boxText, styles.successText]}>{text}</Text>
    </Announced>
  )
}

/** What came of a press, as `useAction` tells it: what went wrong or, when nothing did, the good news. */
export const Outcome = ({ of: { problem, success } }: { of: { problem: string; success: string } }) =>
  problem === '' ? <SuccessBox text={success} /> : <ErrorBox text={problem} />

/** A hint, not an error. */
export function GoldNote({ text, title, framed }: { text: string; title?: string; framed?: boolean }) {
  // A plain `View`, not `Announced` like the error and success boxes, and without a role.
  return (
    <View style={[styles.box, styles.gold, framed && styles.framed]}>
      {title !== undefined && <Text style={styles.goldTitle}>{title}</Text>}
      <Text style={styles.goldText}>{text}</Text>
    </View>
  )
}

/**
 * `box` is the common base of the error, success and gold boxes; each adds its ground after it in
 * the style array, where later entries win. `successText` takes the width left beside the icon, so
 * that a long message wraps there.
 */
const styles = StyleSheet.create({
  loading: { alignItems: 'center', justifyContent: 'center' },
  empty: { alignItems: 'center', gap: 8, paddingVertical: 48, paddingHorizontal: spacing.lg },
  emptyDot: { width: 28, height: 28, borderRadius: radius.full, backgroundColor: colors.muted },
  emptyTitle: { color: colors.text, fontSize: 15, fontWeight: '700', textAlign: 'center' },
  emptyText: { maxWidth: 280, color: colors.textMuted, fontSize: 13, textAlign: 'center' },
  emptyAction: { marginTop: 8, alignSelf: 'center' },
  failed: { gap: spacing.sm, paddingVertical: spacing.sm },
  alone: { margin: spacing.lg },
  box: { padding: spacing.md, borderRadius: radius.md },
  boxText: { fontSize: 13 },
  error: { backgroundColor: colors.redMuted },
  errorFrame: { borderWidth: 1, borderColor: colors.red },
  successBox: { flexDirection: 'row', alignItems: 'center', gap: 8, backgroundColor: colors.greenMuted },
  successText: { flex: 1, color: colors.green },
  gold: { gap: 4, backgroundColor: colors.goldMuted },
  framed: { borderWidth: 1, borderColor: colors.gold },
  goldTitle: { color: colors.text, fontSize: 13, fontWeight: '700' },
  goldText: { color: colors.text, fontSize: 13, lineHeight: 19 },
})
