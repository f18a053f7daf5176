/*
 * Shows the API keys of the account with counters and a guide, and leads through creating or
 * changing one. `ApiKeys` holds the two states that steer this: `subject` opens the form, and
 * `createdKey` holds the new key whose secret is shown next. Saving clears the first and sets the
 * second, so one sheet gives way to the other. The counters and the list read the same query,
 * which pulling down refreshes.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { spacing, type } from '#/core/theme/theme'
import { Gathered } from '#/core/ui/Gathered'
import { Card, Divider } from '#/core/ui/layout'
import { usePullToRefresh } from '#/core/ui/pullToRefresh'
import { QueryView } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Label, Num } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { AccountPage } from '#/features/account/AccountPage'
import { apiKeysQuery, keysUnavailable, type ApiKeyRecord, type CreatedApiKey } from './apiKeyQueries'
import { KeyFormSheet } from './KeyFormSheet'
import { CardHeader, DocsLink, KeyGuide } from './KeyGuide'
import { KeyRow } from './KeyRow'
import { SecretSheet } from './SecretSheet'

export function ApiKeysScreen() {
  const { t } = useTranslation()
  return (
    <AccountPage
      title={t('account.apiKeys.title')}
      signedOut={t('account.apiKeys.loginTitle')}
      refreshControl={usePullToRefresh([apiKeysQuery])}
    >
      <ApiKeys />
    </AccountPage>
  )
}

function ApiKeys() {
  const { t } = useTranslation()
  const query = useQuery(apiKeysQuery)
  // Undefined keeps the form closed, 'new' opens it empty, and a record opens it for that key.
  const [subject, setSubject] = useState<ApiKeyRecord | 'new'>()
  // Held here and not in the form, because the form closes on saving while the secret must stay
  // until the user confirms having saved it.
  const [createdKey, setCreatedKey] = useState<CreatedApiKey>()
  return (
    <>
      <Card style={styles.card}>
        <CardHeader title={t('account.apiKeys.managementTitle')}>
          <DocsLink />
        </CardHeader>
        <Label style={styles.text}>{t('account.apiKeys.managementDesc')}</Label>
      </Card>
      <Gathered queries={[query]}>
        {query.isSuccess && <Counters keys={query.data} />}
        <KeysCard query={query} onEdit={setSubject} />
        <KeyGuide />
      </Gathered>
      <KeyFormSheet
        subject={subject}
        onClose={() => setSubject(undefined)}
        onSaved={(answer) => {
          setSubject(undefined)
          // Undefined when the form passes no created key, and then there is no secret to show.
          setCreatedKey(answer)
        }}
      />
      <SecretSheet created={createdKey} onSaved={() => setCreatedKey(undefined)} />
    </>
  )
}

/**
 * Drawn only when the query has succeeded, so a list that could not be read does not appear as a
 * row of zeros.
 */
function Counters({ keys }: { keys: ApiKeyRecord[] }) {
  const { t } = useTranslation()
  // Disabled keys are the rest, so the two always add up to the total: of 3 keys with 2 enabled, 1
  // is disabled.
  const active = keys.filter(({ enabled }) => enabled).length
  // The label is both the text key and the React key, so no two counters may share one.
  const counters: { label: TextKey; count: number; tone?: 'up' }[] = [
    { label: 'account.apiKeys.statsTotal', count: keys.length },
    { label: 'account.apiKeys.active', count: active, tone: 'up' },
    { label: 'account.apiKeys.disabled', count: keys.length - active },
    {
      label: 'account.apiKeys.statsIpRestricted',
      count: keys.filter(({ ipWhitelist }) => ipWhitelist.trim() !== '').length,
    },
  ]
  return (
    <View style={styles.counters}>
      {counters.map(({ label, count, tone }) => (
        <Card key={label} style={styles.counter}>
          <Label style={styles.counterName}>{t(label)}</Label>
          <Num size={18} tone={tone}>
            {count}
          </Num>
        </Card>
      ))}
    </View>
  )
}

interface KeysCardProps {
  /**
   * The whole query and not just its data, since the card also needs the error and `refetch`, and
   * `QueryView` draws the other states from it.
   */
  query: ReturnType<typeof useQuery<ApiKeyRecord[]>>
  onEdit: (subject: ApiKeyRecord | 'new') => void
}

/**
 * Keeps three cases apart that would otherwise look alike: keys that are unavailable, a list that
 * could not be read, and a list that is empty. Only the first hides every way to create a key;
 * other errors are left to `QueryView`.
 */
function KeysCard({ query, onEdit }: KeysCardProps) {
  const { t } = useTranslation()
  const unavailable = keysUnavailable(query.error)
  // Shared by the link in the header and the button of the empty list; a row passes its own record
  // to `onEdit` instead.
  const create = () => onEdit('new')
  return (
    <Card style={styles.card}>
      <CardHeader title={t('account.apiKeys.yourKeys')}>
        {!unavailable && (
          <TextLink role="button" title={`+ ${t('account.apiKeys.createApiKey')}`} onPress={create} />
        )}
      </CardHeader>
      {unavailable ? (
        <Empty
          title={t('account.apiKeys.unavailableTitle')}
          text={t('account.apiKeys.unavailableDesc')}
          actionLabel={t('common.retry')}
          onAction={() => void query.refetch()}
        />
      ) : (
        <QueryView
          query={query}
          empty={
            <Empty
              title={t('account.apiKeys.noKeysYet')}
              text={t('account.apiKeys.noKeysDesc')}
              actionLabel={t('account.apiKeys.createApiKey')}
              onAction={create}
            />
          }
        >
          {(keys) => (
            <FirstRows items={keys}>
              {(key, index) => (
                <View key={key.id}>
                  {index > 0 && <Divider style={styles.divider} />}
                  <KeyRow apiKey={key} onEdit={() => onEdit(key)} />
                </View>
              )}
            </FirstRows>
          )}
        </QueryView>
      )}
    </Card>
  )
}

/**
 * A counter starts at 40% of the width and grows. Two fit in a row and a third would need 120%, so
 * the four stand two by two.
 */
const styles = StyleSheet.create({
  card: { gap: spacing.sm },
  text: { lineHeight: 18 },
  counters: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  counter: { flexGrow: 1, flexBasis: '40%', gap: 4, padding: spacing.md },
  counterName: {
    fontFamily: type.sansBold,
    fontSize: 11,
    textTransform: 'uppercase',
  },
  divider: { marginBottom: spacing.sm },
})
