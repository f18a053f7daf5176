/*
 * Shows whether the app lock is on and leads through turning it on or off. `useLockSettings` owns
 * the steps and the PIN handling; this screen maps its state to texts and controls. In the idle
 * step there is one button, which begins enabling or disabling according to the present state. In
 * the other steps a PIN pad takes its place, with a cancel button that is disabled while a PIN is
 * being processed.
 */
import { StyleSheet, View } from 'react-native'
import { IconFingerprint } from '#/core/icons/icons'
import { PinEntry } from '#/core/session/PinPad'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { ErrorBox, SuccessBox } from '#/core/ui/states'
import { Body, Label, Pill } from '#/core/ui/text'
import { AccountPage } from '#/features/account/AccountPage'
import { CredentialCard } from '#/features/account/CredentialCard'
import { useLockSettings } from './useLockSettings'

/**
 * There is no entry for 'idle', since that step shows a button and no prompt. Any further step
 * needs its text here.
 */
const prompts = {
  'set-enter': 'stepEnter',
  'set-confirm': 'stepConfirm',
  'disable-verify': 'stepVerify',
} as const

/** The lock belongs to the phone, so nobody has to be signed in. */
export function AppLockScreen() {
  const { t } = useTranslation()
  // Adds the common prefix, so `text('title')` reads account.appLock.title.
  const text = (name: TextIn<'account.appLock'>) => t(`account.appLock.${name}`)
  const form = useLockSettings()
  // `problem` and `note` are the last parts of translation keys, and undefined when there is
  // nothing to say, in which case no box is drawn.
  const { enabled, step, problem, note } = form
  return (
    <AccountPage title={text('title')}>
      <CredentialCard
        title={text('title')}
        intro={text('explainer')}
        status={
          <Pill
            text={t(enabled ? 'account.security.enabled' : 'account.security.off')}
            tone={enabled ? 'up' : 'plain'}
            style={styles.status}
          />
        }
      >
        <Row style={styles.biometrics}>
          <IconFingerprint size={20} color={colors.textSecondary} />
          <Label style={styles.note}>{text('biometricsNote')}</Label>
        </Row>
      </CredentialCard>
      {problem && <ErrorBox text={text(problem)} />}
      {note && <SuccessBox text={text(note)} />}
      {step === 'idle' ? (
        <Button
          variant={enabled ? 'danger' : 'primary'}
          title={text(enabled ? 'disableCta' : 'enableCta')}
          onPress={form.begin}
        />
      ) : (
        <Card>
          <Body style={styles.prompt}>{text(prompts[step])}</Body>
          <PinEntry handleComplete={form.handleComplete} onKey={form.clear} />
          <View style={styles.cancel}>
            <Button
              variant="ghost"
              title={t('common.cancel')}
              disabled={form.busy}
              onPress={() => void form.cancel()}
            />
          </View>
        </Card>
      )}
    </AccountPage>
  )
}

const styles = StyleSheet.create({
  status: { alignSelf: 'center' },
  biometrics: { gap: spacing.sm },
  note: { flex: 1, lineHeight: 17 },
  prompt: { textAlign: 'center', fontFamily: type.sansBold, fontSize: 15 },
  cancel: { marginTop: spacing.md },
})
