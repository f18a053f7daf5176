/*
 * Lists the user's sent or received gift cards, with a search and, for sent ones, a filter by
 * status. The choice belongs to the caller: the controls report a whole new choice through
 * `onChoice`, and it comes back as a prop. The chosen segment mounts its own list, which loads its
 * pages, drops repeats and filters what is left. Sharing and cashing out are run by forms from
 * outside, handed down to the cards, and their outcome floats over the list.
 */
import type { ReactElement, ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Chips } from '#/core/inputs/Chips'
import { SearchInput } from '#/core/inputs/SearchInput'
import { Segmented } from '#/core/inputs/Segmented'
import { PagedList } from '#/core/lists/PagedList'
import { useLongList } from '#/core/lists/useLongList'
import { withoutRepeats } from '#/core/lists/withoutRepeats'
import { useTranslation, type TFunction } from '#/core/texts/i18n'
import { colors, radius, spacing } from '#/core/theme/theme'
import { Empty, Outcome } from '#/core/ui/states'
import { Text } from '#/core/ui/text'
import { receivedCardsQuery, sentCardsQuery } from '#/features/gift-cards/giftCardQueries'
import { findReceived, findSent, type StatusFilter } from '#/features/gift-cards/giftCardRules'
import { ReceivedCard } from './ReceivedCard'
import { SentCard } from './SentCard'
import type { CashOutForm } from './useCashOut'
import type { ShareForm } from './useShareCard'

type Segment = 'sent' | 'received'

/** Which cards are listed. The screen keeps it while another tab is open. */
export interface CardChoice {
  segment: Segment
  search: string
  filter: StatusFilter
}
/**
 * The choice to start from: all sent cards, with nothing searched for.
 */
export const allSent: CardChoice = { segment: 'sent', search: '', filter: 'all' }

interface MyCardsProps {
  /** Stands above the cards and scrolls with them. */
  head: ReactNode
  choice: CardChoice
  /**
   * Gets the complete choice, not just the part that changed, so a caller can store it as it is.
   */
  onChoice: (choice: CardChoice) => void
  sharing: ShareForm
  cashOut: CashOutForm
  /**
   * Gets the card's secret key, not its id.
   */
  onClaim: (secretKey: string) => void
}

export function MyCards({ head, choice, onChoice, sharing, cashOut, onClaim }: MyCardsProps) {
  const { t } = useTranslation()
  const { segment, search, filter } = choice
  // One place shows the outcome of two forms, and sharing goes first if it has any. SentCard
  // clears the other form before it starts an action, so an old share message can't cover the
  // outcome of a newer cash-out.
  const message = sharing.problem || sharing.success ? sharing : cashOut

  // Built here and handed to either list as its header, so the controls scroll with the cards.
  // Changing the segment keeps the search but sets the filter back to 'all': received cards have
  // no filter, and a forgotten one would otherwise hide sent cards on return.
  const controls = (
    <View style={styles.controls}>
      {head}
      <Segmented<Segment>
        value={segment}
        onChange={(next) => onChoice({ search, segment: next, filter: 'all' })}
        options={[
          { value: 'sent', label: t('earn.giftCards.myCards.sent') },
          { value: 'received', label: t('wallet.history.type.received') },
        ]}
      />
      <SearchInput
        clears
        value={search}
        onChangeText={(typed) => onChoice({ ...choice, search: typed })}
        placeholder={t('giftCards.myCards.searchPlaceholder')}
      />
      {segment === 'sent' && (
        <Chips
          look="pale"
          options={filterOptions(t)}
          value={filter}
          onChange={(next) => onChoice({ ...choice, filter: next })}
        />
      )}
    </View>
  )
  return (
    <View style={styles.page}>
      {segment === 'sent' ? (
        <SentCards header={controls} filter={filter} search={search} sharing={sharing} cashOut={cashOut} />
      ) : (
        <ReceivedCards header={controls} search={search} onClaim={onClaim} />
      )}
      {/* Floats over the list, so that the outcome is in sight wherever the card stands. */}
      <View pointerEvents="none" style={styles.outcome}>
        <Outcome of={message} />
      </View>
    </View>
  )
}

