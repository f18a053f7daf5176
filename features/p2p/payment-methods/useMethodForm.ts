/*
 * Keeps the draft of one payment method, new or existing, and carries it to the server. Typed
 * values, a change of type and the path of an uploaded QR picture all end up in the same draft
 * state. On submit the draft is checked for a missing field, turned into a request and handed to
 * the save action, whose refresh reloads the lists of methods.
 */
import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { readNow } from '#/core/api/queryClient'
import { usePictureUpload } from '#/core/files/usePictureUpload'
import { useTranslation } from '#/core/texts/i18n'
import {
  draftOf,
  methodRequest,
  missingField,
  withType,
  type MethodDraft,
  type MethodField,
} from './methodForms'
import { methodsChanged, paymentMethodsQuery, type PaymentMethod } from './paymentMethods'

export type MethodForm = ReturnType<typeof useMethodForm>

export function useMethodForm(method: PaymentMethod | undefined, onSaved: () => void) {
  const { t } = useTranslation()
  // The initialiser runs on the first render alone, so a `method` that changes later does not
  // replace what was typed.
  const [draft, setDraft] = useState(() => draftOf(method))
  // Merges into the draft as it is at that moment. An upload may finish long after it began, and
  // fields typed meanwhile must survive it.
  const change = (part: Partial<MethodDraft>) => setDraft((now) => ({ ...now, ...part }))

  const title = t(method ? 'p2p.paymentMethods.editTitle' : 'p2p.paymentMethods.addTitle')
  const save = useAction({
    name: `p2p-method ${method?.id ?? 'new'}`,
    typed: [JSON.stringify(draft)],
    send: (request: Record<string, string>) => apiPost('/uc/p2p/payment-methods/save', request),
    // Counts as saved when one stored method equals the request in all fields sent. The comparison
    // is strict, so a field that PaymentMethod lacks or holds as a boolean would never match.
    lookUp: async (request) =>
      (await readNow(paymentMethodsQuery)).some((one) =>
        Object.entries(request).every(([field, value]) => one[field as keyof PaymentMethod] === value),
      ),
    refresh: methodsChanged,
    failureText: t('p2p.paymentMethods.saveError'),
    title: () => title,
    clearForm: onSaved,
  })

  const picture = usePictureUpload('pm-qr', {
    anySize: true,
    failureText: t('p2p.paymentMethods.qrUploadError'),
  })

  const labelOf = (field: MethodField) => t(`p2p.paymentMethods.field.${field}`)
  return {
    title,
    draft,
    change,
    setType: (methodType: string) => setDraft((now) => withType(now, methodType)),
    setValue: (field: MethodField, value: string) =>
      setDraft((now) => ({ ...now, values: { ...now.values, [field]: value } })),
    labelOf,
    preview: picture.preview,
    pickQr() {
      save.clear()
      picture.upload(({ path }) => change({ qrCodeUrl: path }))
    },
    removeQr() {
      change({ qrCodeUrl: '' })
      picture.clearPreview()
    },
    uploading: picture.busy,
    busy: save.busy,
    problem: allProblems(save.problem, picture.problem),
    submitMethod() {
      picture.clearProblem()
      const missing = missingField(draft)
      if (missing === 'accountName') save.refuse(t('p2p.paymentMethods.accountNameRequired'))
      else if (missing) save.refuse(t('p2p.paymentMethods.fieldRequired', { label: labelOf(missing) }))
      else save.run(methodRequest(draft, method))
    },
  }
}
