/*
 * Draws one log-in with its name, place and last activity, and a chip that ends it. What to show
 * is decided by the session rules from the session and `now`; ending it is left to the `logOut`
 * that the list shares among its cards, so the card keeps no state of its own.
 */
import { StyleSheet, View } from 'react-native'
import { exactNumber } from '#/core/answers/readAnswer'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card } from '#/core/ui/layout'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import { fmtMoment, moment } from '#/features/account/accountTime'
import { ActionChip } from '#/features/account/ActionChip'
import { sessionActivity, sessionName, sessionPlace, type DeviceSession } from './sessionRules'
import type { useLogOutDevices } from './useLogOutDevices'

interface SessionCardProps {
  session: DeviceSession
  /**
   * In milliseconds, like `lastSeen`, as the two are subtracted from each other.
   */
  now: number
  /**
   * `busy` disables the chip on every card, while `isEnding` changes the wording only on the card
   * whose session is being ended.
   */
  logOut: ReturnType<typeof useLogOutDevices>
}

export function SessionCard({ session, now, logOut }: SessionCardProps) {
  const { t } = useTranslation()
  const { current, lastSeen } = session
  // The name is an empty text, not undefined, when device, system and browser are all missing,
  // hence `||`. A device `Phone` with the system `Android` and no browser reads `Phone · Android`.
  const name = sessionName(session) || t('account.devices.unknownDevice')
  const place = sessionPlace(session)
  // Decides two things below: `inactive` fades the name, and `now` puts words in place of the
  // time. Otherwise the time last seen is shown, or `--` if it is no proper number.
  const activity = sessionActivity(session, now)
  return (
    <Card style={[styles.card, current === true && styles.current]}>
      <View style={styles.words}>
        <Body numberOfLines={2} style={[styles.name, activity === 'inactive' && styles.gone]}>
          {name}
        </Body>
        {current === true && <Pill tone="up" text={t('account.devices.current')} />}
        {place !== '' && (
          <Num numberOfLines={1} tone="muted" size={12} weight="500">
            {place}
          </Num>
        )}
        {activity === 'now' ? (
          <Label style={styles.now}>{t('account.devices.activeNow', 'Active now')}</Label>
        ) : (
          <Label>
            {t('account.devices.lastActive')}: {exactNumber(lastSeen) ? fmtMoment(lastSeen, moment) : '--'}
          </Label>
        )}
      </View>
      <ActionChip
        tone="red"
        text={t(logOut.isEnding(session) ? 'account.devices.revoking' : 'account.devices.revoke')}
        label={`${t('account.devices.revoke')}: ${name}`}
        disabled={logOut.busy}
        onPress={() => logOut.revokeSession(session)}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  current: { borderWidth: 1, borderColor: colors.green },
  words: { flex: 1, minWidth: 0, gap: 6 },
  name: { fontFamily: type.sansBold },
  // Only the name is faded: the smaller text could not be read any more.
  gone: { opacity: 0.7 },
  now: { color: colors.green },
})