/**
 * The values are the raw statuses that findSent compares, while the labels are what the user
 * reads: 'active' is labelled as shared.
 */
const filterOptions = (t: TFunction): { value: StatusFilter; label: string }[] => [
  { value: 'all', label: t('common.all') },
  { value: 'draft', label: t('bots.state.DRAFT') },
  { value: 'active', label: t('earn.giftCards.myCards.statusShared') },
  { value: 'redeemed', label: t('giftCards.claimed') },
  { value: 'refunded', label: t('earn.redeem.refunded') },
  { value: 'expired', label: t('earn.redeem.expired') },
]

interface SentCardsProps extends Pick<MyCardsProps, 'sharing' | 'cashOut'> {
  header: ReactElement
  filter: StatusFilter
  search: string
}

/**
 * Search and filter run on the pages loaded so far; neither is passed to the query.
 */
function SentCards({ header, filter, search, sharing, cashOut }: SentCardsProps) {
  const { t } = useTranslation()
  const query = useLongList(sentCardsQuery)
  // Pages are joined before repeats are looked for, so a card that comes on two pages is caught
  // too. The ids also serve as list keys, which have to be unique.
  const cards = query.data && withoutRepeats(query.data.pages.flat(), ({ id }) => id)
  return (
    <PagedList
      query={query}
      spinner={colors.gold}
      items={cards && findSent(cards, filter, search)}
      keyOf={({ id }) => id}
      renderItem={(card) => (
        <View style={styles.card}>
          <SentCard card={card} sharing={sharing} cashOut={cashOut} />
        </View>
      )}
      rowHeight={270}
      header={header}
      empty={
        <Empty
          icon={<Text style={styles.emoji}>📤</Text>}
          title={t('giftCards.myCards.noSentTitle')}
          text={t('giftCards.myCards.noSentSubtitle')}
        />
      }
      contentStyle={styles.content}
    />
  )
}

/**
 * Has no filter, since the status chips belong to sent cards alone.
 */
interface ReceivedCardsProps extends Pick<MyCardsProps, 'onClaim'> {
  header: ReactElement
  search: string
}

function ReceivedCards({ header, search, onClaim }: ReceivedCardsProps) {
  const { t } = useTranslation()
  const query = useLongList(receivedCardsQuery)
  // Undefined until the first data arrives, and passed on as such below, so the list can tell "not
  // loaded" from "no cards".
  const cards = query.data && withoutRepeats(query.data.pages.flat(), ({ id }) => id)
  return (
    <PagedList
      query={query}
      spinner={colors.gold}
      items={cards && findReceived(cards, search)}
      keyOf={({ id }) => id}
      renderItem={(card) => (
        <View style={styles.card}>
          <ReceivedCard card={card} onClaim={onClaim} />
        </View>
      )}
      rowHeight={200}
      header={header}
      empty={
        <Empty
          icon={<Text style={styles.emoji}>📥</Text>}
          title={t('giftCards.myCards.noReceivedTitle')}
          text={t('giftCards.myCards.noReceivedSubtitle')}
        />
      }
      contentStyle={styles.content}
    />
  )
}

/**
 * `outcome` has a background of its own because it lies over the cards, whose text would otherwise
 * show through the message.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  outcome: {
    position: 'absolute',
    left: spacing.lg,
    right: spacing.lg,
    bottom: spacing.lg,
    borderRadius: radius.md,
    backgroundColor: colors.card,
  },
  controls: { gap: spacing.md, paddingBottom: spacing.md },
  content: { padding: spacing.lg },
  card: { paddingBottom: spacing.md },
  emoji: { fontSize: 34 },
})
