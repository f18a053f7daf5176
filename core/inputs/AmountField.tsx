import type { Big } from 'big.js'
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { maxAmount } from '#/core/format/amount'
import { useTranslation } from '#/core/texts/i18n'
import { Labelled } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { TextLink } from '#/core/ui/TextLink'
import { Input } from './Input'

interface AmountFieldProps {
  label: string
  value: string
  onChangeText: (typed: string) => void
  /** The coin or currency, behind the figure. */
  unit?: string
  /** What MAX fills in, cut to `decimals`. Without this or `onMax` there is no MAX. */
  max?: Big | undefined
  decimals?: number
  /** Takes the place of `max`, for a caller that fills the field itself. */
  onMax?: (() => void) | undefined
  maxLabel?: string
  /** At the end of the label's line: what is available, say. */
  note?: ReactNode
  /** Between the label's line and the field. */
  remark?: ReactNode
  placeholder?: string
  error?: string | null
  disabled?: boolean
  /** An order with this sum is being sent: what is typed now is for the next one. */
  isSent?: boolean
}

/** The field for a sum, price or size, read with `readAmount`. Tight order forms have the `Stepper` instead. */
export function AmountField(props: AmountFieldProps) {
  const { label, value, onChangeText, unit, max, decimals = 8, onMax, note, disabled = false } = props
  const { t } = useTranslation()
  return (
    <Labelled
      label={label}
      note={typeof note === 'string' ? <Label style={styles.note}>{note}</Label> : note}
    >
      {props.remark}
      <Input
        value={value}
        onChangeText={onChangeText}
        editable={!disabled}
        isSent={props.isSent ?? false}
        aria-label={label}
        placeholder={props.placeholder ?? '0.00'}
        keyboardType="decimal-pad"
        error={props.error ?? null}
        rightSlot={
          <>
            {unit !== undefined && <Label>{unit}</Label>}
            {(onMax ?? max) && (
              <TextLink
                role="button"
                title={props.maxLabel ?? t('wallet.transfer.max')}
                disabled={disabled || (max !== undefined && !max.gt(0))}
                onPress={onMax ?? (() => max && onChangeText(maxAmount(max, decimals)))}
              />
            )}
          </>
        }
      />
    </Labelled>
  )
}

const styles = StyleSheet.create({ note: { flexShrink: 1, textAlign: 'right' } })
