/*
 * The subscription form of an open launchpad card, with the choice of pay coin, the amount, the
 * estimates and a note on why the sale takes no subscription. The input lives in the form object
 * from useIeoSubscribe, which is shared by the cards, so this panel only reads it and calls its
 * setters. Submitting goes to confirmSubscribe, which checks the input and asks before it sends.
 * Cancelling toggles the same project, which closes the open card.
 */
import { StyleSheet, View } from 'react-native'
import { plain, readAmount } from '#/core/format/amount'
import { AmountField } from '#/core/inputs/AmountField'
import { Chips } from '#/core/inputs/Chips'
import { Form } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { LabelValueTable, type LabelValueRow } from '#/core/ui/LabelValueTable'
import { Divider, Labelled } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import type { IeoProject } from '#/features/launches/ieoRecords'
import { costText, tokensText } from './projectRules'
import type { SubscribeForm } from './useIeoSubscribe'

export interface SubscribePanelProps {
  project: IeoProject
  isSubscribed: boolean
  /**
   * Holds the input for the project that is open, not for each project. A panel drawn for another
   * project would show and change the same text.
   */
  form: SubscribeForm
}

export function SubscribePanel({ project, isSubscribed, form }: SubscribePanelProps) {
  const { t } = useTranslation()
  const { status, payCoins, min } = project
  const { payCoin, priceOf, signedIn } = form
  // An existing subscription goes before the status of the sale. A live sale without one finds
  // undefined in notes, and then no note is drawn.
  const note = isSubscribed ? 'earn.launchpad.errAlreadySubscribed' : notes[status]
  // A signed-out user sees the login title here, and confirmSubscribe then opens the login screen
  // instead of checking the amount.
  const title = isSubscribed
    ? t('earn.launchpad.subscribed')
    : t(signedIn ? 'earn.launchpadDetail.subscribe' : 'common.login')
  // USDT has the fixed price 1, so only another pay coin can block the button for want of a price.
  // The coin chips are left out when there is no choice, since toggleProjectPanel has already set
  // the first pay coin. The amount is in USDT whichever coin pays.
  return (
    <View style={styles.panel}>
      <Divider />
      <Form
        of={form}
        button={title}
        disabled={status !== 'live' || isSubscribed || priceOf(payCoin) <= 0}
        onSubmit={() => form.confirmSubscribe(project)}
        onCancel={() => form.toggleProjectPanel(project)}
      >
        {payCoins.length > 1 && (
          <Labelled label={t('earn.launchpadDetail.payWith')}>
            <Chips
              value={payCoin}
              onChange={form.setPayCoin}
              options={payCoins.map((coin) => ({ value: coin, label: coin, disabled: priceOf(coin) <= 0 }))}
            />
          </Labelled>
        )}
        <AmountField
          label={t('earn.launchpad.amountUsdt')}
          placeholder={min > 0 ? plain(min) : '0.00'}
          value={form.typed}
          onChangeText={form.setTyped}
        />
        <Estimates project={project} form={form} />
      </Form>
      {note !== undefined && <Label style={styles.note}>{t(note)}</Label>}
    </View>
  )
}
const notes = {
  live: undefined,
  upcoming: 'earn.launchpadDetail.subscriptionNotStarted',
  ended: 'launchpad.saleEnded',
} as const

function Estimates({ project, form }: { project: IeoProject; form: SubscribeForm }) {
  const { t } = useTranslation()
  const { typed, payCoin } = form
  const price = form.priceOf(payCoin)
  // Text that can't be read as a number counts as 0 here. The estimates report no error; that is
  // left to checkSubscription on submit.
  const amount = readAmount(typed)?.toNumber() ?? 0
  const rows: LabelValueRow[] = []
  // Paying in USDT costs just the typed amount, so only other coins get this row. At a price of
  // 2.5 USDT, an amount of 100 costs 40 coins. Without a price the row says so instead, which also
  // avoids a division by 0.
  if (payCoin !== 'USDT' && amount > 0)
    rows.push(
      price > 0
        ? { label: t('launchpad.totalCost'), value: `≈ ${costText(amount, price)} ${payCoin}` }
        : {
            label: t('launchpad.totalCost'),
            value: t('earn.launchpadDetail.payCoinUnavailable', { coin: payCoin }),
            tone: 'down',
          },
    )
  // Needs a project price above 0. At 0.05 USDT for a token, an amount of 100 gives an estimate of
  // 2000 tokens.
  if (typed !== '' && project.price > 0)
    rows.push({
      label: t('p2p.orderNew.youReceive'),
      value: `≈ ${tokensText(project, amount)} ${project.coin}`,
      tone: 'up',
    })
  return rows.length > 0 && <LabelValueTable rows={rows} />
}

const styles = StyleSheet.create({
  panel: { gap: spacing.md },
  note: { textAlign: 'center' },
})
