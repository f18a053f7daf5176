import { queryOptions, useQuery, useQueryClient, type QueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { asRecord, needRecord, readBareList } from '#/core/answers/readAnswer'
import { accountRecord } from '#/core/api/accountQuery'
import { ApiError, apiGet, apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { wsManager } from '#/market-data/wsManager'
import {
  readBandState,
  readBotConfig,
  readBotDetail,
  readBotRows,
  readPnlHistory,
  readTemplate,
} from './botRecords'
import { buildBotListParams, type BotType } from './botRules'

export const QK = {
  all: ['bots'],
  list: (includeArchived: boolean) => ['bots', 'list', { includeArchived }],
  detail: (botId: string) => ['bots', 'detail', botId],
  history: (botId: string) => ['bots', 'analytics-history', botId],
  band: (botId: string) => ['bots', 'band-state', botId],
  config: ['bots', 'config'],
}
export const SOCIAL_QK = {
  all: ['bots', 'social'],
  browse: (strategyType = '', symbol = '', page = 1, size = 20) => [
    'bots',
    'social',
    'browse',
    strategyType,
    symbol,
    page,
    size,
  ],
  template: (templateId: string) => ['bots', 'social', 'template', templateId],
}

/** The exchange's code for every request about bots while their service is switched off. */
export const CODE_BOTS_DISABLED = 4030

/** The bot service is switched off. A lost answer doesn't mean that: the bots trade on. */
export const isBotsOfflineError = (failure: unknown): boolean =>
  failure instanceof ApiError && (failure.code === CODE_BOTS_DISABLED || failure.status === 404)
export const isBotsDisabledError = isBotsOfflineError

/** Posts a request. A service that is switched off is an answer, too: screens say so instead of showing an error. */
async function ask(path: string, fields: object): Promise<{ answer?: unknown; disabled: boolean }> {
  try {
    return { answer: await apiPost(path, fields), disabled: false }
  } catch (failure) {
    if (isBotsOfflineError(failure)) return { disabled: true }
    throw failure
  }
}

export const fetchBots = async () => readBotRows(await apiPost('/tx/bot/list', buildBotListParams(true)))

const botsQuery = (includeArchived: boolean) =>
  accountRecord({
    queryKey: QK.list(includeArchived),
    ask: () => ask('/tx/bot/list', buildBotListParams(includeArchived)),
    read: ({ answer, disabled }) => ({
      rows: disabled ? [] : readBotRows(answer),
      disabled: disabled === true,
    }),
    // The socket tells changes at once. While it is down, only a poll shows that a bot has stopped.
    refetchInterval: 15_000,
  })
export const useBots = (enabled = true, includeArchived = false) =>
  useAccountQuery(botsQuery(includeArchived), enabled)

const botDetailQuery = (botId: string) =>
  accountRecord({
    queryKey: QK.detail(botId),
    ask: () => ask('/tx/bot/detail', { botId }),
    read: ({ answer, disabled }) => ({
      bot: disabled ? undefined : readBotDetail(answer),
      disabled: disabled === true,
    }),
    refetchInterval: 5000,
  })
export const useBotDetail = (botId: string) => useAccountQuery(botDetailQuery(botId), botId !== '')

const pnlHistoryQuery = (botId: string) =>
  accountRecord({
    queryKey: QK.history(botId),
    ask: () => ask('/tx/bot/analytics/history', { botId }),
    read: ({ answer }) => readPnlHistory(answer),
    refetchInterval: 30_000,
    staleTime: 30_000,
    // A curve of the past stays true.
    maxAge: Infinity,
  })
export const useBotAnalyticsHistory = (botId: string) => useAccountQuery(pnlHistoryQuery(botId), botId !== '')

const bandStateQuery = (botId: string) =>
  accountRecord({
    queryKey: QK.band(botId),
    ask: () => apiPost('/tx/bot/band-state', { botId }),
    read: readBandState,
    refetchInterval: 15_000,
    staleTime: 10_000,
  })
export const useBotBandState = (botId: string, active: boolean) =>
  useAccountQuery(bandStateQuery(botId), active && botId !== '')

interface TemplateFilter {
  strategyType?: BotType | undefined
  symbol?: string | undefined
  page?: number
  size?: number
}
const browseQuery = ({ strategyType, symbol, page = 1, size = 20 }: TemplateFilter) =>
  queryOptions({
    queryKey: SOCIAL_QK.browse(strategyType, symbol, page, size),
    queryFn: async () => {
      const { answer, disabled } = await ask('/tx/bot/social/browse', { strategyType, symbol, page, size })
      return { rows: readBareList(asRecord(answer).rows).map(readTemplate), disabled }
    },
    staleTime: 10_000,
  })
export const useBrowseTemplates = (filter: TemplateFilter, enabled = true) =>
  useQuery({ ...browseQuery(filter), enabled })

const templateQuery = (templateId: string) =>
  queryOptions({
    queryKey: SOCIAL_QK.template(templateId),
    queryFn: async () => {
      const { answer, disabled } = await ask('/tx/bot/social/detail', { templateId })
      return { template: answer == null ? undefined : readTemplate(needRecord(answer)), disabled }
    },
    staleTime: 10_000,
  })
export const useTemplateDetail = (templateId: string) =>
  useQuery({ ...templateQuery(templateId), enabled: templateId !== '' })

const configQuery = queryOptions({
  queryKey: QK.config,
  queryFn: async () => readBotConfig(await apiGet('/tx/bot/config')),
  staleTime: 5 * 60_000,
})
/** Which strategies and pairs the exchange allows. While `data` is undefined or null, none is ruled out. */
export const useBotConfig = () => useQuery(configQuery)

/** To call when a bot was created, started, stopped or archived, or may have been. */
export const botsChanged = (cache: QueryClient): Promise<unknown> =>
  // `moneyMoved` reads bots and balances again, but no templates.
  Promise.all([moneyMoved(cache), cache.invalidateQueries({ queryKey: SOCIAL_QK.all })])

/** Reads bots, templates and balances again whenever the socket tells that a bot has changed. */
export function useBotRealtime(): void {
  const cache = useQueryClient()
  useEffect(
    () =>
      wsManager.subscribe('notifications', ({ data }) => {
        // The orders of a running bot freeze money, so balances change when it starts or stops.
        if (asRecord(data).notifType === 'BOT_LIFECYCLE') void botsChanged(cache)
      }),
    [cache],
  )
}
