/*
 * Draws the form with which a user applies to become a merchant, or a merchant edits the profile.
 * Draft, upload and sending belong to the `form` object from `useMerchantForm`; the components
 * here show its state and call its methods. `ApplicationForm` holds the text fields and decides
 * whether the button works, `Logo` handles the picture, and `Terms` adds the agreement and the
 * bond for those who aren't merchants yet.
 */
import { Image, Pressable, StyleSheet } from 'react-native'
import { notBelowZero } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { Agreement } from '#/core/inputs/TickBox'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { GoldNote } from '#/core/ui/states'
import { Label, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { FieldLabel } from '#/features/p2p/FieldLabel'
import { isReady, type MerchantEligibility } from './merchantQueries'
import { LONGEST_BIO, LONGEST_NAME } from './merchantRules'
import { pictureAddress } from './pictureAddress'
import type { MerchantForm } from './useMerchantForm'

interface ApplicationFormProps {
  /**
   * Changes the title, leaves out `Terms`, and frees the button from agreement and requirements.
   */
  isMerchant: boolean
  /** Undefined until the requirements are known. */
  requirements: MerchantEligibility | undefined
  /**
   * Adds a note below the form and nothing else: the button doesn't depend on it.
   */
  wasRejected: boolean
  form: MerchantForm
}

export function ApplicationForm({ isMerchant, requirements, wasRejected, form }: ApplicationFormProps) {
  const { t } = useTranslation()
  // Each field passes `change` only its own part of the draft, such as `{ bio: text }`.
  const { draft, change, agreed } = form
  // An applicant needs the tick as well as requirements that are known and met, so the button
  // stays off while they load. A merchant needs neither. For both, a name of nothing but blanks or
  // a running upload still blocks the button.
  const mayApply = isMerchant || (agreed && requirements !== undefined && isReady(requirements))
  // Each text serves twice, as the visible label and as the `aria-label` of its input, so that the
  // two can't drift apart.
  const [name, country, bio] = [
    t('p2p.merchant.apply.merchantName'),
    t('p2p.merchant.apply.country'),
    t('p2p.merchantApply.bio'),
  ]
  return (
    <Card style={styles.card}>
      <Title style={styles.title}>
        {t(isMerchant ? 'p2p.merchant.apply.editProfile' : 'p2p.merchant.apply.formTitle')}
      </Title>
      <Form
        of={form}
        button={form.title}
        disabled={draft.name.trim() === '' || form.uploading || !mayApply}
        onSubmit={form.submit}
      >
        <Logo form={form} />
        <Labelled label={<FieldLabel needed text={name} />}>
          <Input
            aria-label={name}
            placeholder={t('p2p.merchant.apply.namePlaceholder')}
            maxLength={LONGEST_NAME}
            value={draft.name}
            onChangeText={(text) => change({ name: text })}
          />
        </Labelled>
        <Labelled label={<FieldLabel optional text={country} />}>
          <Input
            aria-label={country}
            placeholder={t('p2p.merchant.apply.countryPlaceholder')}
            autoCapitalize="words"
            value={draft.country}
            onChangeText={(text) => change({ country: text })}
          />
        </Labelled>
        <Labelled
          label={<FieldLabel optional text={bio} />}
          note={
            <Label>
              {draft.bio.length}/{LONGEST_BIO}
            </Label>
          }
        >
          <Input
            multiline
            aria-label={bio}
            placeholder={t('p2p.merchant.apply.bioPlaceholder')}
            autoCapitalize="sentences"
            maxLength={LONGEST_BIO}
            value={draft.bio}
            onChangeText={(text) => change({ bio: text })}
            style={styles.bio}
          />
        </Labelled>
        {!isMerchant && <Terms form={form} requirements={requirements} />}
      </Form>
      {wasRejected && <Label style={styles.rejected}>{t('p2p.merchantApply.rejectedNote')}</Label>}
    </Card>
  )
}

/**
 * During an upload the picture can't be pressed and a text takes the place of the removal link, so
 * neither a second pick nor a removal can start from here. Otherwise the link shows only when the
 * draft has a logo.
 */
function Logo({ form }: { form: MerchantForm }) {
  const { t } = useTranslation()
  const { draft, preview, uploading, pickLogo, removeLogo } = form
  // The preview comes before the logo in the draft, and `||` skips it when it is empty. If neither
  // gives an address, the prompt to upload is shown in place of a picture.
  const uri = preview || pictureAddress(draft.logo)
  const label = t('p2p.merchant.apply.logo')
  return (
    <Labelled label={<FieldLabel optional text={label} />}>
      <Row style={styles.logoLine}>
        <Pressable
          role="button"
          aria-label={label}
          disabled={uploading}
          onPress={pickLogo}
          style={fades([styles.logo, uploading && styles.dimmed])}
        >
          {uri ? (
            <Image source={{ uri }} style={styles.picture} />
          ) : (
            <Label>{t('p2p.merchant.apply.tapUpload')}</Label>
          )}
        </Pressable>
        {uploading ? (
          <Label>{t('p2p.orderDetail.uploading')}</Label>
        ) : (
          draft.logo !== '' && (
            <TextLink danger role="button" title={t('auth.l3Upload.remove')} onPress={removeLogo} />
          )
        )}
      </Row>
    </Labelled>
  )
}

/**
 * Shown to applicants only. The tick is kept in `form`, where `mayApply` reads it.
 */
function Terms({ form, requirements }: Pick<ApplicationFormProps, 'form' | 'requirements'>) {
  const { t } = useTranslation()
  const { agreed, setAgreed } = form
  // Undefined until the requirements are known. The note about the bond is then left out, as it is
  // for a bond of 0.
  const required = requirements?.marginRequired
  // What remains of the available margin after the bond: 500 available and 200 required leave 300.
  // With 150 available the result is -50, which `notBelowZero` keeps from being shown as a
  // negative sum.
  const left = requirements?.marginAvailable.minus(requirements.marginRequired)
  return (
    <>
      <Agreement text={t('p2p.merchant.apply.terms')} agreed={agreed} onChange={setAgreed} />
      {required?.gt(0) && left && (
        <GoldNote
          title={t('p2p.merchant.apply.bondCharge', { amount: fmtAmount(required.toFixed(), 2) })}
          text={`${t('p2p.merchant.apply.bondAfter')}: ${fmtAmount(notBelowZero(left).toFixed(), 2)} USDT`}
        />
      )}
    </>
  )
}

/**
 * A radius of 36 is half of the 72 of the logo's sides, which makes it a circle, and `overflow`
 * cuts the square picture to it. `textAlignVertical` lets the bio begin at the top on Android.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  title: { fontSize: 15 },
  bio: { minHeight: 72, textAlignVertical: 'top' },
  logoLine: { gap: spacing.lg },
  logo: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 36,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  dimmed: { opacity: 0.5 },
  picture: { width: 72, height: 72 },
  rejected: { color: colors.red, textAlign: 'center', lineHeight: 17 },
})
