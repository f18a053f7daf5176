import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { FirstRows } from '#/core/lists/FirstRows'
import { colors, spacing, type } from '#/core/theme/theme'
import { CopyEnds } from '#/core/ui/CopyEnds'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Body, Label, Pill, Title, type NumTone } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'

interface AddressLine {
  coin: string
  pills: { text: string; tone?: NumTone }[]
  address: string
  note: string
}

interface AddressListProps<Entry extends { id: unknown }> {
  title: string
  query: Reading<Entry[]>
  addLabel: string
  onAdd: () => void
  empty: { title: string; text: string; action: string }
  lineOf: (entry: Entry) => AddressLine
  /** What can be done with an entry, at the end of its line. */
  actionsFor: (entry: Entry) => ReactNode
}

/** The user's saved withdrawal addresses, each copied with a tap. */
export function AddressList<Entry extends { id: unknown }>(props: AddressListProps<Entry>) {
  const { title, query, addLabel, onAdd, empty, lineOf, actionsFor } = props
  return (
    <Card style={styles.card}>
      <Row between style={styles.head}>
        <Title style={styles.title}>{title}</Title>
        <TextLink role="button" title={`+ ${addLabel}`} onPress={onAdd} />
      </Row>
      <QueryView
        query={query}
        empty={<Empty title={empty.title} text={empty.text} actionLabel={empty.action} onAction={onAdd} />}
      >
        {(entries) => (
          <FirstRows items={entries}>
            {(entry, index) => (
              <View key={readText(entry.id) || index}>
                {index > 0 && <Divider />}
                <Line {...lineOf(entry)}>{actionsFor(entry)}</Line>
              </View>
            )}
          </FirstRows>
        )}
      </QueryView>
    </Card>
  )
}

function Line({ coin, pills, address, note, children }: AddressLine & { children: ReactNode }) {
  return (
    <View style={styles.line}>
      <Row between style={styles.head}>
        <Row style={styles.names}>
          <Body style={styles.coin}>{coin}</Body>
          {pills.map((pill) => (
            <Pill key={pill.text} {...pill} />
          ))}
        </Row>
        <Row style={styles.actions}>{children}</Row>
      </Row>
      <CopyEnds text={address} />
      {note !== '' && <Label style={styles.note}>{note}</Label>}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.xs },
  head: { gap: spacing.sm },
  title: { flex: 1, fontSize: 15 },
  line: { gap: 6, paddingVertical: spacing.md },
  names: { flex: 1, flexWrap: 'wrap', gap: 6 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  actions: { gap: spacing.sm },
  note: { color: colors.textMuted },
})
