/*
 * Shows the address and the secret key with which an alert source reaches one bot, and makes or
 * replaces that key. `useWebhook` keeps both in component state: the address starts as a path made
 * from the bot's id, the secret starts empty and is filled by the answer to a rotation. The panel
 * chooses its view by the secret: an empty one brings the button that generates a key, any other
 * brings `Secret` with copying and rotating. Both views send the same rotation request.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { API_BASE } from '#/core/api/config'
import { mayHaveBeenDone } from '#/core/api/failure'
import { showAlert } from '#/core/overlays/alert'
import { copyText } from '#/core/platform/clipboard'
import { useTranslation } from '#/core/texts/i18n'
import { Text } from '#/core/ui/text'
import { useBotDetail } from '#/features/bots/botQueries'
import { canStartBot } from '#/features/bots/botRules'
import { CcButton } from '#/features/bots/console/CcButton'
import { CcCanvas, CcScroll } from '#/features/bots/console/CcCanvas'
import { CommandHeader } from '#/features/bots/console/CommandHeader'
import { cc, ccFont, ccRadius, ccSpace, tint } from '#/features/bots/console/palette'
import { BracketPanel, ErrorLine, TonedBox } from '#/features/bots/console/panels'
import { Reveal } from '#/features/bots/console/Reveal'
import { MicroLabel, Prose } from '#/features/bots/console/texts'

/** The full address of a webhook. Most come as a path below the trading service. */
const webhookAddress = (path: string): string => (path.startsWith('http') ? path : `${API_BASE}/tx${path}`)

/** What an alert source needs to send a bot its signals. Only this page shows the secret, and only until it is left. */
export function SignalWebhookPanel({ botId, onDone }: { botId: string; onDone: () => void }) {
  const { t } = useTranslation()
  const webhook = useWebhook(botId)
  // Until the bot has been loaded, its state is undefined here. The result only decides on the
  // closing note about starting the bot; address and key don't wait for it.
  const isIdle = canStartBot(useBotDetail(botId).data?.bot?.instance.state)
  // For bot 42 the path `/bot/signal/webhook/42` gets the base address and `/tx` in front. A path
  // that starts with "http" is shown and copied as it came.
  const address = webhookAddress(webhook.path)
  return (
    <CcCanvas>
      <CcScroll>
        <CommandHeader title={t('bots.signal.title')} subtitle={t('bots.signal.subtitle')} />
        <Reveal index={0}>
          <BracketPanel tabLabel={t('bots.signal.endpointTab')} tone="cyan">
            <MicroLabel>{t('bots.signal.url')}</MicroLabel>
            <Code text={address} />
            <CcButton
              variant="outline"
              tone="cyan"
              label={t('bots.signal.copyUrl')}
              onPress={() => webhook.copy(address, t('bots.signal.urlCopied'))}
            />
          </BracketPanel>
        </Reveal>
        <Reveal index={1}>
          <BracketPanel tabLabel={t('bots.signal.keyTab')} tone="amber">
            {webhook.secret === '' ? (
              <>
                <Prose color={cc.dim}>{t('bots.signal.generateDesc')}</Prose>
                <CcButton
                  tone="amber"
                  label={t('bots.signal.generate')}
                  loading={webhook.busy}
                  onPress={webhook.rotateSecret}
                />
              </>
            ) : (
              <Secret webhook={webhook} />
            )}
          </BracketPanel>
        </Reveal>
        {webhook.problem !== '' && <ErrorLine text={webhook.problem} />}
        <CcButton variant="outline" label={t('bots.signal.done')} onPress={onDone} />
        {isIdle && (
          <Prose size={11} color={cc.faint} style={styles.centred}>
            {t('bots.signal.startNote')}
          </Prose>
        )}
      </CcScroll>
    </CcCanvas>
  )
}

/**
 * Gets the panel's own `webhook` object. Calling `useWebhook` here would create a second state
 * with an empty secret, and a rotation would not reach the panel.
 */
