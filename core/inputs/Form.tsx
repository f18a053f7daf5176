import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Behind } from '#/core/ui/Behind'
import { Button, type ButtonVariant } from '#/core/ui/Button'
import { Outcome } from '#/core/ui/states'
import { IsSending } from './BareField'

interface FormProps {
  /** The action that the button runs, without the texts that are told elsewhere, such as at the head of the page. */
  of: { busy: boolean; problem?: string; success?: string }
  /** Undefined as long as there is nothing to send. */
  button: string | undefined
  /** The button's name for screen readers, where its title alone says too little. */
  label?: string
  variant?: ButtonVariant
  disabled?: boolean
  /** See `Button`. */
  inWords?: boolean
  onSubmit: () => void
  /** Adds a second button that leads out of the form. It says "Cancel", or what `cancel` says. */
  onCancel?: () => void
  cancel?: string
  /** The fields, one below the other. */
  children: ReactNode
}

/**
 * What people type and choose. Nobody can change it while it is being sent: a correction would be lost, since the old
 * text is what counts.
 */
export const Fields = ({ busy, children }: { busy: boolean; children: ReactNode }) => (
  <Behind covered={busy} style={styles.column}>
    <IsSending value={busy}>{children}</IsSending>
  </Behind>
)

/** Fields, what came of the last press, and the button. Not where the next order is typed while one is sent. */
export function Form({ of: { busy, problem = '', success = '' }, button, onSubmit, ...form }: FormProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.column}>
      <Fields busy={busy}>{form.children}</Fields>
      <Outcome of={{ problem, success }} />
      {button !== undefined && (
        <View style={styles.buttons}>
          {form.onCancel && (
            <Button
              variant="outline"
              title={form.cancel ?? t('common.cancel')}
              // What is on its way can't be called off any more.
              disabled={busy}
              onPress={form.onCancel}
              style={styles.cancel}
            />
          )}
          <Button
            title={button}
            label={form.label}
            variant={form.variant}
            loading={busy}
            inWords={form.inWords}
            disabled={form.disabled}
            onPress={onSubmit}
            style={styles.submit}
          />
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  column: { gap: spacing.lg },
  buttons: { flexDirection: 'row', gap: spacing.md },
  cancel: { flex: 1 },
  submit: { flex: 1.6 },
})
