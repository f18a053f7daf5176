/*
 * Catches what its children throw while rendering and shows a page with two ways on. After a
 * throw, React first calls `getDerivedStateFromError`, which switches `render` to the apology, and
 * then `componentDidCatch`, which reports the error. Trying again clears the flag and mounts the
 * children afresh, with new state; if they throw again, the same path repeats.
 */
import { Component, type ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { reportCrash } from '#/core/platform/crashReporter'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Announced } from './Announced'
import { Button } from './Button'
import { Body, Title } from './text'

interface ErrorBoundaryProps {
  /** The button for when trying again doesn't help. */
  leaveLabel: string
  /**
   * Doesn't clear `failed`: the apology stays until the owner takes this boundary away or the user
   * tries again.
   */
  onLeave: () => void
  children: ReactNode
}

/** Shows an apology in place of children that fail to render, so that the rest of the app goes on. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { failed: boolean }> {
  override state = { failed: false }
  /**
   * React calls this while rendering, so it must stay free of side effects. Reporting waits for
   * `componentDidCatch`.
   */
  static getDerivedStateFromError = () => ({ failed: true })

  /**
   * `unknown`, since JavaScript can throw any value. Errors from event handlers and from promises
   * don't arrive here.
   */
  override componentDidCatch(error: unknown): void {
    reportCrash(error)
  }

  override render(): ReactNode {
    const { leaveLabel, onLeave, children } = this.props
    if (!this.state.failed) return children
    return (
      <Apology leaveLabel={leaveLabel} onLeave={onLeave} onRetry={() => this.setState({ failed: false })} />
    )
  }
}

interface ApologyProps extends Omit<ErrorBoundaryProps, 'children'> {
  onRetry: () => void
}

/**
 * A function of its own because `useTranslation` is a hook, which a class can't call, and React
 * offers error boundaries as classes.
 */
function Apology({ leaveLabel, onLeave, onRetry }: ApologyProps) {
  const { t } = useTranslation()
  return (
    <Announced role="alert" style={styles.page}>
      <Title style={styles.centred}>{t('common.errorPage.title')}</Title>
      <Body style={[styles.centred, styles.words]}>{t('common.errorPage.description')}</Body>
      <Button title={t('common.errorPage.tryAgain')} onPress={onRetry} style={styles.button} />
      <Button variant="outline" title={leaveLabel} onPress={onLeave} style={styles.button} />
    </Announced>
  )
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
    padding: spacing.xl,
    backgroundColor: colors.bg,
  },
  centred: { textAlign: 'center' },
  words: { maxWidth: 320, marginBottom: spacing.md, color: colors.textSecondary },
  button: { width: '100%', maxWidth: 320 },
})
