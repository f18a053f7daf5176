/*
 * Loads a content page by the `key` in the route and shows it as a web page. The content passes
 * through `sanitizeHtml` and `buildContentPage` before `ServerPage` gets it. A missing key and a
 * page without content give the same box, while a failed request has a text of its own.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack, useLocalSearchParams } from 'expo-router'
import { StyleSheet } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { ErrorBox } from '#/core/ui/states'
import { contentPageQuery } from './announcementQueries'
import { buildContentPage, sanitizeHtml } from './serverPage'
import { ServerPage } from './ServerPage'

/** A page of the exchange by its key: terms, privacy, fees. */
export function CmsScreen() {
  const { t } = useTranslation()
  const params = useLocalSearchParams()
  // Anything but a single text counts as no key, and the query then stays disabled.
  const key = typeof params.key === 'string' ? params.key : ''
  const query = useQuery({ ...contentPageQuery(key), enabled: key !== '' })
  // Besides the padding, this decides whether the title in the answer may be used: a record
  // without content does not get to name the screen.
  const isShown = readText(query.data?.content) !== ''
  // A title in the route wins, then that of a page with content, then a general one. An empty
  // title falls through to the next.
  const title =
    (typeof params.title === 'string' && params.title) ||
    // The exchange may name a missing page by its key, and anybody can write a sentence into a link as a key.
    (isShown && readText(query.data?.title)) ||
    t('more.legal.documentTitle')
  // One element for two cases: no key in the route, and an answer without content.
  const nothing = <ErrorBox text={t('more.cms.empty')} />
  return (
    <Screen edges={['bottom']} style={!isShown && styles.words}>
      <Stack.Screen options={{ title }} />
      {key === '' ? (
        nothing
      ) : (
        <QueryView
          query={query}
          isEmpty={({ content }) => readText(content) === ''}
          empty={nothing}
          reasonOr={t('more.cms.error')}
        >
          {({ content }) => <ServerPage title={title} html={buildContentPage(sanitizeHtml(content))} />}
        </QueryView>
      )}
    </Screen>
  )
}

const styles = StyleSheet.create({ words: { padding: spacing.lg } })
