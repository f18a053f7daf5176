import { ErrorBox, SuccessBox } from '#/core/ui/states'

/** What became of the last share or cash-out, wherever the user looks just then. */
export function ActionMessage({ of: { problem, success } }: { of: { problem: string; success: string } }) {
  if (problem !== '') return <ErrorBox text={problem} />
  return success === '' ? null : <SuccessBox text={success} />
}
