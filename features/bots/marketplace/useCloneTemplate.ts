/*
 * Asks for confirmation, posts the clone request and then offers to open the new draft. `confirm`
 * only puts the question; agreeing to it runs the action, whose `moveOn` reads the new bot's id
 * from the answer and shows an alert. The caller's `open` decides how to navigate, and runs only
 * when the alert's second button is pressed.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { botsChanged } from '#/features/bots/botQueries'
import type { BotTemplate } from '#/features/bots/botRecords'
import { openWebhook } from '#/features/bots/webhook/openWebhook'

/** Asks, and makes a draft bot of a template. `open` shows it. */
export function useCloneTemplate(template: BotTemplate, open: (botId: string) => void) {
  const { id: templateId, name, strategyType } = template
  const { t } = useTranslation()
  const ask = useQuestion({ about: templateId })
  const clone = useAction({
    name: `clone-template ${templateId}`,
    send: () => apiPost('/tx/bot/social/clone', { templateId }),
    refresh: botsChanged,
    failureText: t('bots.marketplace.cloneFailed'),
    title: () => ofSubject(t('bots.marketplace.clone'), name, t),
    // While the user is still here, the alert in `moveOn` tells of the success, and a text as well
    // would say it twice.
    successText: (_answer, _input, isHere) => (isHere ? undefined : t('bots.marketplace.cloned')),
    moveOn(answer) {
      const botId = readText(answer)
      // The draft is opened before its webhook, the same order that `useLimitSheet` keeps for a
      // restarted signal bot.
      const openDraft = () => {
        open(botId)
        if (strategyType === 'SIGNAL') openWebhook(botId)
      }
      showAlert(t('bots.marketplace.cloned'), t('bots.marketplace.clonedDesc'), [
        { text: t('common.ok') },
        { text: t('bots.marketplace.openDraft'), onPress: openDraft },
      ])
    },
    failureTitle: () => t('bots.marketplace.cloneFailedTitle'),
  })
  return {
    busy: clone.busy,
    confirm: () =>
      ask({
        title: t('bots.marketplace.cloneTitle'),
        message: t('bots.marketplace.cloneDesc'),
        confirm: t('bots.marketplace.clone'),
        onConfirm: () => clone.run(undefined),
      }),
  }
}
