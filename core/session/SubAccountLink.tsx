import { router } from 'expo-router'
import { StyleSheet } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { useTranslation } from '#/core/texts/i18n'
import { TextLink } from '#/core/ui/TextLink'
import { useSession } from './session'
import { useActsAsSub } from './subAccount'

/** Says that money and settings are those of a sub-account, and leads to the way back. Nothing for a master. */
export function SubAccountLink() {
  const { t } = useTranslation()
  const id = useSession(({ user }) => readText(user?.id))
  if (!useActsAsSub()) return null
  return (
    <TextLink
      title={`${t('subaccount.actingAsSub')}${id && ` #${id}`} →`}
      onPress={() => router.push('/sub-accounts')}
      style={styles.link}
    />
  )
}

const styles = StyleSheet.create({ link: { alignSelf: 'flex-start' } })