function Secret({ webhook }: { webhook: ReturnType<typeof useWebhook> }) {
  const { t } = useTranslation()
  return (
    <>
      <TonedBox tone="lime">
        <Prose size={12} color={cc.lime}>
          {t('bots.signal.once')}
        </Prose>
      </TonedBox>
      <Code text={webhook.secret} isSecret />
      <View style={styles.buttons}>
        <CcButton
          tone="amber"
          label={t('bots.signal.copyKey')}
          onPress={() => webhook.copy(webhook.secret, t('bots.signal.secretCopied'), true)}
          style={styles.button}
        />
        <CcButton
          variant="outline"
          tone="amber"
          label={t('bots.signal.rotate')}
          loading={webhook.busy}
          onPress={webhook.rotateSecret}
          style={styles.button}
        />
      </View>
      <Prose size={12} color={cc.dim}>
        {t('bots.signal.headerNote', { header: 'X-Bot-Signature' })}
      </Prose>
    </>
  )
}

/** A secret can't be selected: only its copy button marks it as sensitive on the clipboard. */
const Code = ({ text, isSecret = false }: { text: string; isSecret?: boolean }) => (
  <View style={[styles.code, isSecret && styles.secret]}>
    <Text selectable={!isSecret} style={styles.codeText}>
      {text}
    </Text>
  </View>
)

/**
 * A rotation ends in one of three ways. Success puts the new secret in place, a clear refusal
 * leaves the old one, and a failure after which the exchange may have acted empties it, which
 * brings the generate button back.
 */
function useWebhook(botId: string) {
  const { t } = useTranslation()
  // Empty means that this page knows no secret, not that the bot has none: one made on an earlier
  // visit isn't read back.
  const [secret, setSecret] = useState('')
  // Made from the id, so that the address can be shown and copied before any rotation has been
  // answered.
  const [path, setPath] = useState(`/bot/signal/webhook/${botId}`)
  const rotation = useAction({
    name: `rotate-bot-secret ${botId}`,
    // The input is the secret to replace, so that replacing the new one right away isn't taken for a double tap.
    send: (_replaced: string) =>
      apiPost('/tx/bot/signal/rotate-secret', { botId }).catch((failure: unknown) => {
        // The exchange may have replaced the secret, and would refuse signals that are signed with the old one.
        if (mayHaveBeenDone(failure)) setSecret('')
        // Thrown again so that the action still learns of the failure. Without this, the promise
        // would resolve with undefined and count as a success.
        throw failure
      }),
    failureText: t('bots.signal.failed'),
    // Replacing the secret twice does no harm: only the last one counts.
    safeToRepeat: true,
    title: () => t('bots.list.idLabel', { id: botId }),
    onSuccess(answer) {
      const { webhookSecret, webhookPath } = asRecord(answer)
      setSecret(readText(webhookSecret))
      // The answer's path counts only if it has one. An empty path would leave an address that
      // ends in `/tx` and leads to no bot.
      if (readText(webhookPath)) setPath(readText(webhookPath))
    },
  })
  return {
    secret,
    path,
    busy: rotation.busy,
    problem: rotation.problem,
    // The first run gets an empty string, and one after its answer gets the secret that is then
    // shown. Pressing twice before the answer gives the same input both times.
    rotateSecret: () => rotation.run(secret),
    // Tells of the copy only after the clipboard call has succeeded. `sensitive` is off for the
    // address, and `Secret` turns it on for the key.
    copy: (text: string, told: string, sensitive = false) =>
      void copyText(text, { sensitive }).then(() => showAlert(t('bots.signal.copied'), told)),
  }
}

const styles = StyleSheet.create({
  code: {
    padding: ccSpace.md,
    borderRadius: ccRadius.md,
    borderWidth: 1,
    borderColor: cc.line,
    backgroundColor: cc.raised,
  },
  secret: { borderColor: tint(cc.amber, 0x66) },
  codeText: { color: cc.text, fontFamily: ccFont.mono, fontSize: 13, lineHeight: 19 },
  buttons: { flexDirection: 'row', gap: ccSpace.md },
  button: { flex: 1 },
  centred: { textAlign: 'center' },
})
