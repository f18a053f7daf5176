/*
 * Lists past rewards as cards, each with what it was and when on the left, and the amount and
 * status on the right. An empty history is answered with a message; otherwise the records go to
 * `FirstRows`, which calls back with each record and its index for the card to draw. Records are
 * shown in the order they arrive.
 */
import { StyleSheet, View } from 'react-native'
import { fmtCoins } from '#/core/format/numbers'
import { IconGift } from '#/core/icons/icons'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { colors, radius, spacing, type } from '#/core/theme/theme'
import { Card, Disc, Row } from '#/core/ui/layout'
import { Empty } from '#/core/ui/states'
import { Body, Label, Num, Pill } from '#/core/ui/text'
import type { RewardHistoryItem } from './rewardRecords'

export function HistoryTab({ history }: { history: RewardHistoryItem[] }) {
  const { t } = useTranslation()
  if (history.length === 0) return <Empty text={t('rewards.noHistory')} />
  // The index is part of the key, so two records with the same id do not clash. `type` is renamed
  // to `kind` because the theme's `type` is already imported under that name. An empty date or
  // status leaves its element out instead of showing a blank label or pill.
  return (
    <FirstRows items={history}>
      {({ id, type: kind, date, amount, unit, status }, index) => (
        <Card key={`${id} ${index}`} style={styles.card}>
          <Row style={styles.row}>
            <Disc size={38} color={colors.goldMuted} style={styles.tile}>
              <IconGift size={20} color={colors.gold} />
            </Disc>
            <View style={styles.names}>
              <Body numberOfLines={1} style={styles.kind}>
                {kind}
              </Body>
              {date !== '' && <Label>{date}</Label>}
            </View>
            <View style={styles.figures}>
              <Num tone="gold">
                +{fmtCoins(amount, 4)} {unit}
              </Num>
              {status !== '' && <Pill tone="up" text={status} style={styles.status} />}
            </View>
          </Row>
        </Card>
      )}
    </FirstRows>
  )
}

/**
 * The names take the space left over and may shrink, so a long kind is cut off at one line and
 * does not push the amount out of the card.
 */
const styles = StyleSheet.create({
  card: { padding: spacing.md },
  row: { gap: spacing.md },
  tile: { borderRadius: radius.md },
  names: { flex: 1, minWidth: 0, gap: 2 },
  kind: { fontFamily: type.sansBold },
  figures: { alignItems: 'flex-end', gap: 4 },
  status: { alignSelf: 'flex-end' },
})
