import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useTask } from '#/core/actions/useTask'
import { apiPost } from '#/core/api/client'
import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { plain, readDecimal } from '#/core/format/amount'
import { notifyError, notifySuccess } from '#/core/overlays/toast'
import { useTranslation } from '#/core/texts/i18n'
import { alertListQuery } from './alertQueries'
import { isUsdQuoted, normalizeAlertSymbol, signedPercent, type AlertCondition } from './alertRules'

const percentProblems = {
  zero: 'priceAlerts.percentZero',
  range: 'priceAlerts.percentRange',
  nan: 'priceAlerts.needPercent',
}

const empty = { symbol: '', price: '', percent: '', note: '' }

export function useAlertForm() {
  const { t } = useTranslation()
  const cache = useQueryClient()
  const [form, setForm] = useState({
    ...empty,
    market: 'SPOT' as 'SPOT' | 'FUTURES',
    condition: 'ABOVE' as AlertCondition,
    mode: 'PRICE' as 'PRICE' | 'PERCENT',
    repeat: false,
  })
  const { busy: creating, run } = useTask()
  const change = (changes: Partial<typeof form>) => setForm((before) => ({ ...before, ...changes }))

  const refresh = () => void cache.invalidateQueries({ queryKey: alertListQuery.queryKey })

  /** The fields that say when to fire, or the text that says what is wrong with them. */
  function target(symbol: string): Record<string, string> | string {
    if (form.mode === 'PRICE') {
      const price = readDecimal(form.price)
      return price.gt(0)
        ? { conditionType: form.condition, targetPrice: plain(price) }
        : 'priceAlerts.needPrice'
    }
    if (!isUsdQuoted(symbol)) return 'priceAlerts.percentUsdOnly'
    const percent = signedPercent(form.condition, form.percent)
    return typeof percent === 'number' ? { percent: plain(percent) } : percentProblems[percent]
  }

  async function create() {
    const symbol = normalizeAlertSymbol(form.symbol)
    const fields = symbol === '' ? 'priceAlerts.needSymbol' : target(symbol)
    if (typeof fields === 'string') return notifyError(t(fields))
    try {
      await apiPost('/uc/price-alert/create', {
        symbol,
        market: form.market,
        note: form.note.trim() || undefined,
        recurring: form.repeat ? '1' : undefined,
        source: 'MOBILE',
        ...fields,
      })
      notifySuccess(t('priceAlerts.created'))
      // What was changed meanwhile is the next alert.
      setForm((now) => (now === form ? { ...now, ...empty } : now))
      refresh()
    } catch (error) {
      notifyError(actionFailure(error, t('priceAlerts.createFailed'), t))
      if (outcomeUnknown(error)) refresh()
    }
    return undefined
  }

  return { form, change, creating, create: () => void run(create) }
}
