/*
 * Lists the account's changes of tier, each with a pill for up or down, the two tier names and the
 * date. The card reads its own query and takes no props, so a parent can place it without knowing
 * whether there is anything to show.
 */
import { StyleSheet } from 'react-native'
import { phoneDate } from '#/core/format/time'
import { FirstRows } from '#/core/lists/FirstRows'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Body, Label, Pill, Title } from '#/core/ui/text'
import { vipTierLabel } from './tierRules'
import { tierHistoryQuery } from './vipQueries'

/** The user's changes of tier; renders nothing as long as there are none. */
export function HistoryCard() {
  const { t } = useTranslation()
  // Loading, a failure without data and an empty history all end up as an empty list, so the card
  // looks the same in these cases: absent. Whoever wants to tell of a failure must watch the
  // query.
  const history = useAccountQuery(tierHistoryQuery).data ?? []
  // This return has to stay below the hooks, which must run in the same order on every render.
  if (history.length === 0) return null
  // Two changes may bear the same time, so the index is part of the key. Two dashes stand in when
  // phoneDate gives nothing.
  return (
    <Card>
      <Title style={styles.title}>{t('content.fees.history.heading')}</Title>
      <FirstRows items={history}>
        {({ isUp, fromTier, toTier, createdAt }, index) => (
          <Row key={`${createdAt} ${index}`} style={styles.row}>
            <Pill
              tone={isUp ? 'up' : 'down'}
              text={isUp ? t('content.fees.history.up') : t('content.fees.history.down')}
              style={styles.pill}
            />
            <Body style={styles.change}>
              {t('content.fees.history.change', {
                from: vipTierLabel(fromTier, t),
                to: vipTierLabel(toTier, t),
              })}
            </Body>
            <Label>{phoneDate(createdAt) || '--'}</Label>
          </Row>
        )}
      </FirstRows>
    </Card>
  )
}

const styles = StyleSheet.create({
  title: { fontSize: 15, paddingBottom: spacing.sm },
  row: {
    gap: spacing.sm,
    paddingVertical: spacing.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  pill: { alignSelf: 'center' },
  change: { flex: 1, minWidth: 0 },
})
