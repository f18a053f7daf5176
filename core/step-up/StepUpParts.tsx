import { router, type Href } from 'expo-router'
import { StyleSheet } from 'react-native'
import { CodeField } from '#/core/inputs/fields'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { SubAccountLink } from '#/core/session/SubAccountLink'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { Button } from '#/core/ui/Button'
import { Body } from '#/core/ui/text'
import type { OutflowStepUp } from './useOutflowStepUp'

interface StepUpCardProps {
  text: string
  button: string
  /** The screen for setting up what is missing. */
  to: Href
  outline?: boolean
}

/** Something has to be set up first, such as an e-mail address or a second factor. */
export const StepUpCard = ({ text, button, to, outline }: StepUpCardProps) => (
  <Announced role="alert" style={styles.card}>
    <Body style={styles.text}>{text}</Body>
    <SubAccountLink />
    <Button
      size="sm"
      variant={outline ? 'outline' : 'primary'}
      title={button}
      onPress={() => router.push(to)}
    />
  </Announced>
)

interface MailedCodeFieldProps {
  stepUp: Pick<OutflowStepUp, 'emailCode' | 'setEmailCode' | 'otpSending' | 'otpCooldown' | 'sendOtp'>
  testID?: string
}

/** The field for a mailed code, which is good for this one operation. */
export function MailedCodeField({ stepUp, testID }: MailedCodeFieldProps) {
  const { t } = useTranslation()
  const { otpSending, otpCooldown } = stepUp
  return (
    <SentCodeField
      resends
      label={t('wallet.withdraw.emailOtpLabel')}
      code={stepUp.emailCode}
      onCode={stepUp.setEmailCode}
      // Focused at once: it appears right after the user has confirmed.
      field={{ autoFocus: true, placeholder: t('wallet.withdraw.emailOtpPlaceholder'), testID }}
      send={{
        title: otpSending
          ? t('wallet.withdraw.emailOtpSending')
          : otpCooldown > 0
            ? t('wallet.withdraw.emailOtpResendIn', { s: otpCooldown })
            : t('wallet.withdraw.emailOtpResend'),
        disabled: otpSending || otpCooldown > 0,
        onPress: () => void stepUp.sendOtp(),
      }}
    />
  )
}

interface AuthenticatorFieldProps {
  code: string
  onCode: (code: string) => void
  /** Comes after the mailed code, and opens when that is complete. */
  afterMail: boolean
  locked: boolean
  testID: string
}

export function AuthenticatorField({ code, onCode, afterMail, locked, testID }: AuthenticatorFieldProps) {
  const { t } = useTranslation()
  const label = afterMail ? t('wallet.withdraw.emailOtpTotpLabel') : t('wallet.withdraw.twoFaCode')
  return (
    <CodeField
      label={label}
      value={code}
      onCode={onCode}
      disabled={locked}
      placeholder={t('wallet.withdraw.enterTwoFa')}
      testID={testID}
    />
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.goldMuted },
  text: { lineHeight: 20 },
})
