/*
 * Draws the pages for turning two-factor codes on and off, one component for each step of
 * `useTwoFactor`. `TwoFactor` calls the hook once, picks the component for the current step and
 * passes it the whole form. The components call the form's handlers, the hook changes the step,
 * and the next render shows another component. Setting up runs from the key through the typed code
 * to success; turning off is a branch of its own from the first page.
 */
import { router } from 'expo-router'
import { useState, type ReactNode } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { CodeField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { SuccessBox } from '#/core/ui/states'
import { Body, Title } from '#/core/ui/text'
import { AccountPage, PageOutcome } from '#/features/account/AccountPage'
import { CredentialCard } from '#/features/account/CredentialCard'
import { SecretCard } from './SecretCard'
import { useTwoFactor } from './useTwoFactor'

export function TwoFaScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage title={t('account.twoFa.title')} signedOut={t('account.twoFa.loginTitle')}>
      <TwoFactor />
    </AccountPage>
  )
}

function TwoFactor() {
  const form = useTwoFactor()
  // `init` has no entry in `steps`, because its page also depends on whether two-factor is on. The
  // name needs its capital: JSX would take a lower-case `step` for a built-in element.
  const Step = form.step === 'init' ? (form.on ? Enabled : SetUp) : steps[form.step]
  return (
    <>
      <PageOutcome problem={form.problem} />
      <Step form={form} />
    </>
  )
}

type StepProps = { form: ReturnType<typeof useTwoFactor> }

/**
 * The button only moves to the next step; nothing is sent to the server from here.
 */
function Enabled({ form }: StepProps) {
  const { t } = useTranslation()
  return (
    <CredentialCard title={t('account.twoFa.enabledTitle')} intro={t('account.twoFa.enabledDesc')}>
      <Button variant="danger" title={t('account.twoFa.disable2fa')} onPress={() => form.goOn('disable')} />
    </CredentialCard>
  )
}

/**
 * Submitting opens a question, and only its confirmation sends the code. The button stays disabled
 * until the code is whole.
 */
function Disable({ form }: StepProps) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Title>{t('account.twoFa.disable2fa')}</Title>
      <Body style={styles.text}>{t('account.twoFa.enterCodeToDisable')}</Body>
      <Form
        of={{ busy: form.unbinding }}
        variant="danger"
        button={t('account.twoFa.disable')}
        disabled={!form.codeReady}
        onSubmit={form.confirmDisable}
        onCancel={form.goBack}
      >
        <Code form={form} />
      </Form>
    </Card>
  )
}

/**
 * The button asks the server for a key, and the hook moves on only when it has come. After a
 * failure the user stays here, with the message from `PageOutcome` above.
 */
function SetUp({ form }: StepProps) {
  const { t } = useTranslation()
  return (
    <CredentialCard title={t('account.twoFa.setupTitle')} intro={t('account.twoFa.setupSubtitle')}>
      <View style={styles.list}>
        {(['step1', 'step2', 'step3'] as const).map((line) => (
          <Body key={line} style={styles.text}>
            {t(`account.twoFa.${line}`)}
          </Body>
        ))}
      </View>
      <Button title={t('account.twoFa.getStarted')} loading={form.asking} onPress={form.generateSecret} />
    </CredentialCard>
  )
}

/**
 * The QR code is a convenience: if there is no image, or it fails to load, the tile is left out
 * and the key below can still be entered by hand.
 */
function Secret({ form }: StepProps) {
  const { t } = useTranslation()
  // Lasts only while this step is mounted, so coming back from `verify` tries the image again.
  const [imageFailed, setImageFailed] = useState(false)
  return (
    <Card style={styles.card}>
      <Body style={styles.text}>{t('account.twoFa.scanInstructions')}</Body>
      {form.qrImage !== '' && !imageFailed && (
        <View role="img" aria-label={t('account.twoFa.title')} style={styles.tile}>
          <Image
            source={{ uri: form.qrImage }}
            resizeMode="contain"
            onError={() => setImageFailed(true)}
            style={styles.code}
          />
        </View>
      )}
      <SecretCard secret={form.secret} heading={t('account.twoFa.enterKeyManually')} />
      <View style={styles.warning}>
        <Body style={styles.warningText}>{t('account.twoFa.saveKeyWarning')}</Body>
      </View>
      <Button title={t('account.twoFa.scannedQrCode')} onPress={() => form.goOn('verify')} />
    </Card>
  )
}

/**
 * This step can also be the first one shown, when the hook finds a kept form. There is no key
 * then, and `form.goBack` leads to the start instead of back to the QR code.
 */
function Verify({ form }: StepProps) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Body style={styles.text}>{t('account.twoFa.verifyInstructions')}</Body>
      <Form
        of={{ busy: form.binding }}
        button={t('account.twoFa.verifyEnable')}
        disabled={!form.codeReady}
        onSubmit={form.verifyAndBind}
        cancel={t('common.back')}
        onCancel={form.goBack}
      >
        <Code form={form} />
      </Form>
    </Card>
  )
}

/**
 * Offers the key once more as a backup. It is empty when the set-up was resumed from a kept form,
 * and the card is then left out.
 */
function Success({ form }: StepProps) {
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <SuccessBox text={t('account.twoFa.enabledSuccess')} />
      <Body style={styles.text}>{t('account.twoFa.enabledSuccessDesc')}</Body>
      {form.secret !== '' && <SecretCard secret={form.secret} heading={t('account.twoFa.backupKey')} />}
      <Button title={t('nav.onboarding.done')} onPress={() => router.back()} />
    </Card>
  )
}

/**
 * A step added to the hook without an entry here makes `steps[form.step]` a type error. The table
 * can stand below `TwoFactor` because it is read only at render time, after the module has loaded.
 */
const steps: Record<'secret' | 'verify' | 'success' | 'disable', (props: StepProps) => ReactNode> = {
  secret: Secret,
  verify: Verify,
  success: Success,
  disable: Disable,
}

/**
 * Shared by `Verify` and `Disable`, which both type into the one `form.code`. `goOn` empties it,
 * so a code typed in one step doesn't turn up in the other.
 */
function Code({ form }: StepProps) {
  const { t } = useTranslation()
  return <CodeField large label={t('pay.twoFaLabel')} value={form.code} onCode={form.setCode} />
}

/**
 * An `Image` with a `uri` doesn't take its size from the picture, so `code` has to give one. With
 * the padding of 12 on each side the white tile measures 204 by 204.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  text: { color: colors.textSecondary, lineHeight: 20 },
  list: { gap: spacing.sm },
  // White in both palettes: scanners need a light ground behind the QR code.
  tile: { alignSelf: 'center', padding: 12, borderRadius: radius.lg, backgroundColor: '#ffffff' },
  code: { width: 180, height: 180 },
  warning: { padding: spacing.md, borderRadius: radius.md, backgroundColor: colors.goldMuted },
  warningText: { color: colors.gold, fontSize: 13, lineHeight: 18 },
})
