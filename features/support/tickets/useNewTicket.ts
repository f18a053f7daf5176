import { useState } from 'react'
import { useAction } from '#/core/actions/useAction'
import type { UploadFile } from '#/core/files/uploadRules'
import { useTranslation } from '#/core/texts/i18n'
import { chooseFile } from './chooseFile'
import { createTicket, ticketPagesQuery, type NewTicket } from './ticketQueries'
import type { TICKET_CATEGORIES, TICKET_PRIORITIES } from './ticketRules'

type Category = (typeof TICKET_CATEGORIES)[number]
type Priority = (typeof TICKET_PRIORITIES)[number]

/** What somebody writes to our support. The fields are locked while it is sent, with a file that may take its time. */
export function useNewTicket(onCreated: () => void) {
  const { t } = useTranslation()
  const [subject, setSubject] = useState('')
  const [category, setCategory] = useState<Category>('general')
  const [priority, setPriority] = useState<Priority>('normal')
  const [message, setMessage] = useState('')
  const [file, setFile] = useState<UploadFile>()

  const create = useAction({
    name: 'create-ticket',
    send: (ticket: NewTicket) => createTicket(ticket, t),
    refresh: (cache) => cache.invalidateQueries(ticketPagesQuery),
    failed: t('account.support.failedCreate'),
    title: (ticket) => ticket.subject,
    onDone: () => {
      setSubject('')
      setCategory('general')
      setPriority('normal')
      setMessage('')
      setFile(undefined)
      onCreated()
    },
  })

  async function attach() {
    create.clear()
    try {
      const chosen = await chooseFile('support-ticket', t)
      if (chosen) setFile(chosen)
    } catch (failure) {
      create.refuse((failure as Error).message)
    }
  }

  function submit() {
    const [about, text] = [subject.trim(), message.trim()]
    if (about === '') return create.refuse(t('account.support.subjectRequired'))
    if (text === '') return create.refuse(t('account.support.messageRequired'))
    create.run({ subject: about, category, priority, message: text, file })
  }

  return {
    ...{ subject, setSubject, category, setCategory, priority, setPriority, message, setMessage },
    file,
    attach: () => void attach(),
    removeFile: () => setFile(undefined),
    busy: create.busy,
    problem: create.problem,
    submit,
  }
}
