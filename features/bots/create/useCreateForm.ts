/*
 * Holds the draft of a new bot and hands the form's view one object with values and handlers.
 * State keeps the stored draft, while the type in force is derived on each render and the problem
 * at each submit. The fields are filled from the pair's current price or, on request, from recent
 * closes, both through setDraft. Submitting checks the draft as rendered and passes it to
 * useDeploy, whose busy flag and problem are handed on.
 */
import { useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { writingProblem } from '#/core/inputs/amountReason'
import { useTranslation } from '#/core/texts/i18n'
import { useBotConfig } from '#/features/bots/botQueries'
import { BOT_TYPES } from '#/features/bots/botRules'
import { suggestGridParams } from '#/features/bots/grid/gridRules'
import { recentCloses } from '#/features/bots/pairs/recentCloses'
import { usePair } from '#/market-data/spotPrices'
import { checkDraft, checkLimit, type DraftProblem } from './checkRules'
import { draftFrom, seeded, textOf, withSuggestion, type BotDraft, type DraftAddress } from './draftRules'
import { fieldsOf } from './fields'
import { useDeploy } from './useDeploy'

export type CreateForm = ReturnType<typeof useCreateForm>

export function useCreateForm(address: DraftAddress) {
  const { t } = useTranslation()
  const config = useBotConfig().data ?? undefined
  const [kept, setDraft] = useState(() => draftFrom(address))
  const suggesting = useTask()
  const deploy = useDeploy()

  const types = BOT_TYPES.filter((type) => !config || config.enabledStrategies.has(type))
  // A stored type that isn't enabled gives way to the first enabled one without being overwritten
  // in state. With none enabled it stays, and until the config is there all types count as
  // enabled.
  const type = types.includes(kept.type) ? kept.type : (types[0] ?? kept.type)
  const draft: BotDraft = type === kept.type ? kept : { ...kept, type }

  // Watches the price only until it has filled the fields: later ones change nothing.
  const price = usePair(draft.pair, ({ close }) => (draft.seededFor === draft.pair ? 0 : close)) ?? 0
  // Setting state while rendering makes React render again at once. This ends when seededFor
  // equals the pair, since the selector above then yields 0.
  if (price > 0) setDraft(seeded(draft, price))

  function problemOf(isArmed: boolean): string | undefined {
    const least = config?.effectiveMinBySymbol.get(draft.pair.trim().toUpperCase())
    const problem = checkDraft(draft, least)
    // Whoever types "0,5" reads how to write it, and not that an amount is missing.
    const unclear = fieldsOf[draft.type]
      .filter(({ side }) => side === undefined || side === draft.side)
      .map(({ name }) => writingProblem(textOf(draft, name), t))
      .find(Boolean)
    // Skipped without a pair, so that the result of checkDraft is the one shown then.
    if (draft.pair !== '' && unclear) return unclear
    // The limit matters only for a bot that starts at once, and only after the draft itself has
    // passed.
    const limit = !problem && isArmed ? checkLimit(draft) : undefined
    if (limit) return writingProblem(draft.limit, t) ?? words(limit)
    return problem && words(problem)
  }
  const words = ({ text, values }: DraftProblem) => t(`bots.errors.${text}`, values)

  const change = (parts: Partial<BotDraft>) => setDraft((now) => ({ ...now, ...parts }))
  return {
    draft,
    types,
    eligible: config?.eligibleSymbols,
    setDraft,
    change,
    suggesting: suggesting.busy,
    suggest() {
      const { pair } = draft
      if (pair.trim() === '') return deploy.refuse(t('bots.errors.symbolRequired'))
      deploy.clear()
      change({ suggestion: '' })
      return void suggesting.run(async () => {
        // A failed request becomes undefined and ends in the "failed" text; a list with too few
        // usable closes ends in "tooLittle".
        const closes = await recentCloses(pair).catch(() => undefined)
        const found = suggestGridParams(closes)
        const suggestion = found
          ? t('bots.suggest.derived', { n: found.basis })
          : t(closes ? 'bots.suggest.tooLittle' : 'bots.suggest.failed')
        // The user may have chosen another pair meanwhile, and would trade it within this band.
        setDraft((now) => {
          if (now.pair !== pair) return now
          return { ...(found ? withSuggestion(now, draft.type, found) : now), suggestion }
        })
      })
    },
    submit(isArmed: boolean) {
      const problem = problemOf(isArmed)
      if (problem) return deploy.refuse(problem)
      return deploy.run(draft, isArmed)
    },
    busy: deploy.busy,
    problem: deploy.problem,
    signalBot: deploy.signalBot,
  }
}
