/*
 * Asks the user how to end a copy relationship, sends the choice and reports what became of the
 * positions. Both returned actions open a question first, and its buttons run one shared action,
 * so the two requests share a busy state, a refresh and the handling of failures. The path travels
 * with each run and decides the title and whether a mode is sent.
 */
import { useAction } from '#/core/actions/useAction'
import { useQuestion } from '#/core/actions/useQuestion'
import { apiPost } from '#/core/api/client'
import { showAlert } from '#/core/overlays/alert'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { copyingChanged } from '#/features/copy-trading/copyQueries'
import type { CopyFollow } from '#/features/copy-trading/copyRows'
import { followRowUnfollowed, unfollowResultText, type UnfollowMode } from './unfollowRules'

const UNFOLLOW_PATH = '/uc/copy-trader/unfollow'
const CLOSE_COPIES_PATH = '/uc/copy-trader/close-copies'

/**
 * What one run needs. It is fixed when the button is pressed, so titles and result text belong to
 * the request that was sent.
 */
interface Stop {
  path: string
  followId: string
  mode: UnfollowMode
}

/**
 * Stops copying a trader, or closes the positions that stayed open after an earlier unfollow. `name` is the trader's
 * as it stands on the screen.
 */
export function useUnfollow(follow: CopyFollow | undefined, name: string) {
  const { t } = useTranslation()
  const ask = useQuestion({ about: `${follow?.id}` })
  const { unfollowed, openCopies } = followRowUnfollowed(follow)
  const failureText = t('common.tryAgain')
  // Serves the action's title and the result alert, so both name the same step.
  const titleOf = (path: string) =>
    path === UNFOLLOW_PATH
      ? t('social.copyTrading.unfollowChoice.title')
      : t('social.copyTrading.unfollowChoice.closeCopies')
  const stop = useAction({
    name: `unfollow ${follow?.id}`,
    about: `${follow?.id}`,
    // In `traderId` the exchange expects the id of the follow, not the trader's.
    send: ({ path, followId, mode }: Stop) =>
      apiPost(path, { traderId: followId, mode: path === UNFOLLOW_PATH ? mode : undefined }),
    refresh: copyingChanged,
    busyUntilRefreshed: true,
    failureText,
    title: ({ path }) => ofSubject(titleOf(path), name, t),
    // The alert already tells the result, and undefined leaves no further success text. The mode
    // of the request stands in when the answer names none.
    successText: (answer, { path, mode }) => {
      showAlert(titleOf(path), unfollowResultText(t, answer, mode))
      return undefined
    },
    failureTitle: () => t('copyTrading.unfollow.failedTitle'),
  })
  const trader = `${t('account.profile.trader')}: ${name}\n\n`
  return {
    busy: stop.busy,
    unfollow: () => {
      if (!follow) return
      const end = (mode: UnfollowMode) => stop.run({ path: UNFOLLOW_PATH, followId: follow.id, mode })
      ask({
        title: t('social.copyTrading.unfollowChoice.title'),
        message: trader + t('social.copyTrading.unfollowChoice.body'),
        cancel: t('social.copyTrading.unfollowChoice.cancel'),
        other: {
          text: t('social.copyTrading.unfollowChoice.keep'),
          onPress: () => end('keep_positions'),
        },
        confirm: t('social.copyTrading.unfollowChoice.closeAll'),
        danger: true,
        onConfirm: () => end('close_all'),
      })
    },
    // Does nothing while the trader is still being copied; then the choice in `unfollow` applies.
    closeCopies: () => {
      if (!follow || !unfollowed) return
      const title = t('social.copyTrading.unfollowChoice.closeCopies')
      ask({
        title,
        message: trader + t('social.copyTrading.unfollowChoice.closeCopiesConfirm', { count: openCopies }),
        cancel: t('social.copyTrading.unfollowChoice.cancel'),
        confirm: title,
        danger: true,
        // This mode is not sent. It makes an answer without a mode read as closed positions,
        // including those that failed to close.
        onConfirm: () => stop.run({ path: CLOSE_COPIES_PATH, followId: follow.id, mode: 'close_all' }),
      })
    },
  }
}
