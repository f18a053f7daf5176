/*
 * Lets the user pick a leverage for the terminal, and shows the margin of one lot and the free
 * margin beside it. The choice goes into the terminal state first, which also closes the sheet.
 * Signed-in users then have it saved to their account in the background.
 */
import { StyleSheet, View } from 'react-native'
import { queryClient } from '#/core/api/queryClient'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { Chip } from '#/core/inputs/Chip'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useSignedIn } from '#/core/session/session'
import { useTranslation } from '#/core/texts/i18n'
import { colors, spacing } from '#/core/theme/theme'
import { LabelValueTable } from '#/core/ui/LabelValueTable'
import { Card, Row } from '#/core/ui/layout'
import { Body, Pill } from '#/core/ui/text'
import { forexApi } from '#/features/forex/forexQueries'
import { FOREX_LEVERAGE_OPTIONS } from '#/features/forex/forexRules'
import { useAccountFigures } from '#/features/forex/terminal/lists/AccountStrip'
import { dollars, marginAt } from '#/features/forex/terminal/terminalRules'
import { closeSheet, useTerminal, type Terminal } from '#/features/forex/terminal/terminalState'
import { useInstrument } from '#/features/forex/terminal/useInstrument'

/** A tap chooses and closes. Every order names its leverage, so nothing waits for the account's own to change. */
export function LeverageSheet({ terminal }: { terminal: Terminal }) {
  const { t } = useTranslation()
  const signedIn = useSignedIn()
  const visible = useTerminal(terminal, (state) => state.sheet === 'leverage')
  const instrument = useInstrument(terminal)
  // `leverage` marks the active chip and `maxLeverage` limits the choice. Both come from the
  // instrument, so they may differ between symbols.
  const { symbol, leverage, maxLeverage, ask } = instrument
  const account = useAccountFigures()
  // One `setState` stores the choice and closes the sheet, before any request starts. Signed out,
  // the choice stays in the terminal alone. A failed save is dropped without a message, and the
  // choice in the terminal is kept; a successful one calls `moneyMoved`, as orders do when they
  // refresh.
  const choose = (chosen: number) => {
    terminal.setState({ chosenLeverage: chosen, sheet: undefined })
    if (signedIn)
      forexApi.setLeverage(chosen).then(
        () => moneyMoved(queryClient),
        () => {},
      )
  }
  // Options above the instrument's maximum are left out, and the maximum itself stays: with a
  // limit of 100, a chip for 100 is shown and one for 200 isn't. The margin row is for exactly 1
  // lot at the ask, whatever lot size is typed in the terminal.
  return (
    <BottomSheet
      visible={visible}
      onClose={closeSheet(terminal)}
      title={t('markets.forex.leverage')}
      kicker={<Pill tone="gold" text={t('markets.forex.maxLeverage', { leverage: maxLeverage })} />}
    >
      <View style={styles.form}>
        <Body style={styles.note}>{t('markets.forex.leverageNote', { symbol })}</Body>
        <Row style={styles.choices}>
          {FOREX_LEVERAGE_OPTIONS.filter((one) => one <= maxLeverage).map((one) => (
            <Chip key={one} label={`${one}x`} active={one === leverage} onPress={() => choose(one)} />
          ))}
        </Row>
        <Card>
          <LabelValueTable
            rows={[
              {
                label: t('markets.forex.marginOfLot', { leverage }),
                value: dollars(marginAt(1, ask, instrument)),
              },
              { label: t('markets.forex.availableFreeMargin'), value: dollars(account?.freeMargin) },
            ]}
          />
        </Card>
      </View>
    </BottomSheet>
  )
}

/**
 * The chips wrap onto more rows when they don't fit the width.
 */
const styles = StyleSheet.create({
  form: { gap: spacing.md },
  note: { color: colors.textSecondary, fontSize: 13, lineHeight: 19 },
  choices: { flexWrap: 'wrap', gap: spacing.sm },
})
