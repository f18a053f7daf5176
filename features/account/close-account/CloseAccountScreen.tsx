/*
 * Draws the page on which a signed-in user closes the account: a warning, the portfolio with its
 * balances shown, and a danger form. The form asks for whichever codes `useSecondFactor` calls
 * for, and mails one on request. Submitting runs `confirmClosure`, which refuses while a needed
 * code is absent and otherwise opens a question; only its confirmation runs `close`. Success
 * expires the local session and leads to the start page, while a failure goes to `factor.askAnew`.
 * The two actions, sending a code and closing, report their problems in the same form.
 */
import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { CodeField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { SentCodeField } from '#/core/inputs/SentCodeField'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { Body, Title } from '#/core/ui/text'
import { notifySuccess } from '#/core/ui/toast'
import { AccountPage } from '#/features/account/AccountPage'
import { endSessionWith } from '#/features/account/endSession'
import { PortfolioCard } from '#/features/account/PortfolioCard'
import { useSecondFactor } from '#/features/account/useSecondFactor'

export function CloseAccountScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.closeAccount.title')} signedOut={t('account.security.loginTitle')}>
      <Card style={styles.warning}>
        <Title style={styles.warningTitle}>{t('account.closeAccount.title')}</Title>
        <Body style={styles.warningText}>{t('account.closeAccount.warning')}</Body>
      </Card>
      {/* Also for those who hide their balances: nobody may leave money behind without knowing. */}
      <PortfolioCard hidden={false} />
      <ClosingForm />
    </AccountPage>
  )
}

function ClosingForm() {
  const { t } = useTranslation()
  const ask = useQuestion()
  // The selector gives a yes or no instead of the address. Without an address, the mailed-code
  // field and its send button are both disabled, since there is nowhere to mail a code.
  const hasEmail = useSession((session) => readText(session.user?.email) !== '')
  const factor = useSecondFactor('closeAccount')
  // Its problem is joined with that of `close` in the form below, but its success appears as a
  // toast, because the form has no line for good news.
  const sendClosureCode = useAction({
    name: 'send-action-code',
    safeToRepeat: true,
    send: () => apiPost('/uc/send-action-code'),
    failureText: t('account.closeAccount.failed'),
    moveOn: () => notifySuccess(t('account.closeAccount.codeSent')),
  })
  // `codes` is whatever `factor.fields` holds at the time, so this action need not know which
  // factors were asked for.
  const close = useAction({
    name: 'close-account',
    title: () => t('account.closeAccount.title'),
    send: (codes: object) => endSessionWith(() => apiPost('/uc/account/deactivate', codes), t),
    failureText: t('account.closeAccount.failed'),
    onFailure: factor.askAnew,
    // The session is expired before the route changes, so the start page opens for someone who is
    // already signed out.
    onSuccess: () => {
      useSession.getState().expire()
      notifySuccess(t('account.closeAccount.deactivated'))
      router.push('/')
    },
  })

  // Runs on submit but sends nothing itself. Both old problems are cleared first; otherwise the
  // joined message could still show a failed code mailing beside the result of this attempt.
  const confirmClosure = () => {
    sendClosureCode.clear()
    close.clear()
    // Refusing through `close` puts the text where its server failures appear too, and returns
    // before the question opens.
    if (factor.asksAuthenticator && factor.missing) return close.refuse(t('account.closeAccount.need2fa'))
    // Not `factor.missing`, which wants six digits: here the exchange alone judges the mailed code.
    if (factor.asksEmail && !factor.codes.email) return close.refuse(t('account.closeAccount.needCode'))
    // The question stands between the checks and the request: dismissing it leaves the account
    // untouched and the typed codes in place.
    ask({
      title: t('account.closeAccount.confirmTitle'),
      message: t('account.closeAccount.confirmBody'),
      confirm: t('account.closeAccount.confirm'),
      danger: true,
      // `factor` is the one from the render in which the button was pressed, so the codes sent are
      // those that passed the checks above.
      onConfirm: () => close.run(factor.fields),
    })
  }
  return (
    <Form
      of={{ busy: close.busy, problem: allProblems(sendClosureCode.problem, close.problem) }}
      variant="danger"
      button={t(close.busy ? 'account.closeAccount.processing' : 'account.closeAccount.confirm')}
      onSubmit={confirmClosure}
    >
      <Card style={styles.card}>
        <Body style={styles.heading}>{t('account.closeAccount.confirmTitle')}</Body>
        {factor.asksAuthenticator && (
          <CodeField
            label={t('account.closeAccount.twoFaLabel')}
            placeholder={t('account.closeAccount.twoFaPlaceholder')}
            value={factor.codes.authenticator}
            onCode={factor.setCode('authenticator')}
          />
        )}
        {factor.asksEmail && (
          <SentCodeField
            stacked
            label={t('account.closeAccount.emailCodeLabel')}
            code={factor.codes.email}
            onCode={factor.setCode('email')}
            field={{
              placeholder: t('account.closeAccount.emailCodePlaceholder'),
              disabled: !hasEmail,
            }}
            send={{
              title: t(
                sendClosureCode.busy ? 'account.closeAccount.sending' : 'account.closeAccount.sendCode',
              ),
              loading: sendClosureCode.busy,
              disabled: !hasEmail,
              // A new code makes an old closing problem moot, so that is cleared, but a warning
              // stays. `undefined` is passed because this request has no body.
              onPress: () => {
                close.clearUnlessWarning()
                sendClosureCode.run(undefined)
              },
            }}
          />
        )}
      </Card>
    </Form>
  )
}

const styles = StyleSheet.create({
  warning: { gap: spacing.sm, borderWidth: 1, borderColor: colors.red },
  warningTitle: { color: colors.red },
  warningText: { color: colors.textSecondary, lineHeight: 20 },
  card: { gap: spacing.lg },
  heading: { fontFamily: type.sansBold, fontSize: 15 },
})
