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
import type { NewTicketState } from './useNewTicket'

export function NewTicketForm({ ticket }: { ticket: NewTicketState }) {
  const { t } = useTranslation()
  const { form, change, busy } = ticket
  return (
    <Card style={styles.form}>
      <Title>{t('support.createNewTicket')}</Title>
      <TextField
        label={t('account.support.subject')}
        placeholder={t('support.subjectPlaceholder')}
        autoCapitalize="sentences"
        value={form.subject}
        onChangeText={(subject) => change({ subject })}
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
          onChange={(category) => change({ category })}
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
          onChange={(priority) => !busy && change({ priority })}
        />
      </Labelled>
      <LongField
        label={t('account.support.description')}
        placeholder={t('support.descriptionPlaceholder')}
        value={form.message}
        onChangeText={(message) => change({ message })}
        editable={!busy}
        style={styles.description}
      />
      <Labelled label={t('account.support.attachment')}>
        {form.file ? (
          <AttachmentChip file={form.file} onRemove={() => change({ file: undefined })} disabled={busy} />
        ) : (
          <AttachButton title={t('account.support.attachFile')} onPress={ticket.attach} disabled={busy} />
        )}
        <Label>{t('account.support.ticketAttachmentHint')}</Label>
      </Labelled>
      <View style={styles.end}>
        <ErrorBox text={ticket.problem} />
        <Button title={t('support.submitTicket')} loading={busy} onPress={ticket.submit} />
      </View>
    </Card>
  )
}

const styles = StyleSheet.create({
  form: { gap: spacing.lg },
  description: { minHeight: 120 },
  end: { gap: spacing.md },
})
