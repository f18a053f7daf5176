import { router } from 'expo-router'
import { useRef, useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { botsChanged } from '#/features/bots/botQueries'
import type { CreateBotFields, LimitFields } from '#/features/bots/botRules'
import { createBot } from './createBot'
import { createFieldsOf, limitOf, type BotDraft } from './draftRules'

interface Wish {
  fields: CreateBotFields
  /** Only to be started at once. */
  limit: LimitFields | undefined
}

const toHub = () => router.dismissTo('/bots')

/** Makes the bot of a form, and starts it when asked to. However often it is pressed, it stays one bot. */
export function useDeploy() {
  const { t } = useTranslation()
  const [signalBot, setSignalBot] = useState<string>()
  /** What has come of the form as it stood then. */
  const made = useRef<{ botId: string; wish: string; isStarted: boolean }>(undefined)

  const start = useAction({
    name: 'start-new-bot',
    send: ({ botId, limit }: { botId: string; limit: LimitFields }) =>
      apiPost('/tx/bot/start', { botId, ...limit }),
    refresh: botsChanged,
    failed: t('bots.actions.startFailed'),
    title: ({ botId }) => t('bots.list.idLabel', { id: botId }),
    told: (_answer, _input, isHere) => (isHere ? undefined : t('bots.create.started')),
    onDone: () => {
      if (made.current) made.current.isStarted = true
    },
    moveOn() {
      showAlert(t('bots.create.started'), t('bots.create.createdStartedBody'))
      toHub()
    },
  })

  const create = useAction({
    name: 'create-bot',
    send: ({ fields, limit }: Wish, press) => createBot(press, fields, limit !== undefined),
    refresh: botsChanged,
    failed: t('bots.errors.createFailed'),
    title: () => t('bots.create.title'),
    told: (_botId, { limit }, isHere) => (isHere || limit ? undefined : t('bots.create.created')),
    onDone(botId, { fields, limit }) {
      made.current = { botId, wish: JSON.stringify(fields), isStarted: false }
      if (fields.type === 'SIGNAL') setSignalBot(botId)
      else if (limit) start.run({ botId, limit })
    },
    moveOn(_botId, { fields, limit }) {
      if (fields.type === 'SIGNAL') showAlert(t('bots.create.signalDone'), t('bots.create.signalDoneDesc'))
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
      const before = made.current?.wish === JSON.stringify(fields) ? made.current : undefined
      start.leave()
      if (!before) return create.run({ fields, limit })
      create.leave()
      if (limit && !before.isStarted) return start.run({ botId: before.botId, limit })
      return toHub()
    },
  }
}
