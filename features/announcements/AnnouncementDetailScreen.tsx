/*
 * Shows one announcement as a web page, loaded by the `id` in the route. `QueryView` passes the
 * record to `Announcement`, which cleans its content, builds a document around it and gives that
 * to `ServerPage`. A missing id, a failed request and an empty record all end in the same error
 * text.
 */
import { useQuery } from '@tanstack/react-query'
import { Stack, useLocalSearchParams } from 'expo-router'
import { useMemo } from 'react'
import { StyleSheet } from 'react-native'
import { readText, type ServerRecord } from '#/core/answers/readAnswer'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { QueryView } from '#/core/ui/QueryView'
import { Screen } from '#/core/ui/Screen'
import { ErrorBox } from '#/core/ui/states'
import { announcementQuery } from './announcementQueries'
import { buildDocument, pageDate, sanitizeHtml } from './serverPage'
import { ServerPage } from './ServerPage'

export function AnnouncementDetailScreen() {
  const { t } = useTranslation()
  const { id, title } = useLocalSearchParams()
  // A route parameter can be missing or, when repeated, a list. Both become an empty key, which
  // keeps the query from running and shows the error box instead.
  const key = typeof id === 'string' ? id : ''
  const query = useQuery({ ...announcementQuery(key), enabled: key !== '' })
  const failedText = t('misc.announcements.loadContentError')
  // The padding is for the loading and error states; a loaded page gets the full width.
  const isShown = Object.keys(query.data ?? {}).length > 0
  return (
    <Screen edges={['bottom']} style={!isShown && styles.words}>
      <Stack.Screen options={{ title: t('misc.announcements.title') }} />
      {key === '' ? (
        <ErrorBox text={failedText} />
      ) : (
        <QueryView
          query={query}
          isEmpty={(record) => Object.keys(record).length === 0}
          empty={<ErrorBox text={failedText} />}
          failedText={failedText}
        >
          {(record) => <Announcement record={record} title={typeof title === 'string' ? title : ''} />}
        </QueryView>
      )}
    </Screen>
  )
}

function Announcement({ record, title }: { record: ServerRecord; title: string }) {
  const { t, language } = useTranslation()
  // The record's own title comes first, then the one the card put into the route, then the general
  // name of the screen.
  const heading = readText(record.title) || title || t('misc.announcements.title')
  // Cleaning and building the document is repeated when the heading, record or language changes,
  // not on each render.
  const html = useMemo(
    () => buildDocument(heading, pageDate(record.createTime, language), sanitizeHtml(record.content)),
    [heading, record, language],
  )
  return <ServerPage title={heading} html={html} />
}

const styles = StyleSheet.create({ words: { padding: spacing.lg } })
