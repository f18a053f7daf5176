/*
 * Shown while the app acts as a sub-account: explains the state and offers one button back to the
 * master. A press runs the action, which asks the server to switch back and hands the answer to
 * turnTo. That establishes the session from the token, after which SubAccountsScreen shows the
 * master's view.
 */
import { ScrollView, StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { ApiError, apiPost } from '#/core/api/client'
import { IconUser } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Body, Title } from '#/core/ui/text'
import { turnTo } from './subQueries'

/** All that a sub-account can do here is to give the app back to its master. */
export function SubSession() {
  const { t } = useTranslation()
  // An answer without a token changes nothing, and neither does one that comes while the user is
  // logging out, because turnTo checks both.
  const back = useAction({
    name: 'sub-accounts',
    safeToRepeat: true,
    title: () => t('subaccount.switchBack'),
    send: () => apiPost('/uc/sub/switch-back'),
    onSuccess: turnTo,
    failureText: 'Switch failed',
    // An ApiError gets no text from here. Any other failure, such as an unexpected exception, is
    // given the plain "Switch failed".
    onFailure: (failure) => (failure instanceof ApiError ? undefined : 'Switch failed'),
  })
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Card style={styles.card}>
        <IconUser size={32} color={colors.gold} />
        <Title style={styles.centred}>{t('subaccount.actingAsSub')}</Title>
        <Body style={[styles.centred, styles.hint]}>{t('subaccount.actingHint')}</Body>
        <Button
          title={t('subaccount.switchBack')}
          loading={back.busy}
          onPress={() => back.run(undefined)}
          style={styles.button}
        />
      </Card>
      <ErrorBox text={back.problem} />
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.lg },
  card: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.xl },
  centred: { textAlign: 'center' },
  hint: { color: colors.textSecondary, lineHeight: 20 },
  button: { alignSelf: 'stretch', marginTop: spacing.sm },
})
