import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { TextLink } from '#/core/ui/TextLink'

/** For those who have lost what a step asks for: the authenticator, the mailbox. `busy`: the step's form is being sent. */
export function HelpLink({ busy }: { busy: boolean }) {
  const { t } = useTranslation()
  return (
    <TextLink
      size="md"
      lead={t('support.loginTitle')}
      title={t('account.help.title')}
      // The error above goes with the press, and all moves up: a second tap would hit this link.
      disabled={busy}
      onPress={() => router.push('/help')}
      style={styles.centred}
    />
  )
}

const styles = StyleSheet.create({ centred: { alignSelf: 'center' } })
