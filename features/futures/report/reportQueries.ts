/*
 * Defines the query for one window and family; the answer is normalized before it enters the
 * cache.
 */
import { queryOptions } from '@tanstack/react-query'
import { apiGet } from '#/core/api/client'
import {
  buildFuturesReportUrl,
  normalizeFuturesReport,
  type ReportDays,
  type ReportFamily,
} from './reportReader'

/**
 * Leads every key, so filtering by it alone matches all windows and families.
 */
export const FUTURES_REPORT_QUERY_KEY = 'futures-report'

export const futuresReportQuery = (days: ReportDays, family: ReportFamily) =>
  queryOptions({
    queryKey: [FUTURES_REPORT_QUERY_KEY, days, family],
    queryFn: async () => normalizeFuturesReport(await apiGet(buildFuturesReportUrl(days, family))),
  })
