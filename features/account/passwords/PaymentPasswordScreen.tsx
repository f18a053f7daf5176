/*
 * Shows the form for setting or changing the payment password. A query first tells whether one is
 * set, and the answer picks the wording and decides whether the current PIN is asked for. Entries,
 * codes, countdown and requests belong to the `usePaymentPassword` hook; the components here only
 * lay out what it returns. Saving stays disabled until the hook reports the entries as ready.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet } from 'react-native'
import { IconShield } from '#/core/icons/icons'
import { CodeInput, PasswordField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Row, useNameId } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Label } from '#/core/ui/text'
import { AccountPage, PageOutcome } from '#/features/account/AccountPage'
import { payPasswordSetQuery } from '#/features/account/accountQueries'
import { CredentialCard } from '#/features/account/CredentialCard'
import { usePaymentPassword } from './usePaymentPassword'

export function PaymentPasswordScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.paymentPassword.title')} signedOut={t('account.payPassword.loginTitle')}>
      <PaymentPassword />
    </AccountPage>
  )
}

/** Shows no form until it is known whether a payment password is set: the wrong form could only be refused. */
const PaymentPassword = () => (
  <QueryView query={useQuery(payPasswordSetQuery)}>{(isSet) => <PinForm isSet={isSet} />}</QueryView>
)

/**
 * With `isSet` false the field for the current PIN is left out. The hook gets the same flag, so
 * its readiness check and its request leave that PIN out, too; field and hook must keep agreeing,
 * or the button could stay disabled for an entry nobody can make.
 */
function PinForm({ isSet }: { isSet: boolean }) {
  const { t } = useTranslation()
  const form = usePaymentPassword(isSet)
  // The authenticator and the email code are asked for independently of each other, so none, one
  // or both of the fields can appear.
  const { factor } = form
  // Ties the visible label above the code input to that input for screen readers.
  const codeNameId = useNameId()
  // Spread into all three PIN fields. `as const` keeps the literal types, since a plain `string`
  // would not fit the props. The number pad is only a keyboard hint and does not stop pasted text,
  // which passes through `readCode` in the hook.
  const pinField = { keyboardType: 'number-pad', autoComplete: 'off' } as const
  // Problems and successes stand above the card because they come from two actions, sending a code
  // and saving; the form itself is told only whether saving is under way. The mismatch error
  // appears while typing: '12' repeated against '123456' already differs. The send button has
  // three titles: with 30 seconds left it shows the countdown, at 0 it shows that sending is in
  // progress or else the offer to send. It is disabled in the first two cases. An empty email adds
  // nothing to the code field's label.
  return (
    <>
      <PageOutcome problem={form.problem} success={form.success} />
      <CredentialCard
        title={t(isSet ? 'account.payPassword.changePassword' : 'account.payPassword.setPassword')}
        intro={t('account.payPassword.intro')}
      >
        <Form
          of={{ busy: form.saving }}
          button={t(
            isSet ? 'account.paymentPassword.updatePassword' : 'account.paymentPassword.setPasswordButton',
          )}
          disabled={!form.ready}
          onSubmit={form.submitPayPassword}
        >
          {isSet && (
            <PasswordField
              label={t('account.payPassword.currentPassword')}
              placeholder={t('account.payPassword.currentPlaceholder')}
              {...pinField}
              {...form.pin('current')}
            />
          )}
          <PasswordField
            label={t('account.payPassword.newPassword')}
            placeholder={t('account.payPassword.newPlaceholder')}
            {...pinField}
            {...form.pin('next')}
          />
          <PasswordField
            label={t('account.payPassword.confirmPassword')}
            placeholder={t('account.payPassword.confirmPlaceholder')}
            error={form.differ ? t('account.payPassword.passwordsNoMatch') : null}
            {...pinField}
            {...form.pin('again')}
          />
          {factor.asksAuthenticator && (
            <>
              <Row style={styles.codeLabel}>
                <IconShield size={16} color={colors.textSecondary} />
                <Label id={codeNameId}>{t('pay.twoFaLabel')}</Label>
              </Row>
              <CodeInput
                label={t('pay.twoFaLabel')}
                aria-labelledby={codeNameId}
                value={factor.codes.authenticator}
                onCode={factor.setCode('authenticator')}
              />
            </>
          )}
          {factor.asksEmail && (
            <SentCodeField
              label={t('account.allowlist.emailCode') + (form.email && ` · ${form.email}`)}
              code={factor.codes.email}
              onCode={factor.setCode('email')}
              send={{
                title:
                  form.seconds > 0
                    ? t('account.payPassword.resendCooldown', { seconds: form.seconds })
                    : t(form.sending ? 'account.phone.sending' : 'account.allowlist.sendCode'),
                disabled: form.sending || form.seconds > 0,
                onPress: form.sendEmailCode,
              }}
            />
          )}
        </Form>
      </CredentialCard>
      <Label style={styles.note}>{t('account.payPassword.footerNote')}</Label>
    </>
  )
}

/**
 * The negative margin takes back part of the form's spacing, so the label sits closer to the code
 * input it names.
 */
const styles = StyleSheet.create({
  codeLabel: { gap: 6, marginBottom: -spacing.sm },
  note: { textAlign: 'center', paddingHorizontal: spacing.lg },
})
