import type { ComponentProps } from 'react'
import { StyleSheet } from 'react-native'
import { Input } from '#/core/inputs/Input'
import { useTranslation } from '#/core/texts/i18n'
import { Labelled } from '#/core/ui/layout'

/** How a lead trader trades, in a few sentences of their own. */
export function IntroductionField(field: ComponentProps<typeof Input>) {
  const { t } = useTranslation()
  const label = t('social.copyTrading.profile.introduction')
  return (
    <Labelled label={label}>
      <Input multiline aria-label={label} maxLength={500} {...field} style={styles.field} />
    </Labelled>
  )
}

const styles = StyleSheet.create({ field: { minHeight: 96, textAlignVertical: 'top' } })
