/*
 * Lays out fields, an error line and a pair of buttons. It keeps no state of its own: the caller
 * owns busy and problem and updates them as the submission goes on.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Fields } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { CcButton } from './CcButton'
import { ccSpace, type CcTone } from './palette'
import { ErrorLine } from './panels'

interface CcFormProps {
  /**
   * An empty problem means there is none, and then no error line takes up space.
   */
  of: { busy: boolean; problem: string }
  button: string
  tone?: CcTone
  onSubmit: () => void
  onCancel: () => void
  children: ReactNode
}

/** The form of a sheet. */
export function CcForm({ of: { busy, problem }, button, tone, onSubmit, onCancel, children }: CcFormProps) {
  const { t } = useTranslation()
  // While busy, Cancel is disabled and the other button is loading, so neither can be pressed and
  // the form can't be sent twice.
  return (
    <View style={styles.form}>
      <Fields busy={busy}>{children}</Fields>
      {problem !== '' && <ErrorLine text={problem} />}
      <View style={styles.buttons}>
        <CcButton
          variant="outline"
          tone="dim"
          label={t('common.cancel')}
          disabled={busy}
          onPress={onCancel}
          style={styles.button}
        />
        <CcButton tone={tone} label={button} loading={busy} onPress={onSubmit} style={styles.button} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  form: { gap: ccSpace.lg },
  buttons: { flexDirection: 'row', gap: ccSpace.md },
  button: { flex: 1 },
})
