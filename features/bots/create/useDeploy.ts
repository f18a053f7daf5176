/*
 * Sends a draft to the server in up to two actions: create, and start for a bot that exists but
 * isn't running yet. The ref made links them, holding the last created bot and its fields, so that
 * run can pick up where an earlier press ended. Each action has its own problem, and the hook
 * reports both joined together.
 */
import { router } from 'expo-router'
import { useRef, useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { botsChanged, fetchBots } from '#/features/bots/botQueries'
import { buildCreateBotPayload, type CreateBotFields, type LimitFields } from '#/features/bots/botRules'
import { hasStarted, placeBot } from '#/features/bots/placeBot'
import { createFieldsOf, limitOf, type BotDraft } from './draftRules'

interface Wish {
  fields: CreateBotFields
  /** Undefined for a bot that isn't to be started at once. */
  limit: LimitFields | undefined
}

const toHub = () => router.dismissTo('/bots')

/** Creates the bot of a form, and starts it when asked to. Pressed again, an unchanged form makes no second bot. */
export function useDeploy() {
  const { t } = useTranslation()
  const [signalBot, setSignalBot] = useState<string>()
  /** The last bot that was created, and the form that it was made of. */
  const made = useRef<{ botId: string; fields: string; isStarted: boolean }>(undefined)

  const start = useAction({
    name: 'start-new-bot',
    send: ({ botId, limit }: { botId: string; limit: LimitFields }) =>
      apiPost('/tx/bot/start', { botId, ...limit }),
    // Looks in a freshly fetched list for this bot, started under this limit, instead of relying
    // on an answer to the post.
    lookUp: async ({ botId, limit }) =>
      (await fetchBots()).some(({ instance }) => instance.id === botId && hasStarted(instance, limit)),
    refresh: botsChanged,
    failureText: t('bots.actions.startFailed'),
    title: ({ botId }) => ofSubject(t('bots.actions.startBot'), `#${botId}`, t),
    successText: (_answer, _input, isHere) => (isHere ? undefined : t('bots.create.started')),
    onSuccess: () => {
      // With this set, another press on the same form leads to the hub and doesn't start the bot
      // again.
      if (made.current) made.current.isStarted = true
    },
    moveOn: showStarted,
  })

  function showStarted() {
    showAlert(t('bots.create.started'), t('bots.create.createdStartedBody'))
    toHub()
  }

  const create = useAction({
    name: 'create-bot',
    async send({ fields, limit }: Wish, press) {
      const payload = buildCreateBotPayload({ ...fields, startImmediately: limit !== undefined })
      const place = async () => readText(await apiPost('/tx/bot/create', payload))
      const bot = await placeBot(press, { sent: fields, strategy: fields, place })
      // Read from the bot itself and not from the wish: it may exist without running though a
      // start was asked for.
      return { botId: bot.id, isStarted: hasStarted(bot, limit) }
    },
    refresh: botsChanged,
    failureText: t('bots.errors.createFailed'),
    title: ({ fields }) => ofSubject(t('bots.create.title'), fields.symbol, t),
    successText({ isStarted }, { limit }, isHere) {
      // When a start was asked for but hasn't happened, "created" would be half the story. Except
      // for signal bots, onSuccess sends the start next, and that action has its own text.
      if (isHere || (limit && !isStarted)) return undefined
      return t(isStarted ? 'bots.create.started' : 'bots.create.created')
    },
    onSuccess({ botId, isStarted }, { fields, limit }) {
      made.current = { botId, fields: JSON.stringify(fields), isStarted }
      if (fields.type === 'SIGNAL') setSignalBot(botId)
      else if (limit && !isStarted) start.run({ botId, limit })
    },
    // A wish with a limit that hasn't started falls through all branches: the start action then
    // shows the alert and leaves for the hub.
    moveOn({ isStarted }, { fields, limit }) {
      if (fields.type === 'SIGNAL') showAlert(t('bots.create.signalDone'), t('bots.create.signalDoneDesc'))
      else if (isStarted) showStarted()
      else if (!limit) {
        showAlert(t('bots.create.created'), t('bots.create.createdBody'))
        toHub()
      }
    },
  })

  return {
    signalBot,
    busy: create.busy || start.busy,
    problem: allProblems(start.problem, create.problem),
    // Clears start first, since its old problem would otherwise be shown along with this text.
    refuse(text: string) {
      start.clear()
      create.refuse(text)
    },
    clear() {
      start.clear()
      create.clear()
    },
    run(draft: BotDraft, isArmed: boolean) {
      const fields = createFieldsOf(draft)
      const limit = isArmed ? limitOf(draft) : undefined
      // Comparing JSON needs createFieldsOf to give its keys in a steady order. The limit isn't
      // compared, so changing it alone makes no second bot. If creation worked but the start
      // failed, pressing again finds isStarted false and only runs start.
      const before = made.current?.fields === JSON.stringify(fields) ? made.current : undefined
      start.clear()
      if (!before) return create.run({ fields, limit })
      create.clear()
      if (limit && !before.isStarted) return start.run({ botId: before.botId, limit })
      return toHub()
    },
  }
}
