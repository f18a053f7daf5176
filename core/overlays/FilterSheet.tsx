import { useState, type ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Row } from '#/core/ui/layout'
import { Label } from '#/core/ui/text'
import { BottomSheet } from './BottomSheet'

interface FilterSheetProps<Filters> {
  visible: boolean
  onClose: () => void
  title: string
  /** What the list is filtered by now. */
  value: Filters
  /** What "Reset" puts in its place. */
  unfiltered: Filters
  onApply: (filters: Filters) => void
  children: (draft: Filters, change: (part: Partial<Filters>) => void) => ReactNode
}

/** Several filters at once. The list follows only at "Apply", and closing the sheet forgets what was chosen. */
export function FilterSheet<Filters extends object>(props: FilterSheetProps<Filters>) {
  const { visible, onClose, title, ...form } = props
  return (
    <BottomSheet visible={visible} onClose={onClose} title={title}>
      <FilterForm {...form} onClose={onClose} />
    </BottomSheet>
  )
}

/** Made anew each time the sheet opens. */
function FilterForm<Filters extends object>(props: Omit<FilterSheetProps<Filters>, 'visible' | 'title'>) {
  const { value, unfiltered, onApply, onClose, children } = props
  const { t } = useTranslation()
  const [draft, setDraft] = useState(value)
  const [shown, setShown] = useState(value)
  if (shown !== value) {
    setShown(value)
    setDraft(value)
  }
  return (
    <View style={styles.form}>
      {children(draft, (part) => setDraft((now) => ({ ...now, ...part })))}
      <Row style={styles.buttons}>
        <Button
          variant="outline"
          title={t('common.reset')}
          onPress={() => setDraft(unfiltered)}
          style={styles.button}
        />
        <Button
          title={t('common.apply')}
          onPress={() => {
            onApply(draft)
            onClose()
          }}
          style={styles.button}
        />
      </Row>
    </View>
  )
}

/** The choices of one filter below its name, as `Chip`s or a field. */
export const FilterSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <Label style={styles.title}>{title}</Label>
    <Row style={styles.choices}>{children}</Row>
  </View>
)

const styles = StyleSheet.create({
  form: { gap: spacing.xl, paddingTop: spacing.sm },
  section: { gap: spacing.sm },
  title: { textTransform: 'uppercase', letterSpacing: 0.6 },
  choices: { flexWrap: 'wrap', gap: spacing.sm },
  buttons: { gap: spacing.md },
  button: { flex: 1 },
})
