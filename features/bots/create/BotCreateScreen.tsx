/*
 * Puts the form for a new bot together from panels that all get the same `form` object, read its
 * draft and write back through it. The draft's type decides which panels and buttons appear. As
 * soon as the id of a signal bot is known, the webhook panel takes the place of the whole form.
 */
import { router, useLocalSearchParams } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { Fields } from '#/core/inputs/Form'
import { useTranslation } from '#/core/texts/i18n'
import { CcButton } from '#/features/bots/console/CcButton'
import { CcCanvas, CcScroll } from '#/features/bots/console/CcCanvas'
import { CommandHeader } from '#/features/bots/console/CommandHeader'
import { ccSpace } from '#/features/bots/console/palette'
import { ErrorLine } from '#/features/bots/console/panels'
import { Reveal } from '#/features/bots/console/Reveal'
import { SignalWebhookPanel } from '#/features/bots/webhook/SignalWebhookPanel'
import type { DraftAddress } from './draftRules'
import { FundingPanel, RisksPanel } from './FundingPanels'
import { InstrumentPanel } from './InstrumentPanel'
import { ParamsPanel } from './ParamsPanel'
import { StrategyPanel } from './StrategyPanel'
import { useCreateForm } from './useCreateForm'

/**
 * The form of a new bot, which can start it at once. For a new signal bot, its webhook's address and key follow; for
 * another one, `openWebhook` leads to them.
 */
export function BotCreateScreen() {
  const { t } = useTranslation()
  // `webhook` is split off here so that it doesn't reach the form along with the draft's address.
  const { webhook, ...address } = useLocalSearchParams()
  const form = useCreateForm(address as DraftAddress)
  const { draft, busy } = form
  // A bot from the form goes before one from the address. A repeated parameter arrives as an
  // array, fails the check for a string and leaves the form on screen. The hooks above must stay
  // ahead of this early return, so that each render calls the same ones.
  const signalBot = form.signalBot ?? webhook
  if (typeof signalBot === 'string')
    return <SignalWebhookPanel botId={signalBot} onDone={() => router.dismissTo('/bots')} />

  const isSignal = draft.type === 'SIGNAL'
  // The order of the keys is the order on screen, and the place sets each panel's turn to appear.
  // For a signal bot `RisksPanel` moves from place 4 to 3, but its name as key keeps it mounted.
  const panels = {
    StrategyPanel,
    InstrumentPanel,
    ParamsPanel,
    ...(!isSignal && { FundingPanel }),
    RisksPanel,
  }
  // The second button alone submits with `true`, and a signal bot doesn't get it. While busy, a
  // signal bot's single button shows the loading state; for other types the first button changes
  // its label and the second one shows the loading.
  return (
    <CcCanvas>
      <CcScroll>
        <CommandHeader title={t('bots.create.title')} subtitle={t('bots.create.subtitle')} />
        <Fields busy={busy}>
          {Object.entries(panels).map(([name, Panel], place) => (
            <Reveal key={name} index={place}>
              <Panel form={form} />
            </Reveal>
          ))}
        </Fields>
        {form.problem !== '' && <ErrorLine text={form.problem} />}
        <View style={styles.buttons}>
          <CcButton
            variant={isSignal ? 'solid' : 'outline'}
            label={t(busy && !isSignal ? 'bots.create.staging' : 'bots.create.stage')}
            loading={busy && isSignal}
            disabled={busy}
            onPress={() => form.submit(false)}
            style={styles.button}
          />
          {!isSignal && (
            <CcButton
              label={t('bots.create.arm')}
              loading={busy}
              onPress={() => form.submit(true)}
              style={styles.button}
            />
          )}
        </View>
      </CcScroll>
    </CcCanvas>
  )
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: ccSpace.md },
  button: { flex: 1 },
})
