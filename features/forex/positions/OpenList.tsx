/*
 * Lists the open forex positions, with a link to close them all and two buttons on each row to
 * change levels or close. OpenList owns the query and remembers which position is being modified,
 * so one ModifySheet serves the whole list. A row reports a press on its levels button upwards,
 * but runs its own closing through useClosePosition. The count and the close-all link stand
 * outside the query's view and appear only when there is at least one position.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { fmtAmount, fmtUsd } from '#/core/format/numbers'
import { FirstRows } from '#/core/lists/FirstRows'
import { ownKeys } from '#/core/lists/ownKeys'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Divider, Row } from '#/core/ui/layout'
import { QueryView } from '#/core/ui/QueryView'
import { Label, Num, Pill, Title } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { CloseAll } from '#/features/forex/CloseAll'
import { positionsQuery } from '#/features/forex/forexQueries'
import type { ForexPosition } from '#/features/forex/forexRecords'
import { ModifySheet } from '#/features/forex/levels/ModifySheet'
import { useClosePosition } from '#/features/forex/positionActions'
import { usePriceText } from '#/features/forex/usePriceText'
import { TradeHead } from './RowParts'

export function OpenList() {
  const { t } = useTranslation()
  const query = useAccountQuery(positionsQuery)
  // Undefined means that the sheet has no position. What is kept is the position as it was when
  // its button was pressed, so a later answer of the query does not replace it here.
  const [modifying, setModifying] = useState<ForexPosition>()
  // An unread list counts as empty here, which merely hides the heading. Whether to show loading,
  // failure or the empty text is left to QueryView, which gets the query itself.
  const positions = query.data ?? []
  // The rows below come from QueryView and pick their keys by index, so both lists must have the
  // same order. Sorting or filtering one of them alone would give rows the keys of others.
  const keys = ownKeys(positions, ({ id }) => id)
  return (
    <>
      {positions.length > 0 && (
        <Row between>
          <Title>{t('markets.forexPositions.open', { count: positions.length })}</Title>
          <CloseAll quiet positions={positions}>
            {(button) => <TextLink danger role="button" {...button} />}
          </CloseAll>
        </Row>
      )}
      <Card>
        <QueryView
          query={query}
          empty={t('markets.futures.positions.empty')}
          failedText={t('markets.forexPositions.openFailed')}
        >
          {(all) => (
            <FirstRows items={all}>
              {(position, index) => (
                <View key={keys[index]}>
                  {index > 0 && <Divider style={styles.divider} />}
                  <OpenRow position={position} onModify={() => setModifying(position)} />
                </View>
              )}
            </FirstRows>
          )}
        </QueryView>
      </Card>
      <ModifySheet position={modifying} onClose={() => setModifying(undefined)} />
    </>
  )
}

/**
 * A separate component per position lets the two hooks below run once for each row, tied to its
 * symbol and its position. Each row thus has its own busy state.
 */
function OpenRow({ position, onModify }: { position: ForexPosition; onModify: () => void }) {
  const { t } = useTranslation()
  const { side, symbol, volume, leverage, marginUsed, openPrice, currentPrice, stopLoss, takeProfit } =
    position
  const price = usePriceText(symbol)
  const closing = useClosePosition(position, { quiet: true })
  // Six cells at a third of the width make two lines of three. The names double as React keys and
  // must differ from each other. Stop loss and take profit are muted, which sets the levels apart
  // from the figures of the trade itself.
  const cells = [
    {
      name: t('markets.forex.volume'),
      value: t('markets.forexPositions.lots', { volume: fmtAmount(volume) }),
    },
    { name: t('trading.common.openPrice'), value: price(openPrice) },
    { name: t('markets.forex.current'), value: price(currentPrice) },
    { name: t('markets.gold.margin'), value: fmtUsd(marginUsed) },
    { name: t('markets.forex.columns.sl'), value: price(stopLoss), muted: true },
    { name: t('markets.forex.columns.tp'), value: price(takeProfit), muted: true },
  ]
  // The button titles are the same in every row, so their labels add the symbol to tell a screen
  // reader's user which position is meant. While a close is under way the title shrinks to "…",
  // but the label keeps its words.
  return (
    <View style={styles.row}>
      <TradeHead side={side} symbol={symbol} profit={position.unrealizedPnl}>
        <Pill tone="gold" text={`${leverage}x`} />
      </TradeHead>
      <View style={styles.cells}>
        {cells.map(({ name, value, muted }) => (
          <View key={name} style={styles.cell}>
            <Label style={styles.name}>{name}</Label>
            <Num fits size={13} {...(muted && { tone: 'muted' })}>
              {value}
            </Num>
          </View>
        ))}
      </View>
      <Row style={styles.buttons}>
        <Button
          size="sm"
          variant="outline"
          title={t('markets.forexPositions.setLevels')}
          label={ofSubject(t('markets.forexPositions.setLevels'), symbol, t)}
          onPress={onModify}
          style={styles.button}
        />
        <Button
          size="sm"
          variant="danger"
          title={closing.busy ? '…' : t('markets.futures.form.close')}
          label={ofSubject(t('markets.futures.form.close'), symbol, t)}
          loading={closing.busy}
          inWords
          onPress={closing.ask}
          style={styles.button}
        />
      </Row>
    </View>
  )
}

/**
 * Cells are 33% wide, so three take 99% and fit on one line. The space between them is padding
 * inside each cell, since a column gap would add to that width and push the third cell down.
 */
const styles = StyleSheet.create({
  divider: { marginVertical: spacing.lg },
  row: { gap: spacing.md },
  cells: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.md },
  cell: { width: '33%', gap: 2, paddingEnd: spacing.sm },
  name: { fontSize: 11 },
  buttons: { gap: spacing.sm },
  button: { flex: 1 },
})
