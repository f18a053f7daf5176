import { useState } from 'react'
import { allProblems } from '#/core/actions/problems'
import { useAction } from '#/core/actions/useAction'
import { RESEND_WAIT, useCountdown } from '#/core/actions/useCountdown'
import { useReturn } from '#/core/actions/useReturn'
import { useStepBack } from '#/core/actions/useStepBack'
import { readNow } from '#/core/api/queryClient'
import { phoneTime } from '#/core/format/time'
import { isWholeCode } from '#/core/inputs/codes'
import { keptFields, useKeptForm } from '#/core/session/keptForm'
import { useAccountQuery } from '#/core/session/useAccountQuery'
import { useTranslation } from '#/core/texts/i18n'
import { useClock } from '#/core/ui/useClock'
import {
  bankcardDetailQuery,
  mailBankcardCode,
  readAccountAgain,
  saveBankcard,
  type BankcardSave,
  type Verification,
} from './bankcardQueries'
import {
  accountOf,
  bankcardRefusal,
  coolingUntil,
  isSavedAs,
  missingField,
  refusalNeeds2fa,
  refusalRetryAfter,
  savedForm,
  typedInto,
  type BankcardDetail,
  type BankField,
  type BankFields,
} from './bankcardRules'

export type BankAccount = ReturnType<typeof useBankAccount>

const PAGE = '/profile/bank-cards'
const blank = savedForm(undefined)

export function useBankAccount() {
  const { t } = useTranslation()
  const detail = useAccountQuery(bankcardDetailQuery)
  /** The details that the form was opened with, for when they can't be read again after a lost answer. */
  const [opened, setOpened] = useState<BankcardDetail>()
  const known = detail.data ?? opened
  const account = known && accountOf(known)
  const verifiedName = known?.nameLocked ? known.verifiedName : ''

  const [kept] = useState(() => keptFields(PAGE))
  const [editing, setEditing] = useState(kept !== undefined)
  /** What the app has filled in itself. */
  const [filled, setFilled] = useState(blank)
  const [form, setForm] = useState((kept?.form as BankFields | undefined) ?? blank)
  const [verification, setVerification] = useState(kept?.verification as Verification | undefined)
  const [emailCode, setEmailCode] = useState('')
  const [totpCode, setTotpCode] = useState('')
  const { seconds, start } = useCountdown()
  const [factorMissing, setFactorMissing] = useState(false)
  // The user may have added a second factor in the security settings; the next press asks the exchange again.
  useReturn(() => setFactorMissing(false))

  const code = useAction<void, Verification>({
    name: 'bankcard-code',
    safeToRepeat: true,
    send: mailBankcardCode,
    onSuccess(asked) {
      if (asked.emailSent) start(RESEND_WAIT)
      setVerification((before) => ({
        emailSent: asked.emailSent || before?.emailSent === true,
        need2fa: asked.need2fa || before?.need2fa === true,
      }))
    },
    failureText: t('account.bankCards.failedSave'),
    onFailure(failure) {
      const kind = bankcardRefusal(failure)
      if (kind === 'addSecurityFactor') {
        setFactorMissing(true)
        return ''
      }
      if (kind !== 'stepUpLocked') return undefined
      setVerification(undefined)
      return lockedText(failure)
    },
  })

  const save = useAction<BankcardSave, unknown>({
    name: 'bankcard-save',
    send: saveBankcard,
    title: () => t('account.bankCards.title'),
    onSuccess: () => close(),
    refresh: readAccountAgain,
    // Saved again, the account would wait another day for its first payout.
    lookUp: async ({ form: sent }) => isSavedAs(await readNow(bankcardDetailQuery), sent),
    failureText: t('account.bankCards.failedSave'),
    successMs: Infinity,
    successText: () => t('account.bankCards.savedSuccess'),
    onFailure(failure) {
      switch (bankcardRefusal(failure)) {
        case 'stepUpLocked':
          setVerification(undefined)
          return lockedText(failure)
        case 'stepUpInvalid':
          return t('account.bankCards.stepUpInvalid')
        case 'stepUpRequired':
          if (refusalNeeds2fa(failure)) setVerification((before) => before && { ...before, need2fa: true })
          return t('account.bankCards.stepUpRequired')
        case 'nameMismatch':
          setVerification(undefined)
          return verifiedName === ''
            ? t('account.bankCards.nameMismatch')
            : t('account.bankCards.nameMismatchVerified', { name: verifiedName })
        case 'nameCheckUnavailable':
          return t('account.bankCards.nameCheckUnavailable')
        case 'addSecurityFactor':
          setVerification(undefined)
          setFactorMissing(true)
          return ''
        case 'payoutCardCooling':
        case 'payoutClockUnreadable':
        case undefined:
          return undefined
      }
    },
  })
  const isTyped = editing && (form !== filled || verification !== undefined)
  useKeptForm(isTyped ? { page: PAGE, fields: { form, verification }, action: save } : undefined)

  function close() {
    setVerification(undefined)
    setEditing(false)
    setOpened(undefined)
  }
  function lockedText(failure: unknown): string {
    const end = refusalRetryAfter(failure)
    return end === undefined
      ? t('account.bankCards.stepUpLockedNoTime')
      : t('account.bankCards.stepUpLocked', { time: phoneTime(end) })
  }
  const clearOutcomes = () => {
    code.clear()
    save.clear()
  }
  function cancelEdit() {
    clearOutcomes()
    close()
  }
  function cancelVerification() {
    clearOutcomes()
    setVerification(undefined)
  }
  // No way back while a request runs: its answer would open the next step in another form.
  const isSending = code.busy || save.busy
  const cancel = verification ? cancelVerification : cancelEdit
  useStepBack(editing ? () => isSending || cancel() : undefined)
  const coolingEnd = useClock((now) => coolingUntil(detail.data, now) ?? 0)

  return {
    detail,
    account,
    nameLocked: verifiedName !== '',
    coolingEnd: coolingEnd === 0 ? undefined : phoneTime(coolingEnd),
    factorMissing,
    success: save.success,
    error: allProblems(code.problem, save.problem),

    editing,
    startAddEdit() {
      clearOutcomes()
      const saved = savedForm(detail.data?.bankcard)
      const start = { ...saved, realName: verifiedName || saved.realName }
      setFilled(start)
      setForm(start)
      setVerification(undefined)
      setOpened(detail.data)
      setEditing(true)
    },
    cancelEdit,
    form,
    type: (field: BankField, typed: string) =>
      setForm((before) => ({ ...before, [field]: typedInto(field, typed) })),
    /** True from when the code is asked for: what was checked then is what is saved. */
    readOnly: isSending || verification !== undefined,
    handleSave() {
      clearOutcomes()
      const missing = missingField(form)
      if (missing !== undefined) return save.refuse(t(missing))
      setFactorMissing(false)
      setEmailCode('')
      setTotpCode('')
      return code.run()
    },

    verification,
    emailCode,
    setEmailCode,
    totpCode,
    setTotpCode,
    seconds,
    sendingCode: code.busy,
    isSending,
    saving: save.busy,
    resendCode() {
      save.clearUnlessWarning()
      code.run()
    },
    cancelVerification,
    canVerify:
      verification !== undefined &&
      (verification.emailSent || verification.need2fa) &&
      (!verification.emailSent || isWholeCode(emailCode)) &&
      (!verification.need2fa || isWholeCode(totpCode)),
    verifyAndSave() {
      code.clear()
      save.run({ form, emailCode, totpCode })
    },
  }
}
