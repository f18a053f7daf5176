/*
 * Draws the sheet that stands between the seller's press and the release of the coins. The step in
 * the Release object decides everything: undefined hides the sheet, addFactor shows the way to the
 * security settings, and other steps show the code form. The typed code, the mail countdown and
 * the step's error also live in that object, which the page holds, so these components keep no
 * state of their own.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { CodeField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Body, Label } from '#/core/ui/text'
import type { P2POrder } from './orderRecord'
import { whichOrder } from './orderRules'
import type { Release } from './useRelease'

interface ReleaseSheetProps {
  release: Release
  order: P2POrder
}

/** Asks for a code before the coins go, or leads a user who has no way to get one to the security settings. */
export function ReleaseSheet(props: ReleaseSheetProps) {
  const { t } = useTranslation()
  const { step, close } = props.release
  // A hidden sheet has no step, so this is false and the code form's title and content are the
  // ones chosen.
  const isMissing = step === 'addFactor'
  return (
    <BottomSheet
      visible={step !== undefined}
      onClose={close}
      firm="cross"
      title={t(isMissing ? 'p2p.orderDetail.stepUp.addFactorTitle' : 'p2p.orderDetail.stepUp.title')}
    >
      {isMissing ? <AddFactor onLeave={close} /> : <Code {...props} />}
    </BottomSheet>
  )
}

function AddFactor({ onLeave }: { onLeave: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.content}>
      <Body style={styles.text}>{t('p2p.orderDetail.stepUp.addFactorBody')}</Body>
      <Button
        title={t('p2p.orderDetail.stepUp.goToSecurity')}
        onPress={() => {
          // Closes the sheet before leaving. The push puts the settings on top of this screen, and
          // a step left set would keep the sheet open.
          onLeave()
          router.push('/profile/security')
        }}
      />
    </View>
  )
}

function Code({ release, order }: ReleaseSheetProps) {
  const { t } = useTranslation()
  const { step, code, setCode, busy, stepProblem, mail, submitReleaseStepUp } = release
  // Only EMAIL_OTP gets the field with a resend button. Any other step that reaches this form is
  // worded as an authenticator code.
  const isMailed = step === 'EMAIL_OTP'
  const placeholder = t('p2p.orderDetail.stepUp.codePlaceholder')
  const label = t(isMailed ? 'p2p.orderDetail.stepUp.emailLabel' : 'p2p.orderDetail.stepUp.totpLabel')
  // The form shows stepProblem, while release.problem goes to the page's error box. For a mailed
  // code, sending takes precedence over the countdown: with sending false and 30 seconds left the
  // button reads as resend in 30 and is disabled, and at 0 it can be pressed again.
  return (
    <Form
      of={{ busy, problem: stepProblem }}
      button={t('p2p.orderDetail.stepUp.confirmRelease')}
      disabled={code === ''}
      onSubmit={submitReleaseStepUp}
    >
      <Body style={styles.text}>
        {t(isMailed ? 'p2p.orderDetail.stepUp.emailHint' : 'p2p.orderDetail.stepUp.totpHint')}
      </Body>
      <Label>{whichOrder(order, t)}</Label>
      {isMailed ? (
        <SentCodeField
          resends
          label={label}
          code={code}
          onCode={setCode}
          field={{ autoFocus: true, placeholder }}
          send={{
            title: mail.sending
              ? t('p2p.orderDetail.sending')
              : mail.seconds > 0
                ? t('p2p.orderDetail.stepUp.resendIn', { s: mail.seconds })
                : t('p2p.orderDetail.stepUp.resend'),
            disabled: mail.sending || mail.seconds > 0,
            onPress: mail.send,
          }}
        />
      ) : (
        <CodeField autoFocus label={label} value={code} onCode={setCode} placeholder={placeholder} />
      )}
    </Form>
  )
}

const styles = StyleSheet.create({
  content: { gap: spacing.lg },
  text: { color: colors.textSecondary, lineHeight: 20 },
})
