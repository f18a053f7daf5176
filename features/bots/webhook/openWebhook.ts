import { router } from 'expo-router'
import { countMove } from '#/core/overlays/TouchRest'

/** Shows the address and key of a signal bot. To call after its own page was opened, so that Back leads there. */
export function openWebhook(botId: string): void {
  countMove()
  router.push(`/bots/create?webhook=${botId}`)
}
