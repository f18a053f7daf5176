/*
 * Links a phone number to the account or replaces the one that is bound. `Phone` holds the dial
 * code, the digits and the texted code, and `useBinding` sends and binds with them. The page goes
 * in two steps: at first there is just the number and a button to request a code, and once a code
 * is expected, the code field and the submit button join them. After binding, the refreshed
 * session supplies the masked number at the top, and the fields are emptied for another change.
 */
import { useState } from 'react'
import { I18nManager, Pressable, StyleSheet, View } from 'react-native'
import { RESEND_WAIT } from '#/core/actions/useCountdown'
import { readText } from '#/core/answers/readAnswer'
import { IconChevronDown, IconChevronUp } from '#/core/icons/icons'
import { isWholeCode } from '#/core/inputs/codes'
import { CodeField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { Segmented } from '#/core/inputs/Segmented'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Card, Divider, Labelled } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { AccountPage, PageOutcome } from '#/features/account/AccountPage'
import { CredentialCard } from '#/features/account/CredentialCard'
import { isPhone, maskPhone, PHONE_DIAL_CODES } from './contactRules'
import { keptContact, useBinding } from './useBinding'

export function PhoneScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.phone.title')} signedOut={t('account.phone.loginTitle')}>
      <Phone />
    </AccountPage>
  )
}

function Phone() {
  const { t } = useTranslation()
  const bound = useSession((session) => readText(session.user?.mobilePhone))
  // Kept in state so that it is read once: both fields below start from the same kept form.
  const [kept] = useState(() => keptContact('phone'))
  // `||` and not `??`, because `readText` gives an empty text when nothing was kept, and that too
  // must fall back to '+1'.
  const [countryCode, setCountryCode] = useState(readText(kept?.countryCode) || '+1')
  const [phone, setPhone] = useState(readText(kept?.phone))
  const [code, setCode] = useState('')
  // `fields` and `contact` are alike here, as the digits are already stripped while typing. Dial
  // code and number go to the exchange separately, for example '+44' and '5550100'.
  const binding = useBinding({
    name: 'phone',
    fields: { countryCode, phone },
    contact: { countryCode, phone },
    code,
    send: {
      path: '/uc/send-phone-code',
      successText: t('account.phone.codeSent'),
      failureText: t('account.phone.failedSendCode'),
      waitSeconds: RESEND_WAIT,
    },
    bind: {
      path: '/uc/bind-phone',
      successText: t('account.phone.phoneLinked'),
      failureText: t('account.phone.failedBind'),
      // Unlike the email form, this one stays on the page after success, so number and code have
      // to be cleared by hand. The dial code is left as chosen.
      onSuccess: () => {
        setPhone('')
        setCode('')
      },
    },
  })
  const { codeExpected, seconds, sending } = binding
  // A running request comes first, then whether a code is expected. That is also so after a
  // failure that may still have let a code through, so the button then offers to resend. While
  // seconds remain, the countdown replaces this text altogether.
  const sendText = sending ? 'sending' : codeExpected ? 'resendCode' : 'sendVerificationCode'
  // Without a `button` title the form has no submit step to offer until a code is expected. The
  // number can still be edited after the code was sent, so it is checked again on submit: "12345"
  // is refused with a message, while six digits go on to `binding.bind`.
  return (
    <>
      {bound !== '' && (
        <Card style={styles.current}>
          <Label style={styles.caption}>{t('account.phone.currentPhone')}</Label>
          <Num size={18} tone="up">
            {maskPhone(bound)}
          </Num>
        </Card>
      )}
      <PageOutcome problem={binding.problem} success={binding.success} />
      <CredentialCard title={t(bound ? 'account.phone.updatePhoneNumber' : 'account.phone.linkPhoneNumber')}>
        <Form
          of={{ busy: binding.binding }}
          button={codeExpected ? t('account.phone.verifyLinkPhone') : undefined}
          disabled={!isWholeCode(code)}
          onSubmit={isPhone(phone) ? binding.bind : () => binding.refuse(t('account.phone.validPhone'))}
        >
          <NumberField
            countryCode={countryCode}
            onCountryCode={setCountryCode}
            phone={phone}
            onPhone={setPhone}
          />
          <Button
            variant="outline"
            title={seconds > 0 ? t('account.phone.resendIn', { seconds }) : t(`account.phone.${sendText}`)}
            disabled={sending || seconds > 0 || !isPhone(phone)}
            onPress={binding.sendCode}
          />
          {codeExpected && (
            <>
              <Divider />
              <CodeField
                label={t('account.phone.verificationCode')}
                value={code}
                onCode={setCode}
                autoComplete="sms-otp"
              />
            </>
          )}
        </Form>
      </CredentialCard>
    </>
  )
}

/**
 * The parent owns both values, because it needs them for sending and keeping; the field itself
 * holds just whether the list of dial codes is open.
 */
interface NumberFieldProps {
  countryCode: string
  onCountryCode: (code: string) => void
  phone: string
  /**
   * Receives digits only, which is what lets `isPhone` judge a number by its length.
   */
  onPhone: (digits: string) => void
}

function NumberField({ countryCode, onCountryCode, phone, onPhone }: NumberFieldProps) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  // Reports the choice first and then folds the list away, so picking a code needs no second tap
  // to close it.
  const choose = (code: string) => {
    onCountryCode(code)
    setOpen(false)
  }
  // What is typed loses everything but digits: "555-0100" becomes "5550100", and a pasted "+44
  // 555" becomes "44555", without touching the chosen dial code. The open list shows three rows of
  // five, cut at 0, 5 and 10, which just covers the fifteen codes of `PHONE_DIAL_CODES`; a
  // sixteenth would need another start in that array. Each row gets the same `value`, so the
  // chosen code is marked in the row that contains it.
  return (
    <Labelled label={t('account.phone.phoneNumber')}>
      <View style={styles.number}>
        <Pressable
          role="button"
          aria-label={countryCode}
          aria-expanded={open}
          onPress={() => setOpen(!open)}
          style={fades(styles.dialCode)}
        >
          <Body style={styles.dialText}>{countryCode}</Body>
          {open ? <IconChevronUp size={16} /> : <IconChevronDown size={16} />}
        </Pressable>
        <View style={styles.digits}>
          <Input
            aria-label={t('account.phone.phoneNumber')}
            placeholder={t('account.phone.phonePlaceholder')}
            keyboardType="phone-pad"
            autoComplete="tel-national"
            value={phone}
            onChangeText={(typed) => onPhone(typed.replace(/\D/g, ''))}
          />
        </View>
      </View>
      {open &&
        [0, 5, 10].map((from) => (
          <Segmented
            key={from}
            options={PHONE_DIAL_CODES.slice(from, from + 5).map((code) => ({ value: code, label: code }))}
            value={countryCode}
            onChange={choose}
          />
        ))}
    </Labelled>
  )
}

const styles = StyleSheet.create({
  current: { gap: 6 },
  caption: { textTransform: 'uppercase', letterSpacing: 0.6 },
  // The dial code stands left of the digits in every language.
  number: { flexDirection: I18nManager.isRTL ? 'row-reverse' : 'row', gap: spacing.sm },
  dialCode: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.xs,
    minWidth: 84,
    minHeight: 48,
    paddingHorizontal: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  dialText: { fontFamily: type.monoBold, fontSize: 15 },
  digits: { flex: 1, minWidth: 0 },
})
