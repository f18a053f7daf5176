/*
 * Keeps the link code and runs three actions on the Telegram link: getting a code, unlinking, and
 * switching one notification. The code is local state, from which both the message to the bot and
 * the link into Telegram are made. Whether an account is linked comes from the shared query cache,
 * which unlinking and switching bring up to date after their requests.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord, readText } from '#/core/answers/readAnswer'
import { apiPost } from '#/core/api/client'
import { TELEGRAM_ORIGIN } from '#/core/api/config'
import { readNow } from '#/core/api/queryClient'
import { openLink } from '#/core/platform/links'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { notifyError } from '#/core/ui/toast'
import { linkedAccountsQuery, telegramStatusQuery } from '#/features/account/accountQueries'
import { socialConfigQuery } from '#/features/sign-in/social/social'
import { notifyParams, withNotify, type TelegramNotice } from './telegramRules'

/** Links the account to the exchange's Telegram bot: the user sends the bot a code. */
export function useTelegram() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const cache = useQueryClient()
  const status = useQuery(telegramStatusQuery)
  const bot = readText(useQuery(socialConfigQuery).data?.telegramBotUsername).replace(/^@/, '')
  const [code, setCode] = useState('')

  const generate = useAction({
    name: 'telegram-code',
    // A lost answer leaves no more than a code that nobody has seen.
    safeToRepeat: true,
    asToast: true,
    send: async () => {
      const answer = readText(asRecord(await apiPost('/uc/telegram/generate-link-code')).code)
      // An answer without a code counts as a failure. Otherwise `onSuccess` would store an empty
      // code, and a command already on the screen would vanish without a message.
      if (answer === '') throw new Error(t('account.profile.failedGenerateCode'))
      return answer
    },
    failureText: t('account.profile.failedGenerateCode'),
    onSuccess: setCode,
  })

  const unlink = useAction({
    name: 'telegram-unlink',
    safeToRepeat: true,
    title: () => ofSubject(t('account.profile.connectedAccounts.unlink'), 'Telegram', t),
    successTextStandsAlone: true,
    asToast: true,
    send: () => apiPost('/uc/telegram/unlink'),
    // Reads the status anew and answers whether the unlinking has taken effect: anything but
    // `linked === true` means that it has.
    lookUp: async () => (await readNow(telegramStatusQuery)).linked !== true,
    failureText: t('account.profile.connectedAccounts.failedUnlink'),
    successText: () => t('account.profile.telegramUnlinked'),
    // The card for linking comes back after this, and would otherwise offer the code made before.
    onSuccess: () => setCode(''),
    busyUntilRefreshed: true,
    // The second list is invalidated only after the refetch of the status has settled.
    refresh: async () => {
      await cache.invalidateQueries(telegramStatusQuery)
      await cache.invalidateQueries(linkedAccountsQuery)
    },
  })

  const notify = useAction({
    name: 'telegram-notice',
    safeToRepeat: true,
    asToast: true,
    // Sends only the switch that changed, with its value as text: turning deposits on gives `{
    // deposits: 'true' }`.
    send: ({ key, on }: { key: TelegramNotice; on: boolean }) =>
      apiPost('/uc/telegram/notifications', notifyParams(key, on)),
    // `withNotify` makes the change even when the answer is empty.
    onSuccess: (answer, { key, on }) =>
      void cache.setQueryData(
        telegramStatusQuery.queryKey,
        (now) => now && { ...withNotify(now, key, on), ...asRecord(answer) },
      ),
    // Follows the value that `onSuccess` wrote into the cache with a fresh read from the server.
    refresh: () => cache.invalidateQueries(telegramStatusQuery),
    failureText: t('account.profile.telegramNotify.failed'),
  })

  return {
    status,
    bot,
    /** The message to send to the bot; empty until there is a code. */
    command: code && `/start ${code}`,
    generating: generate.busy,
    generate: () => generate.run(undefined),
    unlinking: unlink.busy,
    confirmUnlink: () =>
      ask({
        title: t('account.profile.connectedAccounts.unlink'),
        message: t('account.profile.telegramUnlinkConfirm'),
        confirm: t('account.profile.connectedAccounts.unlink'),
        danger: true,
        onConfirm: () => unlink.run(undefined),
      }),
    changing: notify.busy,
    toggleNotify: (key: TelegramNotice, on: boolean) => notify.run({ key, on }),
    // Telegram passes the `start` parameter on to the bot, so a link ending in `some_bot?start=A1`
    // does the same as sending `/start A1` by hand. Both parts are encoded, as they come from the
    // server and may hold characters with a meaning in a URL.
    openTelegram: () =>
      void openLink(`${TELEGRAM_ORIGIN}/${encodeURIComponent(bot)}?start=${encodeURIComponent(code)}`).catch(
        () => notifyError(t('mobile.telegram.openFailed')),
      ),
  }
}
