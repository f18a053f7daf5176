/*
 * Lets the user pick another leverage for the account and send it. The chips only change a local
 * choice; the form's button sends it, and the account that is read afterwards comes back as
 * `current` and ends the choice.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { Chip } from '#/core/inputs/Chip'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Row } from '#/core/ui/layout'
import { Label, Title } from '#/core/ui/text'
import { forexApi } from '#/features/forex/forexQueries'
import { FOREX_LEVERAGE_OPTIONS } from '#/features/forex/forexRules'

/** `current` is the account's own leverage. Orders from the terminal don't use it: each names its own. */
export function LeverageCard({ current }: { current: number }) {
  const { t } = useTranslation()
  // Undefined means that the card follows the account. With 100 as `current`, pressing 200 makes
  // `wanted` 200 and brings up the button; once `current` is 200 the choice is dropped and the
  // button goes.
  const [chosen, setChosen] = useState<number>()
  // Once the account has the chosen leverage, nothing is left to update.
  if (chosen === current) setChosen(undefined)
  const wanted = chosen ?? current
  // Repeating is harmless because the request names the leverage itself, not a change to it.
  // Staying busy until the refresh keeps the button from offering the same update again while
  // `current` is still the old value.
  const updateLeverage = useAction({
    name: 'forex-leverage',
    safeToRepeat: true,
    send: forexApi.setLeverage,
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    failureText: t('markets.forexAccount.leverageFailed'),
    title: () => t('markets.forexAccount.leverageTitle'),
    successText: (_answer, leverage) => t('markets.forexAccount.leverageDone', { leverage }),
  })
  return (
    <Card style={styles.card}>
      <Title>{t('markets.forexAccount.leverageTitle')}</Title>
      <Label style={styles.note}>{t('markets.forexAccount.leverageNote')}</Label>
      <Form
        of={updateLeverage}
        button={
          wanted === current && !updateLeverage.busy
            ? undefined
            : t('markets.forexAccount.leverageUpdate', { leverage: wanted })
        }
        onSubmit={() => updateLeverage.run(wanted)}
      >
        <Row style={styles.choices}>
          {FOREX_LEVERAGE_OPTIONS.map((leverage) => (
            <Chip
              key={leverage}
              label={`${leverage}x`}
              active={leverage === wanted}
              onPress={() => setChosen(leverage)}
            />
          ))}
        </Row>
      </Form>
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  note: { lineHeight: 18 },
  choices: { flexWrap: 'wrap', gap: spacing.sm },
})
