/*
 * Hands out signing secrets for signal bots and turns signed webhook calls into buy or sell
 * signals for the bot engine. The owner rotates the secret within a session; the webhook has no
 * session and relies on an HMAC of the body instead. Both routes look bots up in the same engine,
 * so a new secret counts from the next call on.
 */
import type { FastifyRequest } from 'fastify'
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { refuse, type Exchange } from '../../exchange.ts'
import { Refusal } from '../../refusal.ts'
import { botsOf } from './botEngine.ts'
import type { Bot } from './botRecords.ts'

/** Alerts from outside, each signed with the secret that its bot's owner was shown once. */
export default function signals(exchange: Exchange): void {
  const engine = botsOf(exchange)

  exchange.post(
    '/tx/bot/signal/rotate-secret',
    { session: 'needed', form: ['botId'] },
    ({ person, form }) => {
      const bot = engine.bots.find((one) => one.person === person && String(one.id) === form.botId)
      // A bot that is missing, belongs to somebody else or has another type ends in the same
      // refusal, because `bot?.` yields undefined for the first two.
      if (bot?.strategy.type !== 'SIGNAL') throw refuse(500, 'This bot takes no signals')
      bot.secret = randomBytes(24).toString('hex')
      return { webhookSecret: bot.secret, webhookPath: `/bot/signal/webhook/${bot.id}` }
    },
  )

  // A scope with a body parser of its own, since the signature covers the body as it was sent.
  void exchange.http.register(async (place) => {
    // Fastify's own JSON parser would hand over an object, and `String(body)` would no longer be
    // the text that was signed.
    place.removeAllContentTypeParsers()
    place.addContentTypeParser('*', { parseAs: 'string' }, (_request, body, done) => done(null, body))
    place.post('/tx/bot/signal/webhook/:id', async (request, reply) => {
      try {
        return { code: 0, message: 'success', data: receive(request) }
      } catch (failure) {
        if (!(failure instanceof Refusal)) throw failure
        return reply.code(failure.status).send({ code: failure.code, message: failure.message, data: null })
      }
    })
  })

  function receive({ params, body, headers }: FastifyRequest): void {
    const { id } = params as { id: string }
    const bot = engine.bots.find((one) => String(one.id) === id)
    const text = String(body)
    // The signature is checked before the state and before the body is parsed. A missing header
    // becomes the text "undefined", whose 9 characters cannot match the 64 of the hex digest.
    if (!bot || !isSigned(bot, text, String(headers['x-bot-signature'])))
      throw refuse(401, 'Unknown bot or wrong signature', null, 401)
    if (bot.state !== 'RUNNING') throw refuse(500, 'This bot is not running')
    const { side } = JSON.parse(text) as { side?: string }
    if (side !== 'buy' && side !== 'sell') throw refuse(400, `side "${side}" is not known`)
    engine.signal(bot, side)
  }
}

function isSigned({ secret }: Bot, body: string, signature: string): boolean {
  if (secret === undefined) return false
  const expected = createHmac('sha256', secret).update(body).digest('hex')
  return (
    expected.length === signature.length && timingSafeEqual(Buffer.from(expected), Buffer.from(signature))
  )
}
