/*
 * Shows a week, Monday to Sunday, as seven discs under a heading with a count. Weekdays are
 * numbered from 0 for Monday throughout: the place in the list of days, the numbers in
 * `checkedDays` and the number worked out for today must all agree on this. Each disc is then
 * drawn from two questions, whether its day is checked and whether it is today.
 */
import { StyleSheet, View } from 'react-native'
import { IconCheckCircle } from '#/core/icons/icons'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Disc, Row } from '#/core/ui/layout'
import { Body, Label, Num } from '#/core/ui/text'
import { useClock } from '#/core/ui/useClock'
import { GlyphFlame } from './glyphs'

/**
 * The order matters, as the index is the number of the day; each entry also ends a text key, so
 * renaming one breaks its label.
 */
const days = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const

/** The days of this week on which the user has checked in. */
export function CheckinStrip({ checkedDays }: { checkedDays: number[] }) {
  const { t } = useTranslation()
  // `getDay` counts from Sunday as 0, in the device's time zone. Adding 6 modulo 7 moves the start
  // to Monday: Sunday gives 6, Monday (1 + 6) % 7 = 0, Wednesday 9 % 7 = 2.
  const today = useClock((now) => (new Date(now).getDay() + 6) % 7)
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <GlyphFlame size={20} color={colors.gold} />
        <Body style={styles.title}>{t('rewards.dailyCheckin')}</Body>
        <Num tone="gold" size={13}>
          {t('rewards.checkinStreakN', { n: checkedDays.length })}
        </Num>
      </Row>
      <Row between>
        {days.map((day, index) => {
          const checked = checkedDays.includes(index)
          // Being checked wins over being today: a checked today is a filled disc with a tick, and
          // just an unchecked one gets the gold ring.
          const isToday = index === today
          return (
            <View key={day} style={styles.day}>
              <Label style={styles.name}>{t(`earn.rewards.checkin.${day}`)}</Label>
              <Disc
                size={32}
                color={checked ? colors.gold : isToday ? 'transparent' : colors.surface}
                style={!checked && isToday && styles.today}
              >
                {checked ? (
                  <IconCheckCircle size={20} color={colors.black} />
                ) : (
                  <Num tone={isToday ? 'gold' : 'muted'} size={12}>
                    {String(index + 1)}
                  </Num>
                )}
              </Disc>
            </View>
          )
        })}
      </Row>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { gap: spacing.sm },
  title: { flex: 1, fontFamily: type.sansBold },
  day: { alignItems: 'center', gap: 6 },
  name: { fontSize: 11 },
  today: { borderWidth: 2, borderColor: colors.gold },
})
