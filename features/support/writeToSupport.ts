import { SUPPORT_EMAIL } from '#/core/api/config'
import { notifyInfo } from '#/core/overlays/toast'
import { openLink } from '#/core/platform/links'

/** Begins an e-mail to our team. A phone without a mail program at least shows where to write to. */
export const writeToSupport = (): Promise<void> =>
  openLink(`mailto:${SUPPORT_EMAIL}`).catch(() => notifyInfo(SUPPORT_EMAIL))
