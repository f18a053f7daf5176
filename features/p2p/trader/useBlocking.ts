import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { alertFailure } from '#/core/actions/alertFailure'
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { useTranslation } from '#/core/texts/i18n'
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
  const ask = useQuestion({ about: uid })
  const [hasBlocked, setHasBlocked] = useState(false)

  const act = (blocks: boolean) => {
    const title = t(blocks ? 'p2p.trader.blockTitle' : 'p2p.trader.unblockTitle')
    const failed = t(blocks ? 'p2p.trader.blockError' : 'p2p.trader.unblockError')
    return {
      name: `p2p-block ${uid}`,
      send: () => apiPost(`/uc/p2p/${blocks ? 'block' : 'unblock'}-user`, { blockedUid: uid }),
      refresh: () =>
        Promise.all(
          [blockedUsersQuery.queryKey, MARKET_ADS].map((queryKey) => cache.invalidateQueries({ queryKey })),
        ),
      failed,
      title: () => `${title}: ${name}`,
      asToast: true,
      told: () => t(blocks ? 'p2p.trader.blockSuccess' : 'p2p.trader.unblockSuccess'),
      onDone() {
        setHasBlocked(blocks)
        cache.setQueryData(blockedUsersQuery.queryKey, (list) => list && changed(list, blocks))
      },
      onFailed: alertFailure(title, failed, t),
    }
  }
  const changed = (list: BlockedUser[], blocks: boolean): BlockedUser[] => {
    const others = list.filter(({ blockedUid }) => blockedUid !== uid)
    const entry = { id: '', blockedUid: uid, blockedName: name, reason: '', createdAt: '' }
    return blocks ? [...others, entry] : others
  }
  const block = useAction<void, unknown>(act(true))
  const unblock = useAction<void, unknown>(act(false))

  return {
    busy: block.busy || unblock.busy,
    /** On this screen: all that is known while the list can't be read. */
    hasBlocked,
    block: () =>
      ask({
        title: t('p2p.trader.blockTitle'),
        message: t('p2p.trader.blockDesc', { name: name || t('p2p.trader.fallback') }),
        confirm: t('p2p.trader.block'),
        danger: true,
        onConfirm: () => block.run(),
      }),
    unblock: () =>
      ask({
        title: t('p2p.trader.unblockTitle'),
        message: t('p2p.trader.unblockDesc', { name: name || t('p2p.trader.fallback') }),
        confirm: t('p2p.trader.unblock'),
        onConfirm: () => unblock.run(),
      }),
  }
}
