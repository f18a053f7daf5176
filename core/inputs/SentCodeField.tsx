import { useTranslation } from '#/core/texts/i18n'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { CodeField } from './fields'

interface SentCodeFieldProps {
  label: string
  code: string
  onCode: (code: string) => void
  /** Asks the exchange to send one. */
  onSend: () => void
  sending: boolean
  /** Seconds until another one may be asked for: `useCountdown`. */
  seconds: number
  /** What has to be filled in first is not there yet. */
  disabled?: boolean
  sendText?: string
}

/** A code that the exchange sends by mail or message, with the button that asks for it. */
export function SentCodeField(props: SentCodeFieldProps) {
  const { label, code, onCode, onSend, sending, seconds, disabled = false, sendText } = props
  const { t } = useTranslation()
  return (
    <>
      <Row between>
        <Label>{label}</Label>
        <TextLink
          role="button"
          title={seconds > 0 ? `${seconds}s` : (sendText ?? t('auth.register.sendCode'))}
          disabled={disabled || sending || seconds > 0}
          onPress={onSend}
        />
      </Row>
      <CodeField label={label} value={code} onCode={onCode} />
    </>
  )
}
