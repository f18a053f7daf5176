import { Stack } from 'expo-router'
import { StyleSheet } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { Screen } from '#/core/ui/Screen'
import { Empty } from '#/core/ui/states'

/** Stands at the address of every screen that isn't written yet. It goes with the last of them. */
export function LaterScreen() {
  const { t } = useTranslation()
  return (
    <Screen style={styles.centre}>
      {/* Also where the screen to come will draw its own top: people have to get back. */}
      <Stack.Screen options={{ headerShown: true }} />
      <Empty
        title={t('common.comingSoon', 'Coming Soon')}
        text={t('common.notBuilt', 'This part of the app isn’t built yet.')}
      />
    </Screen>
  )
}

const styles = StyleSheet.create({ centre: { justifyContent: 'center' } })
