/*
 * Draws the form for a new support ticket from a state object that it is given. What the user
 * enters goes out through that object's change function and comes back as new field values;
 * submitting and picking a file are calls on the same object. The form itself stores nothing, so
 * taking it off the screen doesn't by itself lose the draft.
 */
import { StyleSheet } from 'react-native'
import { AttachButton } from '#/core/files/AttachButton'
import { AttachmentChip } from '#/core/files/AttachmentChip'
import { Chips } from '#/core/inputs/Chips'
import { LongField, TextField } from '#/core/inputs/fields'
import { Form } from '#/core/inputs/Form'
import { Segmented } from '#/core/inputs/Segmented'
import { useTranslation } from '#/core/texts/i18n'
import { spacing } from '#/core/theme/theme'
import { Card, Labelled } from '#/core/ui/layout'
import { Label, Title } from '#/core/ui/text'
import { readable, TICKET_CATEGORIES, TICKET_PRIORITIES } from './ticketRules'
import type { NewTicketState } from './useNewTicket'

export function NewTicketForm({ ticket }: { ticket: NewTicketState }) {
  const { t } = useTranslation()
  // A change names just the field that was touched, and the form relies on the others being kept.
  // Category and priority come from the fixed lists in ticketRules, whose raw values go into the
  // state, while the label is translated with the readable value as fallback. There is room for
  // one file: while it is set, its chip takes the place of the attach button, and removing it sets
  // the field to undefined, which brings the button back.
  const { form, change } = ticket
  return (
    <Card style={styles.form}>
      <Title>{t('support.createNewTicket')}</Title>
      <Form of={ticket} button={t('support.submitTicket')} onSubmit={ticket.submit}>
        <TextField
          label={t('account.support.subject')}
          placeholder={t('support.subjectPlaceholder')}
          autoCapitalize="sentences"
          value={form.subject}
          onChangeText={(subject) => change({ subject })}
        />
        <Labelled label={t('account.support.category')}>
          <Chips
            options={TICKET_CATEGORIES.map((value) => ({
              value,
              label: t(`support.categories.${value}`, readable(value)),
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
            onChange={(priority) => change({ priority })}
          />
        </Labelled>
        <LongField
          label={t('account.support.description')}
          placeholder={t('support.descriptionPlaceholder')}
          value={form.message}
          onChangeText={(message) => change({ message })}
          style={styles.description}
        />
        <Labelled label={t('account.support.attachment')}>
          {form.file ? (
            <AttachmentChip file={form.file} onRemove={() => change({ file: undefined })} />
          ) : (
            <AttachButton title={t('account.support.attachFile')} onPress={ticket.attach} />
          )}
          <Label>{t('account.support.ticketAttachmentHint')}</Label>
        </Labelled>
      </Form>
    </Card>
  )
}

const styles = StyleSheet.create({
  form: { gap: spacing.lg },
  description: { minHeight: 120 },
})
