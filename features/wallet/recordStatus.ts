import { firstPresent, readText, type ServerRecord } from '#/core/answers/readAnswer'
import type { TextIn } from '#/core/texts/i18n'
import type { NumTone } from '#/core/ui/text'

export interface UnifiedStatus {
  key: TextIn<'wallet.records.status'>
  label: string
  tone: NumTone
}

type WithdrawStatus = UnifiedStatus & { key: TextIn<'wallet.withdraw.status'> }

export const withdrawStatuses: WithdrawStatus[] = [
  { key: 'pending', label: 'Pending', tone: 'gold' },
  { key: 'processing', label: 'Processing', tone: 'plain' },
  { key: 'rejected', label: 'Rejected', tone: 'down' },
  { key: 'completed', label: 'Completed', tone: 'up' },
  { key: 'broadcasting', label: 'Broadcasting', tone: 'plain' },
  { key: 'underReview', label: 'Under review', tone: 'gold' },
]

export function withdrawStatus(status: number): WithdrawStatus {
  if (status < 0) return { key: 'failed', label: 'Failed', tone: 'down' }
  return withdrawStatuses[status] ?? { key: 'unknown', label: 'Unknown', tone: 'plain' }
}

export function depositStatus(deposit: ServerRecord): UnifiedStatus {
  const status = readText(deposit.status).toLowerCase()
  const state = readText(firstPresent(deposit, 'confirmation_state', 'confirmationState')).toUpperCase()
  if (status === 'credited' || state === 'CREDITED' || state === 'FINALIZED')
    return { key: 'credited', label: 'Credited', tone: 'up' }
  return status === 'confirming' || state === 'CONFIRMING'
    ? { key: 'confirming', label: 'Confirming', tone: 'gold' }
    : { key: 'pending', label: 'Pending', tone: 'plain' }
}
