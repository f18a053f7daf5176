/*
 * Frames a short list of recent records in a card with a title, a link to all records and a button
 * that reads them again. The caller brings the query and the way to draw one record; QueryView
 * decides between loading, failure, emptiness and rows, and FirstRows receives the records that
 * were read.
 */
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { readAgain } from '#/core/ui/pullToRefresh'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Loading } from '#/core/ui/states'
import { Pill, Title, type NumTone } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'

/**
 * `Movement` is whatever the query yields; the card itself looks at no field of it and leaves that
 * to `keyOf` and `renderRow`.
 */
interface RecentCardProps<Movement> {
  title: string
  /** The tab of the records that "View all" opens; without one there is no link. */
  tab?: 'deposit' | 'withdraw'
  query: Reading<Movement[]>
  failedText?: string
  empty: ReactNode
  /**
   * The index is there for records that have nothing unique of their own to serve as a key.
   */
  keyOf: (movement: Movement, index: number) => string
  renderRow: (movement: Movement) => ReactNode
}

/** The latest deposits, withdrawals or orders, below the form for the next one. */
export function RecentCard<Movement>(props: RecentCardProps<Movement>) {
  // What remains in `states`, namely `failedText` and `empty`, goes on to QueryView unchanged. A
  // prop added to the card later has to be taken out here, or it ends up there too.
  const { title, tab, query, keyOf, renderRow, ...states } = props
  const { t } = useTranslation()
  return (
    <Card style={styles.card}>
      <Row between style={styles.head}>
        <Title style={styles.title}>{title}</Title>
        <Row style={styles.links}>
          {tab && (
            <TextLink
              title={t('p2p.dashboard.viewAll')}
              onPress={() => router.push(`/wallet/records?tab=${tab}`)}
            />
          )}
          <TextLink
            role="button"
            title={t('wallet.deposit.refresh')}
            onPress={() => void readAgain(query.refetch)}
          />
        </Row>
      </Row>
      <QueryView query={query} loading={<Loading pad={24} />} {...states}>
        {(movements) => (
          <FirstRows items={movements}>
            {(movement, index) => (
              <View key={keyOf(movement, index)} style={styles.entry}>
                {index > 0 && <Divider />}
                {renderRow(movement)}
              </View>
            )}
          </FirstRows>
        )}
      </QueryView>
    </Card>
  )
}

interface RecentRowProps {
  status: { tone: NumTone; text: string }
  children: ReactNode
}

/**
 * A row that `renderRow` can return: the caller's lines on the left, which shrink when space is
 * short, and the status pill on the right.
 */
export const RecentRow = ({ status, children }: RecentRowProps) => (
  <Row between style={styles.row}>
    <View style={styles.what}>{children}</View>
    <Pill {...status} />
  </Row>
)

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  head: { flexWrap: 'wrap', columnGap: spacing.md, rowGap: spacing.xs },
  title: { flexShrink: 1, fontSize: 15 },
  links: { gap: spacing.lg },
  entry: { gap: spacing.md },
  row: { gap: spacing.sm },
  what: { flexShrink: 1, gap: 2 },
})
