/*
 * Shows the partner application in a bottom sheet: first a form for business name, email and
 * website, then a success box with a closing button. The email is held by the outer component, the
 * other fields and the submitted flag by usePartnerForm inside the sheet. The form component
 * passes the hook's result to Form and turns to the success box when `submitted` is set.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { EmailField, TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useSession } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { SuccessBox } from '#/core/ui/states'
import { Body } from '#/core/ui/text'
import { usePartnerForm } from './usePartnerForm'

export function PartnerModal({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation()
  // Prefills the field until the user edits it. The choice below uses `??`, so a field that was
  // emptied on purpose stays empty and doesn't jump back to this address.
  const ownEmail = useSession(({ user }) => readText(user?.email))
  // Only the email address is kept for the next time the sheet opens.
  const [email, setEmail] = useState<string>()
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('referral.partnerTitle')}>
      <PartnerForm email={email ?? ownEmail} onEmail={setEmail} onClose={onClose} />
    </BottomSheet>
  )
}

interface PartnerFormProps {
  /**
   * Owned by PartnerModal. The same text goes to the field and to usePartnerForm, so what is sent
   * is what the field shows.
   */
  email: string
  onEmail: (email: string) => void
  onClose: () => void
}

function PartnerForm({ email, onEmail, onClose }: PartnerFormProps) {
  const { t } = useTranslation()
  const form = usePartnerForm(email)
  return form.submitted ? (
    <View style={styles.form}>
      <SuccessBox text={t('referral.applySuccess')} />
      <Button title={t('nav.onboarding.done')} onPress={onClose} />
    </View>
  ) : (
    <Form of={form} button={t('referral.submitApplication')} onSubmit={form.submit}>
      <Body style={styles.intro}>{t('referral.partnerIntro')}</Body>
      <TextField
        label={t('referral.businessName')}
        placeholder={t('referral.businessNamePh')}
        autoCapitalize="words"
        value={form.name}
        onChangeText={form.setName}
      />
      <EmailField label={t('referral.contactEmail')} value={email} onChangeText={onEmail} />
      <TextField
        label={t('referral.website')}
        placeholder="https://"
        keyboardType="url"
        autoCorrect={false}
        value={form.website}
        onChangeText={form.setWebsite}
      />
    </Form>
  )
}

const styles = StyleSheet.create({
  form: { gap: spacing.lg, paddingTop: spacing.sm },
  intro: { lineHeight: 20 },
})
