/*
 * Keeps the form of a backtest and its outcome, and starts two requests: one loads recent prices
 * into the form, the other runs the test. Both write to the same `problem`, so a newer message
 * replaces the older. A run checks the form first; if that fails, nothing is sent and the last
 * result stays.
 */
import { useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { asRecord, type ServerRecord } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { sanitizeNum } from '#/core/format/text'
import { writingProblem } from '#/core/inputs/amountReason'
import { useTranslation } from '#/core/texts/i18n'
import { isBotsDisabledError } from '#/features/bots/botQueries'
import type { BacktestableType } from '#/features/bots/botRules'
import { recentCloses } from '#/features/bots/pairs/recentCloses'
import {
  buildBacktestParams,
  checkBacktest,
  initialFields,
  seriesText,
  typedNumbers,
  type FieldName,
  type SampleShape,
} from './backtestRules'

const FEWEST_PRICES = 10

/** The form of a backtest, and what came of it. It changes nothing on the exchange. */
export function useBacktest() {
  const { t } = useTranslation()
  const [form, setForm] = useState({
    type: 'SPOT_GRID' as BacktestableType,
    symbol: '',
    startingQuote: '1000',
    feeRate: '',
    shape: 'sideways' as SampleShape,
    custom: '',
    fields: initialFields,
  })
  const [problem, setProblem] = useState('')
  const [isOff, setIsOff] = useState(false)
  const [result, setResult] = useState<ServerRecord>()
  const loading = useTask()
  const running = useTask()
  // Merges into the newest state, not the rendered one, so edits made while prices load aren't
  // overwritten.
  const change = (parts: Partial<typeof form>) => setForm((now) => ({ ...now, ...parts }))

  return {
    form,
    change,
    setField: (name: FieldName, text: string) =>
      setForm((now) => ({ ...now, fields: { ...now.fields, [name]: text } })),
    problem,
    isOff,
    goBack: () => setIsOff(false),
    result,
    loading: loading.busy,
    running: running.busy,

    loadRealPrices() {
      setProblem('')
      const { symbol } = form
      void loading.run(async () => {
        // A failed request becomes undefined, which keeps it apart from a list that is too short:
        // nine prices give `noRealData`, a failure `realDataFailed`.
        const closes = await recentCloses(symbol).catch(() => undefined)
        if (closes && closes.length >= FEWEST_PRICES)
          // The user may have typed another pair meanwhile, which has other prices.
          setForm((now) => (now.symbol === symbol ? { ...now, custom: JSON.stringify(closes) } : now))
        else setProblem(t(closes ? 'bots.backtest.noRealData' : 'bots.backtest.realDataFailed'))
      })
    },

    run() {
      // How the numbers are written is checked before whether they are there, and only the first
      // complaint is shown.
      const miswritten = typedNumbers(form)
        .map((typed) => writingProblem(typed, t))
        .find(Boolean)
      if (miswritten) return setProblem(miswritten)
      const reason = checkBacktest(form)
      if (reason) return setProblem(t(reason))
      setProblem('')
      setResult(undefined)
      // Built before the task starts, so later typing can't change what is sent. An empty fee rate
      // becomes undefined instead of an empty text.
      const request = {
        strategyType: form.type,
        symbol: form.symbol.trim().toUpperCase(),
        params: buildBacktestParams(form.type, form.fields),
        startingQuote: sanitizeNum(form.startingQuote),
        priceSeries: seriesText(form.custom, form.shape),
        feeRate: sanitizeNum(form.feeRate) || undefined,
      }
      return void running.run(async () => {
        try {
          setResult(asRecord(await apiPost('/tx/bot/backtest/run', request)))
        } catch (failure) {
          // A switched-off service swaps the screen for its notice; other failures keep the form
          // and show their message.
          if (isBotsDisabledError(failure)) setIsOff(true)
          else setProblem((failure as Error).message || t('bots.backtest.failed'))
        }
      })
    },
  }
}
