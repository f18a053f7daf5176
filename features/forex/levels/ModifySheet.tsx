/*
 * Lets the user set or change the stop loss and take profit of one position in a bottom sheet. The
 * sheet follows the position it is given and mounts a form only while there is one. The form
 * starts from the position's levels but remembers only what the user changes, and only that is
 * read and sent. With the aids on, market data adds prices and an estimated outcome in dollars,
 * which inform the user and are not part of the request.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { plain } from '#/core/format/amount'
import { fmtAmount } from '#/core/format/numbers'
import { AmountField } from '#/core/inputs/AmountField'
import { amountReason } from '#/core/inputs/amountReason'
import { Form } from '#/core/inputs/Form'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { spacing } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Row } from '#/core/ui/layout'
import { Label, Num, Pill } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { notifySuccess } from '#/core/ui/toast'
import { forexApi, useForexMarkets } from '#/features/forex/forexQueries'
import type { ForexPosition } from '#/features/forex/forexRecords'
import { dollarsPerUnit, fmtFx, readLevels, type Levels } from '#/features/forex/forexRules'
import { sideText } from '#/features/forex/forexWords'
import { noticeTimes } from '#/features/forex/noticeTimes'
import { estimatedOutcome, outcomeText } from './levelRules'

interface ModifySheetProps {
  /** Undefined while the sheet is closed. */
  position: ForexPosition | undefined
  /** Adds the position's prices, links that fill or clear the fields, and the estimated outcome. */
  aids?: boolean
  onClose: () => void
}

/** Sets or changes a position's stop loss and take profit. An empty field leaves its level as it is. */
export function ModifySheet({ position, aids = false, onClose }: ModifySheetProps) {
  const { t } = useTranslation()
  // The key gives each position its own form, so texts typed for one can't turn up in another.
  // Without a position the form is unmounted and its texts are dropped. With aids, the summary in
  // the form names the position, so the kicker is left out.
  return (
    <BottomSheet
      visible={position !== undefined}
      onClose={onClose}
      title={t('markets.forex.modifyTitle')}
      kicker={position && !aids && <Subject position={position} />}
    >
      {position && <ModifyForm key={position.id} position={position} aids={aids} onClose={onClose} />}
    </BottomSheet>
  )
}

function Subject({ position: { side, symbol } }: { position: ForexPosition }) {
  const { t } = useTranslation()
  return (
    <Row style={styles.subject}>
      <Pill tone={side === 'BUY' ? 'up' : 'down'} text={sideText(side, t)} />
      <Label>{symbol}</Label>
    </Row>
  )
}

/**
 * Tests the texts, not their numbers: '0' counts as a change, and an object without levels
 * doesn't.
 */
const isChange = ({ sl, tp }: Levels) => Boolean(sl || tp)
const written = (price: number | undefined) => (price === undefined ? '' : plain(price))

interface ModifyFormProps extends Required<ModifySheetProps> {
  position: ForexPosition
}

function ModifyForm({ position, aids, onClose }: ModifyFormProps) {
  const { t } = useTranslation()
  const { id, symbol, openPrice } = position
  // Undefined until it is changed, and then not sent: the level may have been moved since the position was read.
  const [typedStop, setStopLoss] = useState<string>()
  const [typedProfit, setTakeProfit] = useState<string>()
  // `??` and not `||`: a cleared field holds '' and must stay empty instead of showing the old
  // level again.
  const stopLoss = typedStop ?? written(position.stopLoss)
  const takeProfit = typedProfit ?? written(position.takeProfit)
  const saving = useAction({
    name: `forex-modify ${id}`,
    safeToRepeat: true,
    about: id,
    typed: [stopLoss, takeProfit],
    // Holds just the levels that were typed. With the stop changed to 2,300.50 and the profit
    // untouched, `{ sl: '2300.5' }` is sent.
    send: (levels: Levels) => forexApi.modifyPosition(id, levels),
    refresh: moneyMoved,
    failureText: t('markets.forex.modifyFailed'),
    title: () => ofSubject(t('markets.forex.modifyTitle'), symbol, t),
    // A request without levels has changed nothing.
    successText: (_answer, levels) => (isChange(levels) ? t('markets.forex.modified') : undefined),
    moveOn(_answer, levels) {
      if (aids && isChange(levels)) notifySuccess(t('markets.forex.modified'), noticeTimes.successMs)
    },
    clearForm: onClose,
  })

  // Reads the typed texts and not the shown ones, so an untouched field counts as empty and its
  // level is left out. A text that is no price is refused instead of being sent; if both are
  // wrong, the stop loss is the one reported.
  function doModifyPosition() {
    const levels = readLevels(typedStop ?? '', typedProfit ?? '')
    if (typeof levels !== 'string') return saving.run(levels)
    return saving.refuse(amountReason(levels, t('markets.margin.toasts.enterValidPrice'), t))
  }

  // Clearing only empties the field, and an empty field is not sent, unlike a typed 0. There is no
  // link while there is nothing to clear, and its label names the field because both links show
  // the same title.
  const clear = (typed: string, change: (text: string) => void, name: string) =>
    typed !== '' && (
      <TextLink
        role="button"
        title={t('common.clear')}
        aria-label={`${t('common.clear')}: ${name}`}
        onPress={() => change('')}
      />
    )
  const [stopName, profitName] = [t('markets.futures.stopLoss'), t('markets.futures.takeProfit')]
  return (
    <Form
      inWords={aids}
      of={{ busy: saving.busy, problem: saving.problem }}
      button={t(saving.busy ? 'markets.forex.updating' : 'common.save')}
      onSubmit={doModifyPosition}
    >
      {aids && <Summary position={position} />}
      <AmountField
        label={stopName}
        placeholder={stopName}
        value={stopLoss}
        onChangeText={setStopLoss}
        note={
          aids && (
            <Row style={styles.links}>
              <TextLink
                role="button"
                title={t('markets.forex.breakeven')}
                onPress={() => setStopLoss(plain(openPrice))}
              />
              {clear(stopLoss, setStopLoss, stopName)}
            </Row>
          )
        }
      />
      <AmountField
        label={profitName}
        placeholder={profitName}
        value={takeProfit}
        onChangeText={setTakeProfit}
        note={aids && clear(takeProfit, setTakeProfit, profitName)}
      />
      <Label>{t('markets.forex.keepLevels')}</Label>
      {aids && <Outcomes position={position} stopLoss={stopLoss} takeProfit={takeProfit} />}
    </Form>
  )
}

