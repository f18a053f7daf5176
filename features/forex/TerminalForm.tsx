import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Fields } from '#/core/inputs/Form'
import { spacing } from '#/core/theme/theme'
import { Button, type ButtonVariant } from '#/core/ui/Button'
import { Outcome } from '#/core/ui/states'

interface TerminalFormProps {
  of: { busy: boolean; problem: string }
  /** While it sends, this says what is being done: "Updating...". */
  button: string
  variant?: ButtonVariant
  onSubmit: () => void
  children: ReactNode
}

/** The form of the terminal's sheets: like `Form`, but its button keeps its words instead of showing a spinner. */
export const TerminalForm = ({ of, button, variant, onSubmit, children }: TerminalFormProps) => (
  <View style={styles.form}>
    <Fields busy={of.busy}>{children}</Fields>
    <Outcome of={{ problem: of.problem, success: '' }} />
    <Button inWords title={button} variant={variant} loading={of.busy} onPress={onSubmit} />
  </View>
)

const styles = StyleSheet.create({ form: { gap: spacing.lg } })
