/*
 * Keeps the state of the feedback form, sends it, and defines the query for the user's own
 * feedback. A chosen picture is uploaded apart from the form and lands in it as a field, so that
 * sending passes on just its path. Sending marks the own-feedback query as outdated, and a success
 * empties the form.
 */
import { queryOptions } from '@tanstack/react-query'
import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { apiGet, apiPost } from '#/core/api/client'
import { usePictureUpload, type UploadedPicture } from '#/core/files/usePictureUpload'
import { useTranslation } from '#/core/texts/i18n'
import { readFeedback } from './feedbackRecords'
import type { FeedbackCategory, FeedbackSection } from './feedbackRules'

export const ownFeedbackQuery = queryOptions({
  queryKey: ['support', 'feedback'],
  queryFn: async () => readFeedback(await apiGet('/uc/feedback/my?pageNo=1&pageSize=10')),
  // Read again at every visit: the user comes for an answer.
  staleTime: 0,
})

/**
 * Both the first state of the form and the state after a success. The casts widen the types, or
 * Form would allow no picture.
 */
const empty = {
  category: 'suggestion' as FeedbackCategory,
  subject: '',
  message: '',
  contact: '',
  rating: 0,
  screenshot: undefined as UploadedPicture | undefined,
}
type Form = typeof empty

/** The feedback form. A screenshot is uploaded as soon as it is chosen, and the form waits for that. */
export function useFeedback(section: FeedbackSection) {
  const { t } = useTranslation()
  const [form, setForm] = useState(empty)
  // Merges into the latest state, not the one of this render: an upload that ends late must not
  // undo what was typed meanwhile.
  const change = (part: Partial<Form>) => setForm((now) => ({ ...now, ...part }))
  const titleOf = ({ subject }: Form) => subject.trim() || t('account.feedback.feedbackDefault')

  const send = useAction({
    name: 'send-feedback',
    // When the user has moved on to the list, a toast tells the outcome.
    about: section,
    title: titleOf,
    // Texts are trimmed here, while the form keeps them as typed. An unset rating of 0 goes out as
    // undefined, and a missing screenshot as an empty imgUrl.
    send: (sent: Form) =>
      apiPost('/uc/feedback', {
        title: titleOf(sent),
        category: sent.category,
        remark: sent.message.trim(),
        contact: sent.contact.trim(),
        imgUrl: sent.screenshot?.path ?? '',
        rating: sent.rating || undefined,
      }),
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
    // The picture's problem is cleared first, because both problems are shown as one. A message of
    // nothing but spaces is refused before a request is made.
    submit() {
      picture.clearProblem()
      if (form.message.trim() === '') send.refuse(t('feedback.messageRequired'))
      else send.run(form)
    },
  }
}