/**
 * Until the markets are there, the list is empty: the market is undefined, and so is the rate of a
 * pair such as USDJPY. For a pair priced in dollars the rate is 1 even then.
 */
const useMarketOf = ({ symbol }: ForexPosition) => {
  const markets = useForexMarkets() ?? []
  const market = markets.find((one) => one.symbol === symbol)
  return { market, rate: dollarsPerUnit(symbol, markets) }
}

function Summary({ position }: { position: ForexPosition }) {
  const { t } = useTranslation()
  const { side, symbol, volume, openPrice } = position
  const { market } = useMarketOf(position)
  // The price at which the position could be closed now: a long one is sold at the bid, a short
  // one is bought back at the ask. While it is unknown, the row reads "--".
  const current = side === 'BUY' ? market?.bid : market?.ask
  return (
    <Card>
      <LabelValueTable
        rows={[
          {
            label: t('markets.forex.position'),
            value: t('markets.forex.orderName', { side: sideText(side, t), lots: fmtAmount(volume), symbol }),
            tone: side === 'BUY' ? 'up' : 'down',
          },
          { label: t('markets.forex.openPrice'), value: fmtFx(openPrice, market?.digits) },
          { label: t('markets.forex.currentPrice'), value: fmtFx(current, market?.digits) },
        ]}
      />
    </Card>
  )
}

interface OutcomesProps {
  position: ForexPosition
  stopLoss: string
  takeProfit: string
}

function Outcomes({ position, stopLoss, takeProfit }: OutcomesProps) {
  const { t } = useTranslation()
  const { market, rate } = useMarketOf(position)
  // Gets the shown texts, so a level that wasn't touched is estimated too. For a BUY of 1 lot
  // opened at 1.08 on a pair priced in dollars, a level of 1.09 gives 0.01 × 1 × 100,000 × 1 =
  // $1,000. The lot of 100,000 units is assumed until the market tells its own.
  const outcomeAt = (typed: string) =>
    estimatedOutcome(typed, position, market?.contractSize ?? 100_000, rate)
  const outcomes = [
    { name: t('markets.forex.columns.sl'), outcome: outcomeAt(stopLoss) },
    { name: t('markets.forex.columns.tp'), outcome: outcomeAt(takeProfit) },
  ]
  // An outcome of 0, as at break-even, is a real answer and is shown. Only undefined hides a line,
  // and the card goes when both are undefined.
  if (outcomes.every(({ outcome }) => outcome === undefined)) return null
  return (
    <Card style={styles.outcomes}>
      <Label>{t('markets.forex.outcome')}</Label>
      {outcomes.map(
        ({ name, outcome }) =>
          outcome !== undefined && (
            <Num key={name} tone={outcome >= 0 ? 'up' : 'down'}>{`${name}: ${outcomeText(outcome)}`}</Num>
          ),
      )}
    </Card>
  )
}

const styles = StyleSheet.create({
  subject: { gap: spacing.sm },
  links: { gap: spacing.md },
  outcomes: { gap: 4, padding: spacing.md },
})
