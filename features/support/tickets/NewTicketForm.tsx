import { StyleSheet, View } from 'react-native'
import { AttachButton } from '#/core/files/AttachButton'
import { AttachmentChip } from '#/core/files/AttachmentChip'
import { Chips } from '#/core/inputs/Chips'
import { LongField, TextField } from '#/core/inputs/fields'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Button } from '#/core/ui/Button'
import { Card, Labelled } from '#/core/ui/layout'
import { ErrorBox } from '#/core/ui/states'
import { Label, Title } from '#/core/ui/text'
import { readable, TICKET_CATEGORIES, TICKET_PRIORITIES } from './ticketRules'
import { useNewTicket } from './useNewTicket'

export function NewTicketForm({ onCreated }: { onCreated: () => void }) {
  const { t } = useTranslation()
  const form = useNewTicket(onCreated)
  const { file, busy } = form
  return (
    <Card style={styles.form}>
      <Title>{t('support.createNewTicket')}</Title>
      <TextField
        label={t('account.support.subject')}
        placeholder={t('support.subjectPlaceholder')}
        autoCapitalize="sentences"
        value={form.subject}
        onChangeText={form.setSubject}
        editable={!busy}
      />
      <Labelled label={t('account.support.category')}>
        <Chips
          options={TICKET_CATEGORIES.map((value) => ({
            value,
            label: t(`support.categories.${value}`, readable(value)),
            disabled: busy,
          }))}
          value={form.category}
          onChange={form.setCategory}
        />
      </Labelled>
      <Labelled label={t('account.support.priority')}>
        <Segmented
          compact
          options={TICKET_PRIORITIES.map((value) => ({
            value,
            label: t(`support.priorities.${value}`, readable(value)),
          }))}
          value={form.priority}
          onChange={(priority) => !busy && form.setPriority(priority)}
        />
      </Labelled>
      <LongField
        label={t('account.support.description')}
        placeholder={t('support.descriptionPlaceholder')}
        value={form.message}
        onChangeText={form.setMessage}
        editable={!busy}
        style={styles.description}
      />
      <Labelled label={t('account.support.attachment')}>
        {file ? (
          <AttachmentChip file={file} onRemove={form.removeFile} disabled={busy} />
        ) : (
          <AttachButton title={t('account.support.attachFile')} onPress={form.attach} disabled={busy} />
        )}
        <Label>{t('account.support.ticketAttachmentHint')}</Label>
      </Labelled>
      <View style={styles.end}>
        {form.problem !== '' && <ErrorBox text={form.problem} />}
        <Button title={t('support.submitTicket')} loading={busy} onPress={form.submit} />
      </View>
    </Card>
  )
}

const styles = StyleSheet.create({
  form: { gap: spacing.lg },
  description: { minHeight: 120 },
  end: { gap: spacing.md },
})
