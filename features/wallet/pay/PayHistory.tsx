import { StyleSheet, View } from 'react-native'
import { fmtAmount } from '#/core/format/numbers'
import { FirstRows } from '#/core/lists/FirstRows'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView, type Reading } from '#/core/ui/QueryView'
import { Body, Label, Num } from '#/core/ui/text'
import type { PayEntry } from './payRules'

export function PayHistory({ query }: { query: Reading<PayEntry[]> }) {
  const { t } = useTranslation()
  return (
    <View style={styles.section}>
      <Label>{t('pay.history')}</Label>
      <QueryView query={query} empty={t('pay.noHistory')}>
        {(entries) => (
          <Card style={styles.card}>
            <FirstRows items={entries}>
              {(entry, index) => (
                <View key={`${index} ${entry.id}`} style={styles.entry}>
                  {index > 0 && <Divider />}
                  <Entry entry={entry} />
                </View>
              )}
            </FirstRows>
          </Card>
        )}
      </QueryView>
    </View>
  )
}

function Entry({ entry }: { entry: PayEntry }) {
  const { t } = useTranslation()
  const { sent, counterparty, time, amount, coin } = entry
  return (
    <Row between style={styles.row}>
      <View style={styles.who}>
        <Body>{t(sent ? 'pay.sentToName' : 'pay.receivedFromName', { name: counterparty })}</Body>
        {time !== '' && <Label>{time}</Label>}
      </View>
      <Num tone={sent ? 'down' : 'up'}>
        {sent ? '−' : '+'}
        {fmtAmount(amount)} {coin}
      </Num>
    </Row>
  )
}

const styles = StyleSheet.create({
  section: { gap: spacing.sm, marginTop: spacing.sm },
  card: { gap: spacing.md },
  entry: { gap: spacing.md },
  row: { gap: spacing.sm },
  who: { flexShrink: 1, gap: 2 },
})
