/*
 * Shows the user's invitation code and the ways to pass it on. CodeCard settles which code to
 * show, from the query or the session, and mounts Sharing once there is one. Sharing derives the
 * link, the message and the share addresses from that single code, so the QR code, the copied
 * texts and the share targets agree. Copying is confirmed by a toast, while sharing and opening a
 * link report nothing back.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { BRAND, registrationPage, TELEGRAM_ORIGIN, WHATSAPP_ORIGIN, X_ORIGIN } from '#/core/api/config'
import { IconCopy, IconUsers } from '#/core/icons/icons'
import { copyText } from '#/core/platform/clipboard'
import { openLink } from '#/core/platform/links'
import { shareText } from '#/core/platform/shareText'
import { useSession } from '#/core/session/session'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { fades } from '#/core/ui/fades'
import { Card, Labelled, Row } from '#/core/ui/layout'
import { QrCode } from '#/core/ui/QrCode'
import { isFirstRead } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Body, Label, Num, Title } from '#/core/ui/text'
import { notifySuccess } from '#/core/ui/toast'
import { codeQuery } from '#/features/referral/referralQueries'
import { shareAddresses } from '#/features/referral/referralRules'

export function CodeCard() {
  const { t } = useTranslation()
  // The session may already hold the code, and then it shows at once, without waiting for the
  // query.
  const known = useSession(({ user }) => readText(user?.promotionCode))
  const query = useAccountQuery(codeQuery)
  // The query's answer wins as soon as there is one, even an empty one, because `??` passes over
  // only null and undefined.
  const code = query.data ?? known
  // An empty code can mean two things: on the first read it is still awaited and the spinner
  // shows, later it means that there is none. A known code is tested first, so it stays on screen
  // whatever the query is doing.
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <IconUsers size={20} color={colors.green} />
        <Title style={styles.title}>{t('referral.yourCode')}</Title>
      </Row>
      {code !== '' ? (
        <Sharing code={code} />
      ) : isFirstRead(query) ? (
        <Loading pad={16} />
      ) : (
        <Body style={styles.text}>{t('referral.noCode')}</Body>
      )}
    </Card>
  )
}

/**
 * The addresses built from these are read back below under the same three keys.
 */
const origins = { x: X_ORIGIN, telegram: TELEGRAM_ORIGIN, whatsapp: WHATSAPP_ORIGIN }

/**
 * Expects a code that isn't empty; CodeCard checks this before mounting it, as the link and the
 * texts are built from the code unchecked.
 */
function Sharing({ code }: { code: string }) {
  const { t } = useTranslation()
  const link = registrationPage(code)
  // Holds the link inside its text and is copied or shared whole. The addresses below use another
  // text, which names the code, and take the link as a value of its own.
  const message = t('referral.shareMessage', { brand: BRAND, link })
  const addresses = shareAddresses(origins, t('referral.shareText', { brand: BRAND, code }), link)

  // The toast waits for the copy to finish, and it has the same words for the code, the link and
  // the message.
  const copy = (text: string) => void copyText(text).then(() => notifySuccess(t('referral.copiedDesc')))
  // A rejected share ends here in silence, so it doesn't surface as an unhandled rejection;
  // opening a link does the same.
  const share = () => void shareText(message).catch(() => {})
  // Takes the address first and returns the press handler, so calling it while rendering opens
  // nothing yet.
  const open = (address: string) => () => void openLink(address).catch(() => {})
  return (
    <>
      <Pressable
        role="button"
        aria-label={ofSubject(t('common.copy'), code, t)}
        onPress={() => copy(code)}
        style={fades(styles.code)}
      >
        <Num fits size={26} weight="700" style={styles.codeText}>
          {code}
        </Num>
        <IconCopy size={20} />
      </Pressable>
      <QrCode text={link} size={168} label={link} />
      <Label style={styles.centred}>{t('referral.scanToJoin')}</Label>
      <Labelled label={t('referral.shareLink')}>
        <Pressable
          role="button"
          aria-label={ofSubject(t('common.copy'), link, t)}
          onPress={() => copy(link)}
          style={fades(styles.box)}
        >
          <Body numberOfLines={1} style={styles.grows}>
            {link}
          </Body>
          <IconCopy size={18} />
        </Pressable>
      </Labelled>
      <Labelled label={t('referral.sharePreviewLabel')}>
        <Pressable role="button" onPress={() => copy(message)} style={fades(styles.box)}>
          <Body style={[styles.grows, styles.text]}>{message}</Body>
        </Pressable>
      </Labelled>
      <Row style={styles.buttons}>
        <Button
          variant="outline"
          title={t('social.referral.share.copyLink')}
          onPress={() => copy(link)}
          style={styles.button}
        />
        <Button title={t('earn.giftCards.myCards.share')} onPress={share} style={styles.button} />
      </Row>
      <Labelled label={t('referral.shareOn')}>
        <View style={styles.targets}>
          <Target title={t('referral.share.twitter')} onPress={open(addresses.x)} />
          <Target title={t('earn.launchpad.telegram')} onPress={open(addresses.telegram)} />
          <Target title={t('earn.giftCards.share.whatsapp')} onPress={open(addresses.whatsapp)} />
          <Target title={t('referral.share.copyMessage')} onPress={() => copy(message)} />
        </View>
      </Labelled>
    </>
  )
}

const Target = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <Button size="sm" variant="outline" title={title} onPress={onPress} style={styles.target} />
)

/**
 * With a basis of 30% at most three share targets fit in a row; the rest wrap and grow to fill
 * theirs. The zero minWidth on `grows` lets a long link shrink and be cut to its one line, which
 * leaves room for the icon.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.sm },
  title: { fontSize: 15 },
  text: { lineHeight: 20 },
  code: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
  },
  codeText: { flexShrink: 1, letterSpacing: 4 },
  centred: { textAlign: 'center' },
  box: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  grows: { flex: 1, minWidth: 0 },
  buttons: { gap: spacing.md },
  button: { flex: 1 },
  targets: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  target: { flexGrow: 1, flexBasis: '30%', paddingHorizontal: spacing.sm },
})
