import { SUPPORT_EMAIL } from '#/core/api/config'
import { openLink } from '#/core/platform/links'
import { notifyInfo } from '#/core/ui/toast'

/** Begins an e-mail to our team. A phone without a mail program at least shows where to write to. */
export const writeToSupport = (): Promise<void> =>
  openLink(`mailto:${SUPPORT_EMAIL}`).catch(() => notifyInfo(SUPPORT_EMAIL))
