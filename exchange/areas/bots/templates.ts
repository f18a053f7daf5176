/*
 * Keeps a list of shared bot strategies that people can browse, inspect, clone into a bot of their
 * own and add to. The list lives in memory, one for each call of the default function, and four
 * templates without an owner are put in at the end of the setup. Publishing and these first
 * entries both go through `share`, which gives out the ids, while `row` shapes a template for the
 * list and the detail view.
 */
import { refuse, type Exchange } from '../../exchange.ts'
import { pageOf } from '../../paging.ts'
import type { Person } from '../../people.ts'
import { botsOf } from './botEngine.ts'
import { BOT_TYPES, type BotType, type Strategy } from './botRecords.ts'

/**
 * `owner` is set only for templates that a person has published. `strategy` leaves out the id in
 * its type, since a template isn't tied to one bot.
 */
interface Template {
  id: number
  owner?: Person
  name: string
  description: string
  strategy: Omit<Strategy, 'id'>
  cloneCount: number
}

/** Strategies that people share. */
export default function templates(exchange: Exchange): void {
  const engine = botsOf(exchange)
  const { prices } = exchange
  const all: Template[] = []

  exchange.post(
    '/tx/bot/social/browse',
    { session: 'needed', form: ['strategyType?', 'symbol?', 'page', 'size'] },
    ({ form }) => {
      const type = form.strategyType
      if (type !== undefined && !BOT_TYPES.includes(type as BotType))
        throw refuse(400, `strategyType "${type}" is not known`)
      const [page, size] = [Number(form.page), Number(form.size)]
      // `filter` returns a new array, so sorting by clones leaves the order of `all` as it is. A
      // filter that the form leaves out lets everything through.
      const found = all
        .filter(({ strategy }) => type === undefined || strategy.type === type)
        .filter(({ strategy }) => form.symbol === undefined || strategy.symbol === form.symbol)
        .sort((one, other) => other.cloneCount - one.cloneCount)
      const rows = pageOf(found, { pageNo: form.page, pageSize: form.size }).map(row)
      return { rows, total: String(found.length), page, size }
    },
  )

  const templateOf = (id: string | undefined): Template => {
    // Ids are compared as text, so it doesn't matter that `row` sends some of them as numbers and
    // others as strings.
    const template = all.find((one) => String(one.id) === id)
    if (!template) throw refuse(500, 'Template not found')
    return template
  }
  exchange.post('/tx/bot/social/detail', { session: 'needed', form: ['templateId'] }, ({ form }) => {
    const template = templateOf(form.templateId)
    const { baseCoin, quoteCoin, params } = template.strategy
    return { ...row(template), baseCoin, quoteCoin, paramsJson: JSON.stringify(params) }
  })

  exchange.post('/tx/bot/social/clone', { session: 'needed', form: ['templateId'] }, ({ person, form }) => {
    const template = templateOf(form.templateId)
    template.cloneCount++
    return String(engine.add(person, template.strategy).id)
  })

  exchange.post(
    '/tx/bot/social/publish',
    { session: 'needed', form: ['fromStrategyId?', 'name', 'description?', 'visibility'] },
    ({ person, form }) => {
      if (form.visibility !== 'PUBLIC') throw refuse(400, `visibility "${form.visibility}" is not known`)
      // `fromStrategyId` is optional in the form, but without it no id matches, and the request
      // ends in "Strategy not found".
      const bot = engine.bots.find(
        (one) => one.person === person && String(one.strategy.id) === form.fromStrategyId,
      )
      if (!bot) throw refuse(500, 'Strategy not found')
      // Names must be unique only among one person's templates; two people may use the same one.
      if (all.some(({ owner, name }) => owner === person && name === form.name))
        throw refuse(500, 'You have a template of this name already')
      // The template keeps the bot's own strategy object, not a copy, so a change made inside that
      // object would show in the template, too.
      share(form.name!, form.description ?? '', bot.strategy, 0, person)
    },
  )

  function share(
    name: string,
    description: string,
    strategy: Omit<Strategy, 'id'>,
    cloneCount: number,
    owner?: Person,
  ): void {
    // Ids follow from the length of the list: the first is 601, and the four built-in ones reach
    // 604. They stay unique only as long as nothing is taken out of `all`.
    all.push({ id: 601 + all.length, name, description, strategy, cloneCount, ...(owner && { owner }) })
  }

  const on = (coin: string, type: BotType, params: Record<string, string>) => ({
    ...{ type, params, symbol: `${coin}/USDT`, baseCoin: coin, quoteCoin: 'USDT' },
  })
  // A share of 0.06 at a price of 100 gives the band from "94.00" to "106.00".
  const band = (coin: string, share: number) => ({
    lowerPrice: (prices.of(coin) * (1 - share)).toFixed(2),
    upperPrice: (prices.of(coin) * (1 + share)).toFixed(2),
  })
  share(
    'Quiet BTC ladder',
    'Small steps around the price, for weeks without news.',
    on('BTC', 'SPOT_GRID', { ...band('BTC', 0.06), gridCount: '16', perGridQuote: '40' }),
    412,
  )
  share(
    'Monday money',
    '',
    on('ETH', 'RECURRING_BUY', { perBuyQuote: '50', intervalSeconds: '604800' }),
    1284,
  )
  share(
    'Catch the dips',
    'Averages into SOL when it falls, and sells the whole bag two percent higher.',
    on('SOL', 'DCA', {
      ...{ baseOrderQuote: '60', safetyOrderQuote: '90', maxSafetyOrders: '4' },
      ...{ priceDeviationPct: '2.5', takeProfitPct: '2' },
    }),
    205,
  )
  share(
    'Three times ETH',
    'Margin trades across a wide band. Know what you do.',
    on('ETH', 'FUTURES_GRID', {
      ...{ ...band('ETH', 0.12), gridCount: '10', perGridQuote: '25', leverage: '3' },
      gridSpacingMode: 'GEOMETRIC',
    }),
    38,
  )
}

/**
 * Odd ids go out as numbers and even ones as strings: 601, then "602". An empty description
 * becomes null, and `cloneCount` is missing until somebody has cloned the template.
 */
const row = ({ id, name, description, strategy, cloneCount }: Template) => ({
  id: id % 2 ? id : String(id),
  name,
  description: description || null,
  strategyType: strategy.type,
  symbol: strategy.symbol,
  ...(cloneCount > 0 && { cloneCount }),
})
