/*
 * Lays out the claiming of a gift card: a banner, the card code, a preview of the card once it has
 * been looked up, and the secret key. Values, setters and the submit action all come from `form`,
 * and nothing is stored here. Text typed into a field goes to the form and returns as the field's
 * value, so what the user sees is what the form has accepted.
 */
import { LinearGradient } from 'expo-linear-gradient'
import { StyleSheet } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { Form } from '#/core/inputs/Form'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, radius, spacing, type } from '#/core/theme/theme'
import { Announced } from '#/core/ui/Announced'
import { Card, Labelled } from '#/core/ui/layout'
import { Label, Num, Text } from '#/core/ui/text'
import { styleOf } from '#/features/gift-cards/giftCardDesigns'
import type { GiftCardLookup } from '#/features/gift-cards/giftCardRecords'
import { senderName, writeCardCode } from '#/features/gift-cards/giftCardRules'
import type { ClaimForm } from './useClaimCard'

/**
 * Guests can fill in the form as well. Their button is labelled as a login, but it calls the same
 * `doClaim`, so that function has to deal with both cases.
 */
export function ClaimTab({ form }: { form: ClaimForm }) {
  const { t } = useTranslation()
  const { preview } = form
  // The code field shows what `writeCardCode` makes of the stored code, and each change hands the
  // whole shown text to `setCode`. The setter therefore has to accept whatever the formatter
  // writes, such as separators between groups.
  return (
    <>
      <Banner />
      <Card style={styles.card}>
        <Form
          of={form}
          button={form.signedIn ? t('earn.giftCards.myCards.claimModalTitle') : t('common.login')}
          disabled={!form.ready}
          onSubmit={form.doClaim}
        >
          <Labelled label={t('giftCards.claim.cardCode')}>
            <Input
              aria-label={t('giftCards.claim.cardCode')}
              value={writeCardCode(form.code)}
              onChangeText={form.setCode}
              // A keyboard with suggestions would write a letter twice when the app changes it to a capital.
              keyboardType="visible-password"
              autoCapitalize="characters"
              autoCorrect={false}
              placeholder="XXXX-XXXX-XXXX-XXXX-XXXX-XXXX-XXXX-XXXX"
              style={[font.mono, styles.code]}
            />
            <Label style={styles.hint}>{t('giftCards.claim.cardCodeHint')}</Label>
          </Labelled>
          {preview && <Preview card={preview} />}
          <Labelled label={t('giftCards.claim.secretKey')}>
            <Input
              aria-label={t('giftCards.claim.secretKey')}
              value={form.secretKey}
              // Not `maxLength`: it would cut a pasted key before its blanks are taken out.
              onChangeText={form.setSecretKey}
              keyboardType="number-pad"
              autoComplete="off"
              autoCorrect={false}
              maxFontSizeMultiplier={1.3}
              placeholder="000000000000"
              style={[font.mono, styles.secret]}
            />
            <Label style={styles.hint}>{t('giftCards.claim.secretKeyHint')}</Label>
          </Labelled>
        </Form>
      </Card>
    </>
  )
}

/**
 * Uses the gradient of the "congrats" design, the same one as the sample card at the top of the
 * screen.
 */
function Banner() {
  const { t } = useTranslation()
  return (
    <LinearGradient
      colors={styleOf('congrats', 'congrats').gradient}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.banner}
    >
      <Text style={styles.emoji}>🎁</Text>
      <Text role="heading" style={styles.title}>
        {t('giftCards.claim.title')}
      </Text>
      <Text style={styles.subtitle}>{t('giftCards.claim.subtitle')}</Text>
    </LinearGradient>
  )
}

/**
 * `closed` is a flag and a text key in one. When it is set, the amount is muted and the text tells
 * why; otherwise the amount has the tone of a gain.
 */
function Preview({ card }: { card: GiftCardLookup }) {
  const { t } = useTranslation()
  // `??` replaces only null and undefined, so `senderName` has to give one of these, not an empty
  // text, for a sender without a name.
  const name = senderName(card.senderNickname) ?? t('earn.giftCards.myCards.anonymous')
  // The preview appears while the user is still in the code field, so it is wrapped in `Announced`
  // and not in a plain view.
  return (
    <Announced style={styles.preview}>
      <Label>{t('giftCards.claim.from', { name })}</Label>
      <Num fits tone={card.closed ? 'muted' : 'up'} size={22} weight="700">
        {fmtAmount(card.amount)} {card.coin}
      </Num>
      {card.message !== '' && <Label style={styles.message}>“{card.message}”</Label>}
      {card.closed && <Label style={styles.warning}>{t(card.closed)}</Label>}
    </Announced>
  )
}

/**
 * The banner's texts have a fixed white, because they stand on a gradient that comes from the card
 * design and not from the theme's surfaces. The preview box does use theme colours.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.lg },
  code: { fontSize: 11 },
  hint: { fontSize: 11, lineHeight: 15 },
  secret: { textAlign: 'center', fontFamily: type.monoBold, fontSize: 20, letterSpacing: 3 },
  banner: { alignItems: 'center', gap: 6, padding: spacing.lg, borderRadius: radius.xl },
  emoji: { fontSize: 34 },
  title: { color: '#ffffff', fontFamily: type.heading, fontSize: 18 },
  subtitle: { color: '#ffffff', fontSize: 13, lineHeight: 18, textAlign: 'center' },
  preview: {
    alignItems: 'center',
    gap: 4,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  message: { fontStyle: 'italic', textAlign: 'center' },
  warning: { color: colors.gold, textAlign: 'center' },
})
