/*
 * Provides the two changes to linked sign-in accounts: unlinking a provider, and linking Apple.
 * Unlinking is confirmed by a question, then sent, then written into the cached list. Linking
 * first asks whether the server offers Apple, then opens Apple's sign-in, and sends the identity
 * token from it. Both have the list read again afterwards, and one busy flag covers the two.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { asRecord } from '#/core/answers/readAnswer'
import { apiPost, holdSession } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import {
  linkedAccountsQuery,
  telegramStatusQuery,
  type ConnectedProvider,
} from '#/features/account/accountQueries'
import { appleLogin, socialConfigQuery } from '#/features/sign-in/social/social'

/** Unlinks sign-in providers. `linkApple` is never called on Android, where `appleSupported` is false. */
export function useLinkedAccounts() {
  const { t } = useTranslation()
  const ask = useQuestion()
  const cache = useQueryClient()

  // One action serves the different providers: the one given to run is passed on to the callbacks,
  // which take its key or label.
  const unlink = useAction({
    name: 'unlink-account',
    safeToRepeat: true,
    title: ({ label }) => ofSubject(t('account.profile.connectedAccounts.unlink'), label, t),
    asToast: true,
    send: ({ key }: ConnectedProvider) => apiPost(`/uc/social/${key}/unlink`),
    // Shows the change without waiting for the next read. The whole entry is replaced, so the name
    // of the old account goes with it. With no list in the cache the updater returns undefined,
    // and nothing is written.
    onSuccess: (_answer, { key }) =>
      void cache.setQueryData(
        linkedAccountsQuery.queryKey,
        (accounts) => accounts && { ...accounts, [key]: { linked: false } },
      ),
    busyUntilRefreshed: true,
    // Telegram's status is a query of its own and would otherwise go on showing the old link. For
    // other providers the second entry is false, which Promise.all accepts as done.
    refresh: (_cache, { key }) =>
      Promise.all([
        cache.invalidateQueries(linkedAccountsQuery),
        key === 'telegram' && cache.invalidateQueries(telegramStatusQuery),
      ]),
    // Finds out from the list itself whether the unlinking took effect: true once the provider is
    // no longer linked there.
    lookUp: async ({ key }) => !asRecord((await readNow(linkedAccountsQuery))[key]).linked,
    failureText: t('account.profile.connectedAccounts.failedUnlink'),
  })

  const link = useAction({
    name: 'link-apple',
    title: () => ofSubject(t('account.profile.connectedAccounts.link'), 'Apple', t),
    asToast: true,
    send: async () => {
      // Taken before the first wait and checked just before the request, since the session may
      // change while Apple's sheet is open, and the token would then be linked to another account.
      const needSameSession = holdSession(Infinity)
      const { apple } = await cache.fetchQuery(socialConfigQuery)
      // Comes before appleLogin, so that the user doesn't sign in at Apple for nothing.
      if (!apple) throw new Error(t('account.profile.connectedAccounts.appleNotEnabled'))
      const { identityToken } = await appleLogin()
      needSameSession()
      await apiPost('/uc/social/apple/link', { identityToken })
    },
    refresh: () => cache.invalidateQueries(linkedAccountsQuery),
    busyUntilRefreshed: true,
    failureText: t('account.profile.connectedAccounts.failedLinkApple'),
    // The user only closed Apple's sheet: no message.
    onFailure: (failure) =>
      (failure as { code?: unknown }).code === 'ERR_REQUEST_CANCELED' ? '' : undefined,
  })

  return {
    busy: unlink.busy || link.busy,
    linkingApple: link.busy,
    linkApple: () => link.run(undefined),
    confirmUnlink: (provider: ConnectedProvider) =>
      ask({
        title: t('account.profile.connectedAccounts.unlink'),
        message: t('account.profile.connectedAccounts.unlinkConfirm', { provider: provider.label }),
        confirm: t('account.profile.connectedAccounts.unlink'),
        danger: true,
        // The request goes out only from here, after the user has confirmed.
        onConfirm: () => unlink.run(provider),
      }),
  }
}
