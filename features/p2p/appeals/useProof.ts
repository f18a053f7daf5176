/*
 * Joins two steps, uploading a picture and attaching its path to an order, into one object with a
 * single busy state and a single problem. Calling `choose` runs both: the second step starts only
 * when the upload hands over a path.
 */
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { moneyMoved } from '#/core/balances/moneyMoved'
import { usePictureUpload } from '#/core/files/usePictureUpload'
import { orderKey } from '#/features/p2p/room/orderKey'

interface ProofOptions {
  /** Takes pictures above 5 MB, too. */
  anySize?: boolean
  title: string
  failureText: string
  successText?: string
  onSuccess?: () => void
}

/** Lets the user choose a picture and attach it to the order as a proof of payment. */
export function useProof(order: string, options: ProofOptions) {
  const { anySize, title, failureText, successText, onSuccess } = options
  const picture = usePictureUpload('payment-proof', { anySize, failureText })
  const attachProof = useAction({
    name: `p2p-proof ${order}`,
    // `orderKey` supplies the fields that name the order, and the path is added beside them.
    send: (proofUrl: string) => apiPost('/uc/p2p/upload-payment-proof', { ...orderKey(order), proofUrl }),
    refresh: moneyMoved,
    busyUntilRefreshed: true,
    title: () => title,
    safeToRepeat: true,
    failureText,
    successText: () => successText,
    onSuccess,
  })
  // Both steps keep their own problem, so clearing one alone could leave an old message showing.
  function clear() {
    attachProof.clear()
    picture.clearProblem()
  }
  // If both steps have a problem, that of the upload is shown.
  return {
    busy: picture.busy || attachProof.busy,
    problem: picture.problem || attachProof.problem,
    success: attachProof.success,
    clear,
    choose: () => {
      // Clears the last outcome first, so that an old success isn't taken for the new picture's.
      clear()
      picture.upload(({ path }) => attachProof.run(path))
    },
  }
}
