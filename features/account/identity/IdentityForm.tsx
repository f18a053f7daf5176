/*
 * Shows the form with which a user applies for verification, in one of two variants that the
 * configuration decides. In the redirect variant the user continues to a provider's page and sees
 * a note about it; otherwise the photos are uploaded here. Name, ID number and country are asked
 * in both. The values, uploads and sending live in useIdentityForm, and this component connects
 * them to the inputs.
 */
import { useQuery } from '@tanstack/react-query'
import { StyleSheet } from 'react-native'
import { TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { Body, Title } from '#/core/ui/text'
import { CountryField } from './CountryField'
import { DocumentSlot } from './DocumentSlot'
import { kycConfigQuery, type KycDetail } from './identityQueries'
import { isRedirect, providerLabel } from './identityRules'
import { PHOTOS, useIdentityForm } from './useIdentityForm'

interface IdentityFormProps {
  /**
   * Undefined if the details could not be read; the form is shown even then.
   */
  detail: KycDetail | undefined
  rejected: boolean
  readAgain: () => Promise<unknown>
}

export function IdentityForm({ detail, rejected, readAgain }: IdentityFormProps) {
  const { t } = useTranslation()
  // Undefined until the configuration is read, so the form can change its variant once it arrives.
  const config = useQuery(kycConfigQuery).data
  const redirect = isRedirect(config)
  // An empty label falls back to a general wording, so the button and the note still name someone.
  const provider = providerLabel(config) || t('account.kyc.theProvider')
  const form = useIdentityForm({ detail, redirect, readAgain })
  // The redirect comes first: a rejected user who is sent to a provider sees 'verifyTitle', not
  // 'resubmit'.
  const heading = redirect ? 'verifyTitle' : rejected ? 'resubmit' : 'formTitle'
  return (
    <Card style={styles.card}>
      <Title>{t(`account.kyc.${heading}`)}</Title>
      <Form
        of={form}
        button={redirect ? t('account.kyc.continueToProvider', { provider }) : t('account.kyc.submit')}
        disabled={form.uploading}
        onSubmit={form.submitKyc}
      >
        <TextField
          label={t('account.kyc.realNameLabel')}
          placeholder={t('account.kyc.realNamePlaceholder')}
          autoCapitalize="words"
          autoComplete="name"
          autoCorrect={false}
          value={form.value('realName')}
          onChangeText={form.type('realName')}
        />
        <TextField
          label={t('account.kyc.idNumberLabel')}
          placeholder={t('account.kyc.idNumberPlaceholder')}
          autoCorrect={false}
          spellCheck={false}
          value={form.value('idCard')}
          onChangeText={form.type('idCard')}
        />
        <CountryField country={form.value('country')} onChange={form.type('country')} />
        {redirect ? (
          <Body style={styles.note}>{t('account.kyc.redirectNote', { provider })}</Body>
        ) : (
          PHOTOS.map((photo) => (
            <DocumentSlot
              key={photo}
              required={photo === 'front'}
              slot={form.photo(photo)}
              title={t(`account.kyc.${photo}Title`)}
              prompt={t('account.kyc.tapToUpload')}
              hint={t('account.kyc.fileHint')}
              onChoose={() => form.pickImage(photo)}
              onRemove={() => form.remove(photo)}
            />
          ))
        )}
      </Form>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  note: { lineHeight: 20 },
})
