import { useState, type ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { readText } from '#/core/answers/readAnswer'
import { shortAddr } from '#/core/format/text'
import { IconCopy } from '#/core/icons/icons'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { colors, font, spacing, type } from '#/core/theme/theme'
import { fades } from '#/core/ui/fades'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Empty } from '#/core/ui/states'
import { Body, Label, Pill, Title, type NumTone } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { useCopied } from '#/core/ui/useCopied'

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

/** Withdrawal addresses that somebody keeps, each to be copied with a tap. */
export function AddressList<Entry extends { id: unknown }>(props: AddressListProps<Entry>) {
  const { title, query, addLabel, onAdd, empty, lineOf, actionsFor } = props
  const { copied, copy } = useCopied(1500)
  const [last, setLast] = useState<number>()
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
                <Line
                  {...lineOf(entry)}
                  copied={copied && last === index}
                  onCopy={(address) => {
                    setLast(index)
                    copy(address)
                  }}
                >
                  {actionsFor(entry)}
                </Line>
              </View>
            )}
          </FirstRows>
        )}
      </QueryView>
    </Card>
  )
}

interface LineProps extends AddressLine {
  copied: boolean
  onCopy: (address: string) => void
  children: ReactNode
}

function Line({ coin, pills, address, note, copied, onCopy, children }: LineProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.line}>
      <Row between style={styles.head}>
        <View style={styles.names}>
          <Body style={styles.coin}>{coin}</Body>
          {pills.map((pill) => (
            <Pill key={pill.text} {...pill} />
          ))}
        </View>
        <Row style={styles.actions}>{children}</Row>
      </Row>
      <Pressable
        role="button"
        aria-label={`${t('wallet.deposit.copy')}: ${address}`}
        hitSlop={8}
        onPress={() => onCopy(address)}
        style={fades(styles.address)}
      >
        <Label numberOfLines={1} style={[font.mono, styles.digits]}>
          {shortAddr(address)}
        </Label>
        <IconCopy size={15} color={copied ? colors.green : colors.textMuted} />
      </Pressable>
      {note !== '' && <Label style={styles.note}>{note}</Label>}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.xs },
  head: { gap: spacing.sm },
  title: { flex: 1, fontSize: 15 },
  line: { gap: 6, paddingVertical: spacing.md },
  names: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  coin: { fontFamily: type.sansBold, fontSize: 15 },
  actions: { gap: spacing.sm },
  address: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 28, alignSelf: 'flex-start' },
  digits: { fontSize: 13, letterSpacing: 0 },
  note: { color: colors.textMuted },
})
