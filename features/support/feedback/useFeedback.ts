import { queryOptions } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { apiGet, apiPost } from '#/core/api/client'
import { ImageTooLargeError, pickAndUploadP2PImage } from '#/core/files/upload'
import { useTranslation } from '#/core/texts/i18n'
import { readFeedback } from './feedbackRecords'
import type { FeedbackCategory } from './feedbackRules'

export const ownFeedbackQuery = queryOptions({
  queryKey: ['support', 'feedback'],
  queryFn: async () => readFeedback(await apiGet('/uc/feedback/my?pageNo=1&pageSize=10')),
  // Somebody comes for an answer.
  staleTime: 0,
})

interface Screenshot {
  /** Under which the exchange keeps it. */
  path: string
  localUri: string
}
const empty = {
  category: 'suggestion' as FeedbackCategory,
  subject: '',
  message: '',
  contact: '',
  rating: 0,
  screenshot: undefined as Screenshot | undefined,
}
type Form = typeof empty

/** What somebody thinks of us. A screenshot is uploaded as it is chosen, and nothing is sent before it is there. */
export function useFeedback() {
  const { t } = useTranslation()
  const [form, setForm] = useState(empty)
  const [uploading, setUploading] = useState(false)
  const picking = useRef(false)
  const change = (part: Partial<Form>) => setForm((now) => ({ ...now, ...part }))

  const send = useAction({
    name: 'send-feedback',
    send: ({ category, subject, message, contact, rating, screenshot }: Form) =>
      apiPost('/uc/feedback', {
        title: subject.trim() || t('p2p.adDetail.feedback'),
        category,
        remark: message.trim(),
        contact: contact.trim(),
        imgUrl: screenshot?.path ?? '',
        rating: rating || undefined,
      }),
    refresh: (cache) => cache.invalidateQueries(ownFeedbackQuery),
    failed: t('account.feedback.failedSubmit'),
    told: () => t('feedback.submitSuccess'),
    toldMs: Infinity,
    onDone: () => setForm(empty),
  })

  async function attach(): Promise<void> {
    // A double tap would open the phone's picker twice.
    if (picking.current) return
    picking.current = true
    setUploading(true)
    send.clear()
    try {
      const screenshot = await pickAndUploadP2PImage('feedback-screenshot')
      if (screenshot) change({ screenshot })
    } catch (failure) {
      send.refuse(
        failure instanceof ImageTooLargeError
          ? t('feedback.imageTooLarge')
          : (failure as Error).message || t('feedback.uploadFailed'),
      )
    }
    picking.current = false
    setUploading(false)
  }

  return {
    ...{ form, change, uploading },
    attach: () => void attach(),
    busy: send.busy,
    problem: send.problem,
    success: send.success,
    submit: () => (form.message.trim() === '' ? send.refuse(t('feedback.messageRequired')) : send.run(form)),
  }
}
