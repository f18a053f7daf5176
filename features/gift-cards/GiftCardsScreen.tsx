/*
 * Holds the four gift card tabs and the state they have in common. The forms for creating,
 * sharing, cashing out and claiming are made here and not inside the tabs, so that a request under
 * way and its outcome outlast a change of tab; each gets a flag that tells whether it is in use on
 * the tab in front. The confirmation and the dialogs stand beside the tabs and are driven by the
 * same forms. Guests can use the claim tab and see a login card on the others.
 */
import { Stack } from 'expo-router'
import { useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { spotBalancesQuery } from '#/core/balances/wallets'
import { LoginCard } from '#/core/gates/LoginCard'
import { Segmented } from '#/core/inputs/Segmented'
import { useSignedIn } from '#/core/session/session'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { Screen } from '#/core/ui/Screen'
import { Label } from '#/core/ui/text'
import { ClaimTab } from './claim/ClaimTab'
import { useClaimCard } from './claim/useClaimCard'
import { CreatedPanel } from './create/CreatedPanel'
import { CreateConfirmation } from './create/CreateSummary'
import { CreateTab } from './create/CreateTab'
import { useCreateCard } from './create/useCreateCard'
import { styleOf } from './giftCardDesigns'
import { GiftCardPreview } from './GiftCardPreview'
import { HistoryList } from './history/HistoryList'
import { CashOutDialog } from './my-cards/CashOutDialog'
import { allSent, MyCards } from './my-cards/MyCards'
import { ShareDialog } from './my-cards/ShareDialog'
import { useCashOut } from './my-cards/useCashOut'
import { useShareCard } from './my-cards/useShareCard'

type Tab = 'create' | 'mine' | 'claim' | 'history'

export function GiftCardsScreen() {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const [tab, showTab] = useState<Tab>('create')
  // Kept here so that the list comes back with the same choice after a visit to another tab.
  const [choice, setChoice] = useState(allSent)
  const create = useCreateCard(tab === 'create')
  // Cards can be shared from two places: the list, and the panel of a card just created.
  // `create.markShared` lets the created card learn that it was shared.
  const sharing = useShareCard(
    tab === 'mine' || (tab === 'create' && create.created !== undefined),
    create.markShared,
  )
  const cashOut = useCashOut(tab === 'mine')
  const claim = useClaimCard(tab === 'claim')
  const setTab = (next: Tab) => {
    // Old warnings and entries go only when the tab really changes. The claim form is left out on
    // purpose: `onClaim` fills it just before it switches tabs, and clearing would wipe the key
    // again.
    if (next !== tab) for (const form of [create, sharing, cashOut]) form.clear()
    showTab(next)
  }
  const refreshControl = usePullToRefresh([spotBalancesQuery], { color: colors.gold })

  // Made once and placed in whichever view is shown. The two lists take it as a prop, so that it
  // is part of their own content.
  const head = (
    <View style={styles.head}>
      <GiftCardPreview
        design={styleOf('congrats', 'congrats')}
        amount="100"
        coin="USDT"
        message={t('earn.giftCards.sampleMessage')}
      />
      <Label style={styles.intro}>{t('giftCards.subtitle')}</Label>
      <Segmented<Tab>
        compact
        value={tab}
        onChange={setTab}
        options={[
          { value: 'create', label: t('earn.giftCards.tabCreate') },
          { value: 'mine', label: t('giftCards.tabMyCards') },
          { value: 'claim', label: t('giftCards.tabClaim') },
          { value: 'history', label: t('markets.forex.history') },
        ]}
      />
    </View>
  )

  // The lists for "mine" and "history" need a login. For a guest both conditions fail, so these
  // tabs end up in the scroll view with the login card.
  return (
    <Screen edges={['bottom']}>
      <Stack.Screen options={{ title: t('nav.header.items.giftCards') }} />
      {tab === 'mine' && signedIn ? (
        <MyCards
          head={head}
          choice={choice}
          onChoice={setChoice}
          sharing={sharing}
          cashOut={cashOut}
          onClaim={(secretKey) => {
            claim.fill(secretKey)
            setTab('claim')
          }}
        />
      ) : tab === 'history' && signedIn ? (
        <HistoryList head={head} />
      ) : (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          refreshControl={tab === 'create' && signedIn ? refreshControl : undefined}
          contentContainerStyle={styles.content}
        >
          {head}
          {tab === 'claim' ? (
            <ClaimTab form={claim} />
          ) : !signedIn ? (
            <LoginCard text={t(loginTexts[tab])} />
          ) : (
            <>
              <CreateTab form={create} />
              {create.created && (
                <CreatedPanel
                  key={create.created.code}
                  card={create.created}
                  sharing={sharing}
                  onList={() => {
                    // Switches the list to sent cards, where the new one belongs, and keeps the
                    // rest of the choice.
                    setChoice({ ...choice, segment: 'sent' })
                    setTab('mine')
                  }}
                />
              )}
            </>
          )}
        </ScrollView>
      )}
      <CreateConfirmation form={create} />
      <ShareDialog form={sharing} />
      <CashOutDialog form={cashOut} />
    </Screen>
  )
}

/**
 * There is no entry for "claim", since that tab is handled before the login check and TypeScript
 * has ruled it out by then. `satisfies` checks the values as text keys and still keeps the exact
 * names of the entries.
 */
const loginTexts = {
  create: 'giftCards.create.loginPrompt',
  mine: 'giftCards.myCards.loginTitle',
  history: 'giftCards.history.loginTitle',
} satisfies Record<string, TextKey>

const styles = StyleSheet.create({
  content: { padding: spacing.lg, gap: spacing.md },
  head: { gap: spacing.md },
  intro: { textAlign: 'center', lineHeight: 17 },
})
