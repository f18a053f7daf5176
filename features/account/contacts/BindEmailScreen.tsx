/*
 * Shows the contacts of the account and lets the user bind an email address to it. `Contacts`
 * reads both contacts from the session and hands them down; an empty text means that nothing is
 * bound. `EmailBinding` holds what is typed and leaves sending and binding to `useBinding`, which
 * first mails a code and then posts address and code together. Binding refreshes the user record,
 * so the address comes back through the session and the form gives way to `BoundEmail`.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { IconShield } from '#/core/icons/icons'
import { isEmail, isWholeCode } from '#/core/inputs/codes'
import { EmailField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { Body, Label, Pill } from '#/core/ui/text'
import { AccountPage, PageOutcome } from '#/features/account/AccountPage'
import { CredentialCard } from '#/features/account/CredentialCard'
import { ContactSummary } from './ContactSummary'
import { keptContact, useBinding } from './useBinding'

export function BindEmailScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.bindEmail.title')} signedOut={t('account.bindEmail.loginTitle')}>
      <Contacts />
    </AccountPage>
  )
}

function Contacts() {
  // Each selector returns a plain text, with an absent field read as empty, so the components
  // below compare with '' and need no check for a missing user.
  const email = useSession((session) => readText(session.user?.email))
  const phone = useSession((session) => readText(session.user?.mobilePhone))
  return (
    <>
      <ContactSummary email={email} phone={phone} />
      <EmailBinding bound={email} />
      <SecurityNote />
    </>
  )
}

/** A bound address is how people get back into their account, so only support changes it. */
function BoundEmail({ email }: { email: string }) {
  // Offers no field: the one way on from here is the button to the support page.
  const { t } = useTranslation()
  return (
    <CredentialCard
      title={t('account.bindEmail.emailAddress')}
      intro={t('account.bindEmail.emailCannotChange')}
    >
      <View style={styles.current}>
        <Label>{t('account.bindEmail.currentEmail')}</Label>
        <Row style={styles.address}>
          <Body style={styles.email} numberOfLines={1}>
            {email}
          </Body>
          <Pill text={t('account.bindEmail.verified')} tone="up" style={styles.badge} />
        </Row>
      </View>
      <View style={styles.panel}>
        <Row style={styles.panelHead}>
          <IconShield size={18} color={colors.gold} />
          <Body style={styles.panelTitle}>{t('account.bindEmail.emailChangeSupport')}</Body>
        </Row>
        <Body style={styles.panelText}>{t('account.bindEmail.emailChangeSupportDesc')}</Body>
      </View>
      <Button title={t('account.bindEmail.openSupportTicket')} onPress={() => router.push('/support')} />
    </CredentialCard>
  )
}

/** The form or, once an address is bound, that address, below the news of it. */
function EmailBinding({ bound }: { bound: string }) {
  const { t } = useTranslation()
  // Read once, when the component mounts: a form that was kept when the app ended comes back with
  // its address, and otherwise the field starts empty.
  const [typed, setTyped] = useState(() => readText(keptContact('email')?.typed))
  // Not among the kept `fields`, so after a restart the address returns but the code has to be
  // typed again.
  const [code, setCode] = useState('')
  const binding = useBinding({
    name: 'email',
    fields: { typed },
    contact: { email: typed.trim() },
    code,
    send: {
      path: '/uc/reg/email/code',
      successText: t('account.bindEmail.codeSent'),
      failureText: t('account.bindEmail.failedSendCode'),
      waitSeconds: 120,
    },
    bind: {
      path: '/uc/bind-email',
      successText: t('account.bindEmail.emailBound'),
      failureText: t('account.bindEmail.failedBind'),
      // The code has served its purpose; the address needs no clearing, because the form
      // disappears once the user record holds it.
      onSuccess: () => setCode(''),
    },
  })
  const { seconds, sending } = binding
  // Must stay below all the hooks, since `bound` can change from empty to filled between two
  // renders and React needs the same hooks in each. As the component stays mounted,
  // `binding.success` survives the switch and appears above the new address. Problems are left out
  // here because they belonged to the form.
  if (bound)
    return (
      <>
        <PageOutcome problem="" success={binding.success} />
        <BoundEmail email={bound} />
      </>
    )
  // The code field is there from the start, before any code was asked for. Binding needs a valid
  // address and a whole code, sending just the address. The send button's title puts the wait
  // first: at 45 seconds left it shows the countdown, at 0 it says "sending" while a request runs,
  // and otherwise offers to send.
  return (
    <>
      <PageOutcome problem={binding.problem} success={binding.success} />
      <CredentialCard title={t('account.bindEmail.bindEmailAddress')} intro={t('account.bindEmail.addEmail')}>
        <Form
          of={{ busy: binding.binding }}
          button={t('account.bindEmail.bindEmail')}
          disabled={!isEmail(typed) || !isWholeCode(code)}
          onSubmit={binding.bind}
        >
          <EmailField
            label={t('account.bindEmail.emailAddressLabel')}
            value={typed}
            onChangeText={setTyped}
          />
          <Divider />
          <SentCodeField
            label={t('account.bindEmail.verificationCode')}
            code={code}
            onCode={setCode}
            send={{
              title:
                seconds > 0
                  ? t('account.bindEmail.resendCooldown', { seconds })
                  : t(sending ? 'account.bindEmail.sending' : 'account.bindEmail.sendCode'),
              disabled: sending || seconds > 0 || !isEmail(typed),
              onPress: binding.sendCode,
            }}
          />
        </Form>
      </CredentialCard>
    </>
  )
}

/**
 * Fixed text that depends on no state, so it stays the same whether or not an address is bound.
 */
function SecurityNote() {
  const { t } = useTranslation()
  return (
    <Card style={styles.note}>
      <Row style={styles.panelHead}>
        <IconShield size={18} color={colors.textSecondary} />
        <Body style={styles.noteTitle}>{t('account.bindEmail.securityInfo1')}</Body>
      </Row>
      <Label style={styles.noteLine}>• {t('account.bindEmail.securityInfo2')}</Label>
      <Label style={styles.noteLine}>• {t('account.bindEmail.securityInfo3')}</Label>
    </Card>
  )
}

/**
 * In `email`, `flex: 1` with `minWidth: 0` lets a long address shrink to the room beside the pill,
 * where it is cut to one line instead of pushing the pill out.
 */
const styles = StyleSheet.create({
  current: { gap: 6 },
  address: { gap: spacing.sm },
  email: { flex: 1, minWidth: 0, fontFamily: type.sansBold, fontSize: 15 },
  badge: { alignSelf: 'center' },
  panel: { gap: spacing.sm, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.goldMuted },
  panelHead: { gap: spacing.sm },
  panelTitle: { flex: 1, color: colors.gold, fontFamily: type.sansBold },
  panelText: { fontSize: 13, lineHeight: 19 },
  note: { gap: spacing.sm },
  noteTitle: { flex: 1, fontSize: 13 },
  noteLine: { lineHeight: 18 },
})
