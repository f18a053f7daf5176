/*
 * Lets a signed-in user set or replace the anti-phishing code. The page explains the code, and the
 * form below reads the one in force from the session, which decides whether its texts speak of
 * setting or updating. Typed text is trimmed once, and that trimmed value is what gets checked,
 * counted and sent. After a save the user is refreshed, so the code shown above the field comes
 * from the session and not from the input.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { BRAND } from '#/core/api/config'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { readUserNow, useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Labelled } from '#/core/ui/layout'
import { Body, Label } from '#/core/ui/text'
import { AccountPage, PageOutcome } from '#/features/account/AccountPage'
import { antiPhishingCode } from '#/features/account/antiPhishingCode'
import { CredentialCard } from '#/features/account/CredentialCard'
import { isAntiPhishingCode, LONGEST_CODE } from './antiPhishingRules'

export function AntiPhishingScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.antiPhishing.title')} signedOut={t('account.antiPhishing.loginTitle')}>
      <CredentialCard title={t('account.antiPhishing.whatIsIt')}>
        <Body style={styles.info}>{t('account.antiPhishing.infoLine1', { brand: BRAND })}</Body>
        <Body style={styles.info}>{t('account.antiPhishing.infoLine2')}</Body>
      </CredentialCard>
      <CodeForm />
    </AccountPage>
  )
}

function CodeForm() {
  const { t } = useTranslation()
  // Selects just the code from the session; '' means that none is set.
  const current = useSession((session) => antiPhishingCode(session.user))
  const refreshUser = useSession((session) => session.refreshUser)
  const [typed, setTyped] = useState('')
  // Spaces at the ends don't count. Typing ' abc ' gives 'abc', whose 3 characters are below the
  // minimum of 4, so the button stays disabled.
  const code = typed.trim()
  // `replaces` is fixed when the button is pressed. The refresh after the save fills `current`, so
  // reading that later would call a first code an update.
  const saveAntiPhishingCode = useAction<{ code: string; replaces: boolean }, unknown>({
    name: 'anti-phishing',
    title: () => t('account.antiPhishing.title'),
    typed: [code],
    // Only the code goes to the server; `replaces` serves the success text alone.
    send: (input) => apiPost('/uc/update-anti-phishing', { code: input.code }),
    failureText: t('account.antiPhishing.failedUpdate'),
    successMs: Infinity,
    successText: (_answer, { replaces }) => t(`account.antiPhishing.${replaces ? 'codeUpdated' : 'codeSet'}`),
    refresh: refreshUser,
    // Whether a save took effect is found by reading the user and comparing the code there with
    // the one sent, not with what is in the field by now.
    lookUp: async (sent) => antiPhishingCode(await readUserNow()) === sent.code,
    clearForm: () => setTyped(''),
  })
  // Used twice, as the visible label and as the input's accessible name, so that the two can't
  // differ.
  const label = t(current ? 'account.antiPhishing.updateCode' : 'account.antiPhishing.setCode')
  return (
    <>
      <PageOutcome problem={saveAntiPhishingCode.problem} success={saveAntiPhishingCode.success} />
      <Card style={styles.card}>
        {current !== '' && (
          <View style={styles.current}>
            <Label style={styles.caption}>{t('account.antiPhishing.currentCode')}</Label>
            <Body style={styles.code}>{current}</Body>
          </View>
        )}
        <Form
          of={{ busy: saveAntiPhishingCode.busy }}
          button={t(current ? 'account.antiPhishing.updateCodeButton' : 'account.antiPhishing.setCodeButton')}
          disabled={!isAntiPhishingCode(code)}
          onSubmit={() => saveAntiPhishingCode.run({ code, replaces: current !== '' })}
        >
          <Labelled label={label}>
            <Input
              aria-label={label}
              placeholder={t('account.antiPhishing.codePlaceholder')}
              autoCorrect={false}
              value={typed}
              onChangeText={setTyped}
              maxLength={LONGEST_CODE}
            />
            <Label>
              {t('account.antiPhishing.codeHint')}
              {code !== '' && ` (${code.length}/${LONGEST_CODE})`}
            </Label>
          </Labelled>
        </Form>
      </Card>
    </>
  )
}

const styles = StyleSheet.create({
  info: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
  card: { gap: spacing.lg },
  current: { gap: 6, padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.greenMuted },
  caption: { textTransform: 'uppercase', letterSpacing: 0.6 },
  code: { color: colors.green, fontFamily: type.sansBold, fontSize: 20 },
})
