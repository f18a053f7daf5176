/*
 * Lists the sign-in providers with the account linked to each and a control to link or unlink it.
 * The page frame handles title, signed-out text and pull to refresh, while the list inside reads
 * linkedAccountsQuery and picks each provider's record by its key. The control of a row acts
 * through useLinkedAccounts, which updates that same query, so the row and the count above follow
 * without further wiring.
 */
import { useQuery } from '@tanstack/react-query'
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { asRecord, readText, type ServerRecord } from '#/core/answers/readAnswer'
import { shortAddr } from '#/core/format/text'
import { useTranslation, type TextIn } from '#/core/texts/i18n'
import { colors, spacing, type } from '#/core/theme/theme'
import { Card, Disc, Divider, Row } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Body, Label } from '#/core/ui/text'
import { AccountPage } from '#/features/account/AccountPage'
import {
  CONNECTED_PROVIDERS,
  countLinked,
  linkedAccountsQuery,
  type ConnectedProvider,
} from '#/features/account/accountQueries'
import { ActionChip } from '#/features/account/ActionChip'
import { ProviderGlyph } from '#/features/sign-in/social/ProviderGlyph'
import { appleSupported } from '#/features/sign-in/social/social'
import { useLinkedAccounts } from './useLinkedAccounts'

/**
 * Pulling down reads the same query that Accounts shows, so the frame needs no data from it.
 */
export function ConnectedAccountsScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      readsUser={false}
      title={t('account.profile.connectedAccounts.title')}
      signedOut={t('mobile.connectedAccounts.loginTitle')}
      refreshControl={usePullToRefresh([linkedAccountsQuery])}
    >
      <Accounts />
    </AccountPage>
  )
}

/**
 * Rows come from CONNECTED_PROVIDERS and keep its order; an entry of the answer under another key
 * gets no row.
 */
function Accounts() {
  const { t } = useTranslation()
  const query = useQuery(linkedAccountsQuery)
  // Undefined until there is data, which hides the count. The test below is against undefined, so
  // that a count of 0 still shows, only without the green.
  const count = query.data && countLinked(query.data)
  return (
    <>
      <Row between style={styles.head}>
        <Label style={styles.grows}>{t('account.profile.connectedAccounts.subtitle')}</Label>
        {count !== undefined && (
          <Label style={count > 0 && styles.some}>
            {t('account.profile.connectedAccounts.linkedCount', { count })}
          </Label>
        )}
      </Row>
      <QueryView query={query} failedText={t('account.profile.connectedAccounts.networkError')}>
        {(accounts) => (
          <Card style={styles.card}>
            {CONNECTED_PROVIDERS.map((provider, index) => (
              <View key={provider.key}>
                {index > 0 && <Divider />}
                <Account provider={provider} account={asRecord(accounts[provider.key])} />
              </View>
            ))}
          </Card>
        )}
      </QueryView>
    </>
  )
}

/**
 * The text and the control both go by whether account.linked is truthy, so they can't contradict
 * each other. A linked account without a known name is just called linked.
 */
function Account({ provider, account }: { provider: ConnectedProvider; account: ServerRecord }) {
  const { t } = useTranslation()
  return (
    <Row style={styles.account}>
      <Disc size={36} color={colors.surface}>
        <ProviderGlyph provider={provider.key} size={18} />
      </Disc>
      <View style={styles.grows}>
        <Body style={styles.name}>{provider.label}</Body>
        <Label numberOfLines={2}>
          {account.linked
            ? whoIs(account) || t('mobile.connectedAccounts.linked')
            : t('account.profile.connectedAccounts.notLinked')}
        </Label>
      </View>
      <View style={styles.control}>
        <LinkControl provider={provider} linked={Boolean(account.linked)} />
      </View>
    </Row>
  )
}

/** How the provider knows the user. */
function whoIs({ email, address, username }: ServerRecord): string {
  // The first text that isn't empty wins: e-mail, then address, then username.
  if (readText(email)) return readText(email)
  if (readText(address)) return shortAddr(readText(address), 6, 4)
  // Without a username this stays empty instead of becoming a lone "@", which lets the row fall
  // back to its general text.
  return readText(username) && `@${readText(username)}`
}

/**
 * Picks the control by the first case that fits. Being linked comes first, so that Telegram and
 * Apple can be unlinked like the others.
 */
function LinkControl({ provider, linked }: { provider: ConnectedProvider; linked: boolean }) {
  const { t } = useTranslation()
  // busy covers unlinking as well as linking Apple, so the chip is disabled during either.
  const { busy, linkingApple, linkApple, confirmUnlink } = useLinkedAccounts()
  // The same word can stand in several rows, so the label for screen readers adds the provider's
  // name.
  const chip = (
    text: TextIn<'account.profile.connectedAccounts'>,
    tone: 'green' | 'red',
    onPress: () => void,
  ) => (
    <ActionChip
      text={t(`account.profile.connectedAccounts.${text}`)}
      label={`${t(`account.profile.connectedAccounts.${text}`)}: ${provider.label}`}
      tone={tone}
      disabled={busy}
      onPress={onPress}
    />
  )
  if (linked) return chip('unlink', 'red', () => confirmUnlink(provider))
  // Linking Telegram has a screen of its own, so this chip only leads there and sends nothing.
  if (provider.key === 'telegram') return chip('linkViaBot', 'green', () => router.push('/profile/telegram'))
  if (provider.key === 'apple' && appleSupported())
    return chip(linkingApple ? 'linking' : 'link', 'green', linkApple)
  // Reached by unlinked providers that have no way of linking here, among them Apple where
  // appleSupported is false.
  return <Label style={styles.elsewhere}>{t('mobile.connectedAccounts.linkOnWeb')}</Label>
}

/**
 * minHeight leaves a row free to grow when the name of the account takes its two lines.
 */
const styles = StyleSheet.create({
  head: { gap: spacing.md },
  grows: { flex: 1, minWidth: 0, gap: 2 },
  some: { color: colors.green },
  card: { paddingVertical: 0 },
  account: { gap: spacing.md, minHeight: 68 },
  name: { fontFamily: type.sansBold },
  // Long words take two lines, and leave room for the account.
  control: { maxWidth: '40%' },
  elsewhere: { textAlign: 'right' },
})
