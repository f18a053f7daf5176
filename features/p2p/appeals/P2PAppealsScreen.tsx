/*
 * Lists the user's appeals behind a sign-in gate, with tabs for all, those filed and those
 * received. The chosen tab is part of the query, so a change of tab asks the exchange for another
 * list and filters nothing here. Pressing a row stores its summary, and that alone opens the
 * detail sheet; closing the sheet clears it.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { phoneTime } from '#/core/format/time'
import { SignedOutGate } from '#/core/gates/SignedOutGate'
import { Segmented } from '#/core/inputs/Segmented'
import { List } from '#/core/lists/List'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { PressableRow } from '#/core/ui/PressableRow'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { SkeletonList } from '#/core/ui/Skeleton'
import { Body, Label, Pill } from '#/core/ui/text'
import { P2PPage } from '#/features/p2p/P2PPage'
import { AppealDetailModal } from './AppealDetailModal'
import { appealRoles, myAppealsQuery, type AppealRole, type AppealSummary } from './appealQueries'
import { appealPill, reasonText } from './appealRecord'

/** Every dispute that the user has begun or is accused in. */
export function P2PAppealsScreen() {
  const { t } = useTranslation()
  // Used twice: by the gate for its header, and by the page once the user is signed in.
  const title = t('p2p.nav.appeals')
  return (
    <SignedOutGate variant="p2p" headerTitle={title} title={t('p2p.appeal.loginTitle')}>
      <P2PPage title={title}>
        <Appeals />
      </P2PPage>
    </SignedOutGate>
  )
}

function Appeals() {
  const { t } = useTranslation()
  // Starts with all, so that a user sees every appeal before choosing a side.
  const [role, setRole] = useState<AppealRole>('all')
  // Holds the row as it was when pressed. The sheet takes only its title and order from it and
  // asks for the details itself, so an older copy here does no harm to what the cards show.
  const [opened, setOpened] = useState<AppealSummary>()
  // Each role has its own query key, so the lists of the three tabs are kept apart.
  const query = useAccountQuery(myAppealsQuery(role))
  const pull = usePullToRefresh(query.refetch)
  // Typed by role, so a role added to `appealRoles` won't compile until it has a label here.
  const names: Record<AppealRole, string> = {
    all: t('p2p.myAds.filterAll'),
    complainant: t('p2p.appeal.filterFiledByMe'),
    respondent: t('p2p.appeal.filterAgainstMe'),
  }
  // Until there is data the list gets no items, and its `empty` part speaks instead: a skeleton
  // while loading, the reason after a failure, or the words for no appeals. These three cases
  // would otherwise look alike. `choice` tells the list which tab its items belong to.
  return (
    <>
      <View style={styles.tabs}>
        <Segmented
          options={appealRoles.map((value) => ({ value, label: names[value] }))}
          value={role}
          onChange={setRole}
        />
      </View>
      <List
        items={query.data ?? []}
        keyOf={({ id }) => id}
        renderItem={(appeal) => <AppealRow appeal={appeal} onOpen={() => setOpened(appeal)} />}
        rowHeight={110}
        choice={role}
        empty={
          <QueryView
            query={query}
            loading={<SkeletonList flush />}
            reasonOr={t('p2p.appeal.loadFailed')}
            empty={t('p2p.appeal.empty')}
          />
        }
        refreshControl={pull}
        contentStyle={styles.list}
      />
      <AppealDetailModal appeal={opened} onClose={() => setOpened(undefined)} />
    </>
  )
}

/**
 * One appeal in short, drawn from the summary alone, so that no row needs a request of its own.
 * The whole card is the button.
 */
function AppealRow({ appeal, onOpen }: { appeal: AppealSummary; onOpen: () => void }) {
  const { t } = useTranslation()
  const { id, appealNo, status, appealType, createDate, resolvedAt, isComplainant } = appeal
  // An appeal without a number is named by its id, as in the title of the sheet. `resolvedAt` is
  // empty until there is a date of resolution, and the label is then left out, so that no sentence
  // with a blank date appears.
  return (
    <PressableRow role="button" onPress={onOpen} style={styles.entry}>
      <Card style={styles.card}>
        <Row between style={styles.line}>
          <Body style={styles.number}>{appealNo || t('p2p.appeals.appealNumber', { id })}</Body>
          <Pill {...appealPill(status)} />
        </Row>
        <Row between style={styles.line}>
          <Body style={styles.reason}>{reasonText(appealType, t)}</Body>
          <Label>{t(isComplainant ? 'p2p.appeals.filedByYou' : 'p2p.appeals.filedAgainstYou')}</Label>
        </Row>
        <Row between style={styles.times}>
          <Label>{phoneTime(createDate)}</Label>
          {resolvedAt !== '' && (
            <Label style={styles.resolved}>
              {t('p2p.appeals.resolvedOn', { date: phoneTime(resolvedAt) })}
            </Label>
          )}
        </Row>
      </Card>
    </PressableRow>
  )
}

/**
 * `number` and `reason` may shrink, so that long ones give way to the pill or label on their
 * right.
 */
const styles = StyleSheet.create({
  tabs: { paddingHorizontal: spacing.lg, paddingTop: spacing.lg, paddingBottom: spacing.sm },
  list: { paddingHorizontal: spacing.lg, paddingTop: spacing.sm },
  entry: { marginBottom: spacing.md },
  card: { gap: 6 },
  line: { gap: spacing.md },
  // Two whole dates find no room beside one another on a narrow phone.
  times: { flexWrap: 'wrap', columnGap: spacing.md },
  number: { flexShrink: 1, fontFamily: type.sansBold },
  reason: { flexShrink: 1 },
  resolved: { color: colors.green },
})
