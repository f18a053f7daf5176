/*
 * Holds the state of the new-alert form and sends it. create normalises the symbol, lets target
 * work out the firing fields, and either refuses with a text or passes the fields to the action
 * that posts them and refreshes the list. A string from target means a problem and a record means
 * success; create tells them apart by type alone.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { plain, positive } from '#/core/format/amount'
import { amountReason } from '#/core/inputs/amountReason'
import { registerForPush } from '#/core/session/push'
import { useTranslation, type TextKey } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { refreshAlerts } from './alertQueries'
import { isUsdQuoted, normalizeAlertSymbol, signedPercent, type AlertCondition } from './alertRules'

const percentProblems = {
  zero: 'priceAlerts.percentZero',
  range: 'priceAlerts.percentRange',
  nan: 'priceAlerts.needPercent',
} satisfies Record<string, TextKey>

/**
 * Only the typed fields are emptied after success; market, condition, mode and repeat keep their
 * values because change merges.
 */
const empty = { symbol: '', price: '', percent: '', note: '' }

export function useAlertForm() {
  const { t } = useTranslation()
  const [form, setForm] = useState({
    ...empty,
    market: 'SPOT' as 'SPOT' | 'FUTURES',
    condition: 'ABOVE' as AlertCondition,
    mode: 'PRICE' as 'PRICE' | 'PERCENT',
    repeat: false,
  })
  // Merging into the latest state lets a late answer clear its fields without undoing other
  // choices made meanwhile.
  const change = (changes: Partial<typeof form>) => setForm((before) => ({ ...before, ...changes }))

  const { busy, run, refuse } = useAction({
    name: 'create-price-alert',
    asToast: true,
    send: (fields: Record<string, string>) => apiPost('/uc/price-alert/create', fields),
    refresh: refreshAlerts,
    failureText: t('priceAlerts.createFailed'),
    title: ({ symbol, targetPrice, percent }) =>
      ofSubject(t('priceAlerts.newAlert'), `${symbol} ${targetPrice ?? `${percent}%`}`, t),
    successText: () => t('priceAlerts.created'),
    // Registration isn't awaited, so the created alert doesn't wait for it.
    onSuccess: () => void registerForPush(true),
    typed: [form.symbol, form.price, form.percent, form.note],
    clearForm: () => change(empty),
  })

  /** The fields that say when to fire, or the text that says what is wrong with them. */
  function target(symbol: string): Record<string, string> | string {
    if (form.mode === 'PRICE') {
      const price = positive(form.price)
      return price
        ? { conditionType: form.condition, targetPrice: plain(price) }
        : amountReason(form.price, t('priceAlerts.needPrice'), t)
    }
    if (!isUsdQuoted(symbol)) return t('priceAlerts.percentUsdOnly')
    const percent = signedPercent(form.condition, form.percent)
    // The sign carries the direction, so conditionType is not sent: BELOW with 5 gives a percent
    // of -5.
    return typeof percent === 'number'
      ? { percent: plain(percent) }
      : amountReason(form.percent, t(percentProblems[percent]), t)
  }

  function create() {
    const symbol = normalizeAlertSymbol(form.symbol)
    const fields = symbol === '' ? t('priceAlerts.needSymbol') : target(symbol)
    if (typeof fields === 'string') return refuse(fields)
    const note = form.note.trim()
    // A false value spreads to nothing, so note and recurring are left out rather than sent empty.
    return run({
      symbol,
      market: form.market,
      ...(note !== '' && { note }),
      ...(form.repeat && { recurring: '1' }),
      source: 'MOBILE',
      ...fields,
    })
  }

  return { form, change, creating: busy, create }
}
