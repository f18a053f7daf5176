/*
 * Draws one competition as a card, with its kind, status, prize, participants and days, and a line
 * for joining below. The details form one large button that calls `onOpen`. `JoinLine` lies
 * outside it, so that a press on Join doesn't open the leaderboard too. `canJoin` decides whether
 * that line is there at all, and the line then chooses between a notice, a disabled button and one
 * that acts.
 */
import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { formatTime, shortDay } from '#/core/format/time'
import { useTranslation, type TFunction, type TextKey } from '#/core/texts/i18n'
import { bothInReadingOrder } from '#/core/texts/readingOrder'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { Body, Label, Num, Pill, type NumTone } from '#/core/ui/text'
import type { CompetitionItem, CompetitionStatus, CompetitionType } from './competitionRecords'
import { canJoin } from './competitionRules'
import { useJoinCompetition } from './useJoinCompetition'

/**
 * A `Record` over the whole union: a type added there without a text here fails the type check
 * instead of leaving a card without its label.
 */
const types: Record<CompetitionType, TextKey> = {
  pnl: 'trading.orders.cols.pnl',
  roi: 'social.competitions.card.typeRoi',
  volume: 'home.pulse.markets.volume',
}
/**
 * The card reads `tone` and `key` from the entry without a fallback, so a record's status has to
 * be one of these before it gets here.
 */
const statuses: Record<CompetitionStatus, { key: TextKey; tone: NumTone }> = {
  live: { key: 'competitions.status.live', tone: 'up' },
  upcoming: { key: 'competitions.status.upcoming', tone: 'gold' },
  completed: { key: 'competitions.status.completed', tone: 'up' },
  ended: { key: 'competitions.status.ended', tone: 'plain' },
}

/**
 * A time of 0 stands for a day that isn't known. Formatted as a date, it would show up as one
 * around the start of 1970.
 */
const writeDay = (ms: number) => (ms === 0 ? '--' : formatTime(ms, shortDay))

/**
 * A `maxPayout` takes the place of the pool and is worded as "up to": with a pool of 1000 and a
 * payout of 500, the card speaks of 500. Only undefined falls back to the pool, so a payout of 0
 * is still shown as one.
 */
function writePrize({ maxPayout, prizePool, prizeUnit }: CompetitionItem, t: TFunction): string {
  const sum = `${fmtAmount(maxPayout ?? prizePool, 2)} ${prizeUnit}`
  return maxPayout === undefined ? sum : t('competitions.prizeUpTo', { prize: sum })
}

interface CompetitionCardProps {
  competition: CompetitionItem
  onOpen: () => void
}

export function CompetitionCard({ competition, onOpen }: CompetitionCardProps) {
  const { t } = useTranslation()
  // With a `maxParticipants` of 0 the card shows the number of participants alone. With 40 of 100
  // it shows both figures, in the order in which the language is read.
  const { name, participants, maxParticipants, startMs, endMs } = competition
  const status = statuses[competition.status]
  return (
    <Card style={styles.card}>
      <PressableRow role="button" onPress={onOpen} style={styles.top}>
        <Row between style={styles.row}>
          <View style={styles.names}>
            <Body numberOfLines={1} style={styles.name}>
              {name}
            </Body>
            <Label>{t(types[competition.type])}</Label>
          </View>
          <Pill tone={status.tone} text={t(status.key)} />
        </Row>
        <Row between style={styles.row}>
          <View style={styles.names}>
            <Label>{t('competitions.prizePool')}</Label>
            <Num fits tone="gold" size={16} weight="700">
              {writePrize(competition, t)}
            </Num>
          </View>
          <View style={styles.end}>
            <Label>{t('earn.launchpad.participants')}</Label>
            <Num>
              {maxParticipants > 0
                ? bothInReadingOrder(fmtAmount(participants, 0), fmtAmount(maxParticipants, 0))
                : fmtAmount(participants, 0)}
            </Num>
          </View>
        </Row>
        <Row between style={styles.row}>
          <Label>
            {writeDay(startMs)} → {writeDay(endMs)}
          </Label>
          <Label style={styles.link}>{t('competitions.viewLeaderboard')}</Label>
        </Row>
      </PressableRow>
      {canJoin(competition) && <JoinLine competition={competition} />}
    </Card>
  )
}

function JoinLine({ competition }: { competition: CompetitionItem }) {
  const { t } = useTranslation()
  const { signedIn, busy, start } = useJoinCompetition(competition)
  // Comes before the plain joined case, because a disqualified trader has joined too and would
  // otherwise just see the disabled button.
  if (competition.joined && competition.disqualified)
    return <Body style={styles.ruledOut}>{t('social.competitions.featured.disqualified')}</Body>
  if (competition.joined) return <Button disabled variant="outline" title={t('competitions.joined')} />
  // A guest sees the login text, but the press runs the same `start`: the hook has to deal with
  // both cases.
  const title = signedIn ? t('competitions.join') : t('common.login')
  // Several cards can show the same title at once, so the label adds the competition's name to
  // tell their buttons apart.
  return <Button title={title} label={`${title}: ${competition.name}`} loading={busy} onPress={start} />
}

/**
 * `minWidth: 0` lets the column of names shrink below the width of its text, so a long name is cut
 * to its one line and doesn't push the status out of the card.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.md },
  top: { gap: spacing.md },
  row: { gap: spacing.md, alignItems: 'flex-start' },
  names: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontFamily: type.sansBold, fontSize: 15 },
  end: { alignItems: 'flex-end', gap: 2 },
  link: { color: colors.green, fontFamily: type.sansBold },
  ruledOut: { color: colors.red, fontFamily: type.sansBold, textAlign: 'center' },
})
