/*
 * Renders the reviews of a trader from a paged query owned by the caller. The pages are joined
 * into one list and passed through `QueryView`, which covers loading, failure and no reviews.
 * Below the rows stands either a retry for a later page that failed or a button for the next page,
 * and neither once the last page is in.
 */
import { StyleSheet, View } from 'react-native'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Disc, Row } from '#/core/ui/layout'
import { isUnread, QueryView, withData, type Reading } from '#/core/ui/QueryView'
import { LoadFailed } from '#/core/ui/states'
import { Body, Label } from '#/core/ui/text'
import type { TraderReview } from './traderRecord'

interface ReviewsProps {
  /**
   * Just the parts of an infinite query used here, so the caller can pass its own query without
   * this component knowing the page type in full.
   */
  query: Reading<{ pages: { reviews: TraderReview[] }[] }> & {
    hasNextPage: boolean
    isFetchingNextPage: boolean
    isFetchNextPageError: boolean
    fetchNextPage: () => unknown
  }
}

export function Reviews({ query }: ReviewsProps) {
  const { t } = useTranslation()
  const { data, hasNextPage, isFetchingNextPage, isFetchNextPageError, fetchNextPage } = query
  // Pages are fetched at different moments and may overlap, so repeats are dropped by id. Without
  // data this stays undefined and not an empty list, which keeps "not read yet" apart from "no
  // reviews".
  const reviews =
    data &&
    withoutRepeats(
      data.pages.flatMap((page) => page.reviews),
      ({ id }) => id,
    )
  const failedText = t('mobile.p2p.reviewsLoadError')
  // Rows with an empty id take their index as key, which holds steady while new pages are added at
  // the end. The retry is held back while `isUnread` holds, since `QueryView` then shows the
  // failure and the same text would appear twice.
  return (
    <>
      <QueryView query={withData(query, reviews)} failedText={failedText} empty={t('p2p.trader.noReviews')}>
        {(rows) => rows.map((review, index) => <Review key={review.id || index} review={review} />)}
      </QueryView>
      {isFetchNextPageError && !isUnread(query) ? (
        <LoadFailed text={failedText} retrying={isFetchingNextPage} onRetry={() => void fetchNextPage()} />
      ) : (
        hasNextPage && (
          <Button
            variant="outline"
            title={t('p2p.trader.loadMoreReviews')}
            loading={isFetchingNextPage}
            onPress={() => void fetchNextPage()}
          />
        )
      )}
    </>
  )
}

function Review({ review }: { review: TraderReview }) {
  const { t } = useTranslation()
  // A rater without a name is shown by uid, and an empty comment leaves only the head of the card.
  const { isPositive, comment, day, raterName, raterUid } = review
  return (
    <Card style={styles.card}>
      <Row style={styles.head}>
        <Disc
          accessible
          role="img"
          aria-label={t(isPositive ? 'p2p.orderDetail.positive' : 'p2p.orderDetail.negative')}
          size={32}
          color={isPositive ? colors.greenMuted : colors.redMuted}
        >
          <Body>{isPositive ? '👍' : '👎'}</Body>
        </Disc>
        <View style={styles.grows}>
          <Body numberOfLines={1} style={styles.rater}>
            {raterName || t('p2p.trader.userNumber', { uid: raterUid })}
          </Body>
        </View>
        <Label>{day}</Label>
      </Row>
      {comment !== '' && <Body style={styles.comment}>{comment}</Body>}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  head: { gap: spacing.md },
  grows: { flex: 1, minWidth: 0 },
  rater: { fontFamily: type.sansBold },
  comment: { lineHeight: 20 },
})
