import { queryOptions } from '@tanstack/react-query'
import { useState } from 'react'
import { placeOnce, QUICK_READ } from '#/core/actions/placeOnce'
import { allProblems } from '#/core/actions/problems'
import type { Press } from '#/core/actions/unconfirmed'
import { useAction } from '#/core/actions/useAction'
import { apiGet, apiPost, type RequestOptions } from '#/core/api/client'
import { usePictureUpload, type UploadedPicture } from '#/core/files/usePictureUpload'
import { useTranslation } from '#/core/texts/i18n'
import { readFeedback } from './feedbackRecords'
import type { FeedbackCategory, FeedbackSection } from './feedbackRules'

const fetchOwn = async (options?: RequestOptions) =>
  readFeedback(await apiGet('/uc/feedback/my?pageNo=1&pageSize=10', options))

export const ownFeedbackQuery = queryOptions({
  queryKey: ['support', 'feedback'],
  queryFn: () => fetchOwn(),
  // Somebody comes for an answer.
  staleTime: 0,
})

const empty = {
  category: 'suggestion' as FeedbackCategory,
  subject: '',
  message: '',
  contact: '',
  rating: 0,
  screenshot: undefined as UploadedPicture | undefined,
}
type Form = typeof empty

function sendFeedback(press: Press, { screenshot, rating, ...texts }: Form, title: string) {
  const { category, contact, message } = texts
  const form = { title, category, remark: message.trim(), contact: contact.trim() }
  return placeOnce(press, {
    kind: 'feedback',
    sent: form,
    read: async () => (await fetchOwn(QUICK_READ)).items,
    isSame: ({ subject, content }) => subject.trim() === title && content.trim() === form.remark,
    place: () =>
      apiPost('/uc/feedback', { ...form, imgUrl: screenshot?.path ?? '', rating: rating || undefined }),
  })
}

/** What somebody thinks of us. A screenshot is uploaded as it is chosen, and nothing is sent before it is there. */
export function useFeedback(section: FeedbackSection) {
  const { t } = useTranslation()
  const [form, setForm] = useState(empty)
  const change = (part: Partial<Form>) => setForm((now) => ({ ...now, ...part }))

  const send = useAction({
    name: 'send-feedback',
    // What comes of it while they look at the list is told there.
    about: section,
    title: ({ subject }: Form) => subject.trim() || t('account.feedback.feedbackDefault'),
    send: (sent: Form, press) =>
      sendFeedback(press, sent, sent.subject.trim() || t('account.feedback.feedbackDefault')),
    refresh: (cache) => cache.invalidateQueries(ownFeedbackQuery),
    failureText: t('account.feedback.failedSubmit'),
    successText: () => t('feedback.submitSuccess'),
    successMs: Infinity,
    onSuccess: () => setForm(empty),
  })

  const picture = usePictureUpload('feedback-screenshot', {
    failureText: t('feedback.uploadFailed'),
    tooLarge: t('feedback.imageTooLarge'),
  })

  return {
    form,
    change,
    uploading: picture.busy,
    attach() {
      send.clear()
      picture.upload((screenshot) => change({ screenshot }))
    },
    busy: send.busy,
    problem: allProblems(send.problem, picture.problem),
    success: send.success,
    submit() {
      picture.clearProblem()
      if (form.message.trim() === '') send.refuse(t('feedback.messageRequired'))
      else send.run(form)
    },
  }
}
