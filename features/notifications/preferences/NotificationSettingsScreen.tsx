/*
 * Shows a card of switches for each category of notifications that can be muted, one switch per
 * channel. The hook supplies the stored preferences, the change under way and the function that
 * sends a new one; this screen keeps no state of its own. Security has a card without switches,
 * which says that its alerts are locked on.
 */
import { Fragment } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { IconShield } from '#/core/icons/icons'
import { Switch } from '#/core/inputs/Switch'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Disc, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { Body, Label, Title } from '#/core/ui/text'
import { PREF_CATEGORIES, PREF_CHANNELS, type PrefCategory } from './preferenceRules'
import { useNotificationPrefs } from './useNotificationPrefs'

export function NotificationSettingsScreen() {
  const { t } = useTranslation()
  const title = t('account.notifications.prefs.title')
  return (
    <SignedOutGate variant="profile" headerTitle={title} title={title}>
      <Screen edges={['bottom']}>
        <ScrollView contentContainerStyle={styles.content}>
          <Body style={styles.hint}>{t('account.notifications.prefs.hint')}</Body>
          <Preferences />
        </ScrollView>
      </Screen>
    </SignedOutGate>
  )
}

/**
 * The hook is called here and not in the screen above, so the preferences are queried when this
 * part is mounted inside the gate.
 */
function Preferences() {
  const { t } = useTranslation()
  // `asChosen` lays the pending change over the stored flags, so a switch turns before the answer
  // is there. `saving` disables every switch meanwhile, since the hook keeps track of one change
  // at a time.
  const { prefs, saving, asChosen, change } = useNotificationPrefs()
  // Promotions have no tab in the notification list, so their name has a text of its own; the
  // other categories share the names of the tabs.
  const nameOf = (category: PrefCategory) =>
    category === 'promotions'
      ? t('account.notifications.prefs.promotions')
      : t(`account.notifications.tabs.${category}`)
  // The label of a switch names category and channel together, because the same channel names
  // return on each card.
  return (
    <QueryView query={prefs} failedText={t('account.notifications.prefs.loadFailed')}>
      {(flags) => (
        <>
          {PREF_CATEGORIES.map((category) => (
            <Card key={category} style={styles.card}>
              <Title>{nameOf(category)}</Title>
              {PREF_CHANNELS.map((channel, place) => (
                <Fragment key={channel}>
                  {place > 0 && <Divider />}
                  <Row between style={styles.row}>
                    <Body>{t(`account.notifications.prefs.${channel}`)}</Body>
                    <Switch
                      label={`${nameOf(category)}: ${t(`account.notifications.prefs.${channel}`)}`}
                      on={asChosen(flags)[category][channel]}
                      disabled={saving}
                      onChange={(on) => change(category, channel, on)}
                    />
                  </Row>
                </Fragment>
              ))}
            </Card>
          ))}
          <Card style={styles.security}>
            <Disc size={40}>
              <IconShield size={20} color={colors.green} />
            </Disc>
            <View style={styles.words}>
              <Title>{t('account.notifications.tabs.security')}</Title>
              <Label>{t('account.notifications.prefs.securityLocked')}</Label>
            </View>
          </Card>
        </>
      )}
    </QueryView>
  )
}

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  hint: { color: colors.textSecondary, lineHeight: 20 },
  card: { paddingVertical: spacing.md },
  row: { minHeight: 48 },
  security: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  words: { flex: 1, gap: 2 },
})
