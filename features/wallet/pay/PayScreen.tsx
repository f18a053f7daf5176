import { useState } from 'react'
import { Pressable, ScrollView, StyleSheet } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconCopy } from '#/core/icons/icons'
import { QrScanner } from '#/core/scanner/QrScanner'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { StepUpCard } from '#/core/step-up/StepUpParts'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Gathered } from '#/core/ui/Gathered'
import { Card, Row } from '#/core/ui/layout'
import { Screen } from '#/core/ui/Screen'
import { Label, Num, Text, Title } from '#/core/ui/text'
import { useCopied } from '#/core/ui/useCopied'
import { PayFields } from './PayFields'
import { PayHistory } from './PayHistory'
import { payIdQuery } from './payQueries'
import { usePay } from './usePay'
import { VerifyPayment } from './VerifyPayment'

export function PayScreen() {
  const { t } = useTranslation()
  return (
    <SignedOutGate variant="wallet" headerTitle={t('pay.title')} title={t('pay.signInTitle')}>
      <PayInner />
    </SignedOutGate>
  )
}

export function PayInner() {
  const { t } = useTranslation()
  const form = usePay()
  const [scanning, setScanning] = useState(false)
  return (
    <Screen edges={['bottom']}>
      <Gathered queries={[form.coins]}>
        <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
          <MyPayId />
          <Card style={styles.form}>
            <Title style={styles.title}>{t('pay.send')}</Title>
            {form.emailMissing ? (
              <StepUpCard
                text={t('pay.emailRequiredMsg')}
                button={t('pay.emailRequiredCta')}
                to="/profile/bind-email"
              />
            ) : form.verifying ? (
              <VerifyPayment form={form} payment={form.verifying} />
            ) : (
              <PayFields form={form} onScan={() => setScanning(true)} />
            )}
          </Card>
          <PayHistory query={form.history} />
        </ScrollView>
      </Gathered>
      <QrScanner
        visible={scanning}
        title={t('pay.scanTitle')}
        hint={t('pay.scanHint')}
        onClose={() => setScanning(false)}
        onScan={(text) => {
          setScanning(false)
          form.scanned(text)
        }}
      />
    </Screen>
  )
}

function MyPayId() {
  const { t } = useTranslation()
  const payId = useAccountQuery(payIdQuery).data || ''
  const { copied, copy } = useCopied(1500)
  const color = copied ? colors.green : colors.text
  return (
    <Card style={styles.card}>
      <Label>{t('pay.payId')}</Label>
      <Row between style={styles.payId}>
        <Num fits size={26} weight="700" style={styles.grows}>
          {payId || '—'}
        </Num>
        <Pressable role="button" hitSlop={8} onPress={() => copy(payId)} style={fades(styles.copy)}>
          <IconCopy size={16} color={color} />
          <Text accessibilityLiveRegion="polite" style={[styles.copyText, { color }]}>
            {copied ? t('common.copied') : t('common.copy')}
          </Text>
        </Pressable>
      </Row>
      <Label style={styles.hint}>{t('pay.myPayIdHint')}</Label>
    </Card>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  card: { gap: spacing.md },
  form: { gap: spacing.lg },
  title: { fontSize: 15 },
  payId: { gap: spacing.md },
  grows: { flex: 1, minWidth: 0 },
  copy: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 36 },
  copyText: { fontSize: 13, fontFamily: type.sansBold },
  hint: { lineHeight: 17 },
})
