/*
 * Asks for a name and a description and publishes a strategy under them as a public template. The
 * modal supplies the sheet around the form; the form holds the typed text and checks the name
 * before it sends anything. Success makes the social queries stale and closes the sheet through
 * the same callback as cancelling.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { useAction } from '#/core/actions/useAction'
import { apiPost } from '#/core/api/client'
import { BottomSheet } from '#/core/overlays/BottomSheet'
import { useTranslation } from '#/core/texts/i18n'
import { ofSubject } from '#/core/texts/words'
import { SOCIAL_QK } from '#/features/bots/botQueries'
import { CcForm } from '#/features/bots/console/CcForm'
import { cc } from '#/features/bots/console/palette'
import { TerminalField } from '#/features/bots/console/TerminalField'
import { MicroLabel, Prose } from '#/features/bots/console/texts'

interface PublishFormProps {
  strategyId: string
  defaultName: string
  onClose: () => void
}

/** Makes a bot's strategy a template that everybody can clone. Each time it opens it begins afresh. */
export function PublishModal({ visible, ...form }: PublishFormProps & { visible: boolean }) {
  const { t } = useTranslation()
  return (
    <BottomSheet
      visible={visible}
      onClose={form.onClose}
      title={t('bots.publish.title')}
      kicker={<MicroLabel color={cc.cyan}>{t('bots.publish.kicker')}</MicroLabel>}
    >
      <PublishForm {...form} />
    </BottomSheet>
  )
}

/**
 * The default name is read only when the form mounts. A later change of that prop doesn't
 * overwrite what has been typed.
 */
function PublishForm({ strategyId, defaultName, onClose }: PublishFormProps) {
  const { t } = useTranslation()
  const [name, setName] = useState(defaultName)
  const [description, setDescription] = useState('')
  // The action's name contains the strategy id, so publishing one strategy is told apart from
  // publishing another.
  const publish = useAction({
    name: `publish-strategy ${strategyId}`,
    send: (template: { name: string; description: string | undefined }) =>
      apiPost('/tx/bot/social/publish', { fromStrategyId: strategyId, ...template, visibility: 'PUBLIC' }),
    // Every query under the common social key is invalidated, so lists that may contain the new
    // template are fetched again.
    refresh: (cache) => cache.invalidateQueries({ queryKey: SOCIAL_QK.all }),
    failureText: t('bots.publish.failed'),
    // The title uses the name that was sent, which is trimmed, and not the current content of the
    // field.
    title: ({ name: published }) => ofSubject(t('bots.publish.action'), published, t),
    successText: () => t('bots.publish.doneDesc'),
    successTitle: () => t('bots.publish.done'),
    typed: [name, description],
    clearForm: onClose,
  })
  return (
    <CcForm
      of={publish}
      tone="cyan"
      button={t('bots.publish.action')}
      onSubmit={() => {
        // The name is trimmed before the check, so one of blanks alone is refused and no request
        // goes out.
        if (name.trim() === '') return publish.refuse(t('bots.publish.nameRequired'))
        // A description that is empty after trimming is passed as undefined instead of as an empty
        // text.
        return publish.run({ name: name.trim(), description: description.trim() || undefined })
      }}
      onCancel={onClose}
    >
      <Prose color={cc.dim}>{t('bots.publish.desc')}</Prose>
      <TerminalField
        label={t('bots.publish.name')}
        placeholder={t('bots.publish.nameHint')}
        autoCapitalize="sentences"
        value={name}
        onChangeText={setName}
      />
      <TerminalField
        label={t('bots.publish.description')}
        placeholder={t('bots.publish.descriptionHint')}
        autoCapitalize="sentences"
        multiline
        value={description}
        onChangeText={setDescription}
        style={styles.description}
      />
    </CcForm>
  )
}

/**
 * Android centres the text of a tall field unless told otherwise; this starts it at the top.
 */
const styles = StyleSheet.create({ description: { minHeight: 64, textAlignVertical: 'top' } })
