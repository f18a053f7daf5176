import { useTranslation } from '#/core/texts/i18n'
import type { BotListRow } from './botRecords'
import { stateLabel, typeLabel } from './botRules'

/** What bots, their types and their states are called. */
export function useBotNames() {
  const { t } = useTranslation()
  const typeName = (type: string) => t(`bots.type.${type}`, typeLabel(type))
  return {
    typeName,
    stateName: (state: string) => t(`bots.state.${state}`, stateLabel(state)),
    /** The type of the bot's strategy, or its id without one. */
    titleOf: ({ instance, strategy }: BotListRow) =>
      strategy?.type ? typeName(strategy.type) : `#${instance.id}`,
  }
}
