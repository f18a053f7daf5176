/*
 * Keeps the draft of a new support ticket together with the action that sends it. Edits merge into
 * the form, submit checks it and runs the action, and success empties the form before the caller
 * is told. Failed checks and failed attachments are refused through that same action, so the form
 * has one place to look for a problem.
 */
import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import { useTranslation } from '#/core/texts/i18n'
import { pickAttachment } from './pickAttachment'
import { createTicket, ticketPagesQuery, type NewTicket } from './ticketQueries'
import type { SupportSection } from './ticketRules'

const empty: NewTicket = {
  subject: '',
  category: 'general',
  priority: 'normal',
  message: '',
  file: undefined,
}
export type NewTicketState = ReturnType<typeof useNewTicket>

/** The form for a new ticket. When the user has left its `section`, a toast tells of a failure. */
export function useNewTicket(section: SupportSection, onCreated: () => void) {
  const { t } = useTranslation()
  const [form, setForm] = useState(empty)
  // Merges into the latest state, not the form of this render, so a file that arrives late does
  // not undo text typed meanwhile.
  const change = (part: Partial<NewTicket>) => setForm((now) => ({ ...now, ...part }))

  const create = useAction({
    name: 'create-ticket',
    about: section,
    send: (ticket: NewTicket) => createTicket(ticket, t),
    refresh: (cache) => cache.invalidateQueries(ticketPagesQuery),
    failureText: t('account.support.failedCreate'),
    title: (ticket) => ticket.subject,
    onSuccess: () => {
      setForm(empty)
      onCreated()
    },
  })

  async function attach() {
    create.clear()
    try {
      const file = await pickAttachment('support-ticket', t)
      // When no file comes back, an earlier attachment stays.
      if (file) change({ file })
    } catch (failure) {
      create.refuse((failure as Error).message)
    }
  }

  function submit() {
    // Only the trimmed copies are checked and sent, so blanks alone count as empty while the form
    // keeps what was typed. With both empty, the subject is the one complained of.
    const [subject, message] = [form.subject.trim(), form.message.trim()]
    if (subject === '') return create.refuse(t('account.support.subjectRequired'))
    if (message === '') return create.refuse(t('account.support.messageRequired'))
    create.run({ ...form, subject, message })
  }

  return {
    form,
    change,
    attach: () => void attach(),
    /** Leaving the form empties it, unless the ticket is on its way: that may still be refused. */
    leave: () => {
      if (create.busy) return
      setForm(empty)
      create.clear()
    },
    busy: create.busy,
    problem: create.problem,
    submit,
  }
}
