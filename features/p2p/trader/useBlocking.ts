/*
 * Gives a trader's page its block button: the current state, a busy flag and a function that asks
 * first and then sends. The state comes from the account's list of blocked users, and the same
 * flag picks the endpoint, the texts and the check afterwards. A success is written to the local
 * flag and the cached list.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { MARKET_ADS } from '#/features/p2p/market/adRecord'
import { blockedUsersQuery } from './traderQueries'
import type { BlockedUser } from './traderRecord'

interface Trader {
  uid: string
  name: string
}

/** Blocks a trader, or takes that back, after asking. */
export function useBlocking({ uid, name }: Trader) {
  const { t } = useTranslation()
  const cache = useQueryClient()
  /** Whether this screen has blocked the trader. It counts only while the list can't be read. */
  const [hasBlocked, setHasBlocked] = useState(false)
  const isIn = (list: BlockedUser[]) => list.some(({ blockedUid }) => blockedUid === uid)
  const { data } = useAccountQuery(blockedUsersQuery)
  const isBlocked = data ? isIn(data) : hasBlocked
  const deed = isBlocked ? 'unblock' : 'block'

  const title = t(`p2p.trader.${deed}Title`)
  const { busy, run: toggleBlock } = useAction<void, unknown>({
    name: `p2p-block ${uid}`,
    send: () => apiPost(`/uc/p2p/${deed}-user`, { blockedUid: uid }),
    // True when the list read now differs from the state the button showed: after a block the uid
    // must be in it, after an unblock it must be gone.
    lookUp: async () => isIn(await readNow(blockedUsersQuery)) !== isBlocked,
    refresh: () =>
      Promise.all(
        [blockedUsersQuery.queryKey, MARKET_ADS].map((queryKey) => cache.invalidateQueries({ queryKey })),
      ),
    failureText: t(`p2p.trader.${deed}Error`),
    title: () => ofSubject(title, name, t),
    asToast: true,
    successText: () => t(`p2p.trader.${deed}Success`),
    failureTitle: () => t('common.error'),
    onSuccess() {
      setHasBlocked(!isBlocked)
      const entry = { id: '', blockedUid: uid, blockedName: name, reason: '', createdAt: '' }
      // A list that was never read stays undefined, since a list of this one entry would pass for
      // the complete one. The uid is filtered out before the entry is added, so blocking can't
      // list it twice.
      cache.setQueryData(blockedUsersQuery.queryKey, (list) => {
        const others = list?.filter(({ blockedUid }) => blockedUid !== uid)
        return isBlocked ? others : others && [...others, entry]
      })
    },
  })

  const ask = useQuestion({ about: `${uid} ${deed}` })
  return {
    busy,
    isBlocked,
    confirmBlockToggle: () =>
      ask({
        title,
        message: t(`p2p.trader.${deed}Desc`, { name: name || t('p2p.trader.fallback') }),
        confirm: t(`p2p.trader.${deed}`),
        danger: !isBlocked,
        onConfirm: toggleBlock,
      }),
  }
}
