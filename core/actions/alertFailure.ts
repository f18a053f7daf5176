import { actionFailure, outcomeUnknown } from '#/core/api/failure'
import { showAlert } from '#/core/overlays/alert'
import type { TFunction } from '#/core/texts/i18n'

/**
 * An action's `onFailed` where outcomes are told in a dialog. `title` names what was tried: an answer that was lost may
 * still mean success, and only a refusal is called an error, or what `refused` says.
 */
export const alertFailure =
  (title: string, failed: string, t: TFunction, onClose?: () => void, refused = t('common.error')) =>
  (failure: unknown) => {
    showAlert(outcomeUnknown(failure) ? title : refused, actionFailure(failure, failed, t), [
      { text: t('common.ok'), onPress: onClose },
    ])
    return ''
  }
