import type { TFunction } from '#/core/texts/i18n'
import { ApiError, NeverSent } from './client'
import { SUSPENDED_CODE } from './suspension'

/** For a read: no answer came, or one that can't be read or is not the exchange's own, such as a gateway's error page. */
export const noAnswerCame = (error: unknown): boolean =>
  error instanceof TypeError ||
  (error instanceof ApiError && ((error.code as number | undefined) ?? -1) === -1)

/** For a change: no answer came, and the exchange may have made it all the same. */
export const mayHaveBeenDone = (error: unknown): boolean =>
  noAnswerCame(error) && !(error instanceof NeverSent)

/** The answer was lost, or the last code was sent a moment ago: a code may be on its way, and needs its field. */
export const codeMayCome = (error: unknown): boolean =>
  mayHaveBeenDone(error) || (error instanceof ApiError && error.code === 429)

/** For a step before the request itself, such as uploading its file: if that gets no answer, nothing was done. */
export const beforeIt = <Answer>(step: Promise<Answer>): Promise<Answer> =>
  step.catch((failure: unknown) => {
    throw noAnswerCame(failure) ? new Error((failure as Error).message) : failure
  })

/** What to tell a person whose order, transfer or withdrawal was not confirmed. */
export function actionFailure(error: unknown, fallback: string, t: TFunction): string {
  const message = (error instanceof Error && error.message) || fallback
  if (!mayHaveBeenDone(error)) return message
  return advised(message, adviceWhenUnknown(t))
}

/** A failure, and what else people should know. */
export const advised = (message: string, advice: string): string =>
  `${message.replace(/\.?$/, '.')} ${advice}`

/** Why something could not be read, where the exchange or the line gave a reason. */
export const readFailure = (error: unknown, fallback: string): string =>
  (error instanceof ApiError && error.message) || fallback

/** The exchange's words for what it has closed, such as during maintenance: trying again at once won't help. */
export const closedReason = (error: unknown): string | undefined =>
  error instanceof ApiError && [403, 503, SUSPENDED_CODE].includes(error.code) ? error.message : undefined

/** For a read that may succeed a moment later: no answer came, it is maintenance, or too many ask at once. */
export const isTemporary = (error: unknown): boolean =>
  noAnswerCame(error) || (error instanceof ApiError && [429, 503].includes(error.code))

/** For a read: the exchange has said no, as to a record that it doesn't have. No failure above means that. */
export const isRefused = (error: unknown): boolean =>
  error !== null && !isTemporary(error) && !closedReason(error)

export const adviceWhenUnknown = (t: TFunction): string => t('common.outcomeUnknown')
